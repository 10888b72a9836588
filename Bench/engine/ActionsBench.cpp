// 10,000 nodes, each with an eased move inside a sequence: a frame's actions and transforms take under 5 ms.

#include <benchmark/benchmark.h>

#include "engine/actions/ActionManager.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Ease.h"
#include "engine/drawing/Renderer.h"
#include "engine/nodes/Node.h"

using namespace engine;

namespace {

constexpr int Nodes = 10000;
constexpr float Frame = 1 / 60.f;

RefPtr<Node> makeCrowd() {
    const auto root = make<Node>();
    for (int i = 0; i < Nodes; ++i) {
        const auto node = make<Node>();
        root->addChild(node.get());
        node->setPosition(float(i % 100) * 10, float(i / 100) * 20);
    }
    root->onEnter();
    return root;
}

void startMoves(Node& root) {
    root.forEachChild([](Node& node) {
        // Lasts 600,000 frames, so that the moves go on throughout the measurement.
        IntervalAction* move = MoveTo::create(1e4f, node.getPosition() + Vec2(100, 50));
        node.runAction(Sequence::create(Delay::create(0), Ease::create(move, Curve::BackOut)));
    });
}

void frameOfActions(benchmark::State& state) {
    const auto root = makeCrowd();
    startMoves(*root);
    Renderer renderer;
    for (auto _ : state) {
        ActionManager::get().update(Frame);
        // Plain nodes draw nothing, so the visit costs the walk through the tree and the
        // transforms that the moves have put out of date.
        root->visit(renderer, Mat4(1), 0);
    }
    // The first node starts at x = 0, so this is how far it has come; 0 would mean that nothing
    // moved.
    state.counters["moved"] = root->getChildren()[0]->getPositionX();
    // The ActionManager outlives this function, so the crowd's actions are ended here.
    root->cleanup();
    root->onExit();
    base::drainAutoreleasePool();
}
BENCHMARK(frameOfActions)->Unit(benchmark::kMillisecond);

}  // namespace
