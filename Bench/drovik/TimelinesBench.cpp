// 1,000 properties that a timeline moves cost less than twice as much in a frame as 1,000 plain actions.

#include <benchmark/benchmark.h>

#include "drovik/timeline/VORNAnimationManager.h"
#include "engine/actions/ActionManager.h"
#include "engine/actions/Changes.h"

using engine::Node, engine::RefPtr, engine::Value, engine::Vec2;

namespace {

constexpr int Nodes = 1000;
// `Long` is 60 million frames of this length, so the moves are still under way when the measuring
// ends.
constexpr float Frame = 1 / 60.f, Long = 1e6f;

RefPtr<Node> makeCrowd() {
    const auto root = engine::make<Node>();
    for (int i = 0; i < Nodes; ++i) root->addChild(engine::make<Node>().get());
    // No scene runs here, so the root is entered by hand. `run` makes the matching call to
    // `onExit`.
    root->onEnter();
    return root;
}

void run(benchmark::State& state, Node& root) {
    engine::ActionManager::get().beginFrame();
    for (auto _ : state) {
        engine::ActionManager::get().update(Frame);
        benchmark::DoNotOptimize(root.getChildren()[0]->getPositionX());
    }
    // Both benchmarks share one ActionManager. This crowd's actions have to end here, or the next
    // benchmark would pay for them as well.
    root.cleanup();
    root.onExit();
    base::drainAutoreleasePool();
}

void plainActions(benchmark::State& state) {
    const auto root = makeCrowd();
    for (const auto& node : root->getChildren()) node->runAction(engine::MoveTo::create(Long, {100, 50}));
    run(state, *root);
}
BENCHMARK(plainActions)->Unit(benchmark::kMicrosecond);

RefPtr<drovik::VORNKeyframe> keyframe(float time, Vec2 place) {
    const auto keyframe = engine::make<drovik::VORNKeyframe>();
    keyframe->setTime(time);
    keyframe->setValue(Value::List{place.x, place.y});
    keyframe->setEasingType(1);
    return keyframe;
}

// Each node gets a channel of its own that leads from (0, 0) to (100, 50) within `Long`, the same
// way that `plainActions` takes. The two benchmarks so differ in what drives the nodes, not in
// where they go.
void animatedProperties(benchmark::State& state) {
    const auto root = makeCrowd();
    const auto player = engine::make<drovik::VORNAnimationManager>();
    const auto timeline = engine::make<drovik::VORNSequence>();
    timeline->setDuration(Long);
    timeline->setSequenceId(1);
    timeline->setChainedSequenceId(-1);
    player->getSequences().push_back(timeline);
    player->setRootNode(root.get());
    for (const auto& node : root->getChildren()) {
        const auto channel = engine::make<drovik::VORNSequenceProperty>();
        channel->setName("position");
        channel->getKeyframes() = {keyframe(0, {}), keyframe(Long, {100, 50})};
        // The outer key 1 is the id given to the timeline above, and the one that `runAnimations`
        // starts.
        player->addNode(node.get(), {{1, {{"position", channel}}}});
        player->setBaseValue(Value::List{0.f, 0.f, 0, 0, 0}, node.get(), "position");
    }
    player->runAnimations(1, 0.f);
    run(state, *root);
}
BENCHMARK(animatedProperties)->Unit(benchmark::kMicrosecond);

}  // namespace
