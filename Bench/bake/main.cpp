// A frame of 500 gemlings, baked against live: their steps and their vertices.

#include "../Verdicts.h"
#include "bake/node/CommandBuff.h"
#include "bake/node/VornBakeNode.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Unseen.h"
#include "engine/files/Files.h"
#include "engine/nodes/Scene.h"
#include "engine/pictures/TextureCache.h"
#include "engine/stage/Director.h"
#include "engine/stage/Program.h"
#include "engine/stage/View.h"
#include "skeleton/SkeletonNode.h"

namespace {

constexpr int Gemlings = 500, Side = 800, Frames = 300;

const char* animationOf(int number) {
    return number % 2 ? "idle" : "idle_hop";
}

engine::Node* makeLive(int number) {
    auto* gemling = skeleton::SkeletonAnimation::create("gemling.skel", "gemling.plist");
    gemling->setAnimation(0, animationOf(number), true);
    return gemling;
}

engine::Node* makeBaked(int number) {
    VornBakeNode* gemling = VornBakeNode::create();
    gemling->setTexture(engine::TextureCache::get().addImage("gemling.png"));
    gemling->setBakeDataFile("gemling.vb");
    gemling->playAnimation(animationOf(number), true, 1);
    return gemling;
}

/// What the renderer takes to queue so many vertices. It is the same for both kinds, and no part of either.
double timeOfQueue(size_t vertices) {
    engine::Renderer& renderer = engine::Director::get().getRenderer();
    const std::array<engine::Vertex, 4> corners{};
    const std::array<uint16_t, 6> indices{0, 1, 2, 2, 1, 3};
    const auto queue = [&] {
        // Four vertices a call: 2000 vertices take 500 calls, and a remainder is rounded up to one
        // more.
        for (size_t i = 0; i < vertices; i += corners.size())
            renderer.addTriangles(0, engine::Mat4(1), {}, corners, indices);
    };
    // Rendering comes between the timed runs, so each of them fills an empty queue.
    return bench::fastestOf(Frames, queue, [&] { renderer.render(); });
}

// The time is in milliseconds and without the queueing. The calls are a double because withinTimes
// compares them like a time.
struct Cost {
    double time, drawCalls;
};

Cost measure(engine::Node* (*make)(int)) {
    engine::Director& director = engine::Director::get();
    engine::Scene* scene = engine::Scene::create();
    for (int i = 0; i < Gemlings; ++i) {
        engine::Node* gemling = make(i);
        gemling->setPosition(float(i % 25) * 32, float(i / 25) * 32);
        // Spreads the gemlings over the first 4.99 seconds, so that a frame meets many different
        // poses.
        gemling->update(float(i) / 100);
        scene->addChild(gemling);
    }
    director.runWithScene(scene);
    director.runFrame();

    engine::Renderer& renderer = director.getRenderer();
    const auto frame = [&] {
        director.getScheduler().update(1.0f / 60);
        scene->visit(renderer, engine::Mat4(1), 0);
    };
    // Rendering and the reset empty what the frame has queued, and are left out of its time.
    const double time = bench::fastestOf(Frames, frame, [&] {
        renderer.render();
        CommandBuff::getInstance()->reset();
    });
    director.runFrame();
    // Copied out, as the reset below comes before the vertices are used for the last time.
    const auto [calls, vertices] = renderer.getStatistics();
    // A gemling shows at least one picture of four corners, so 500 of them need 2000 vertices.
    // Without this check a scene that draws nothing would win.
    bench::works("the gemlings are seen", vertices >= 4 * Gemlings);
    director.reset();
    // Queueing the same number of vertices is taken off, which leaves the steps and the making of
    // the vertices. Otherwise this common share would pull the two kinds closer together.
    return {time - timeOfQueue(vertices), double(calls)};
}

}  // namespace

int main() {
    engine::isScreenUnseen = true;  // no pixel is filled
    engine::Files::get().setAssetsFolder(engine::builtAssetsFolder());
    engine::Files::get().addSearchPath("bin");
    engine::View::setup() = {.size = {Side, Side}, .offscreen = true};
    engine::Director::get().setView(engine::View::create(""));
    // Nothing below works without a view, so this ends at once with a failure.
    if (!bench::works("there is a way to draw", engine::Director::get().getView())) return 1;

    const Cost live = measure(makeLive), baked = measure(makeBaked);
    // Baked ones may take half the time at most: against 2 ms for live ones, 1 ms.
    bench::withinTimes("a frame of 500 baked gemlings, against live ones", baked.time, 0.5, live.time);
    // The factor is 1, so baking may not add a single draw call. The empty unit marks a plain
    // count.
    bench::withinTimes("its draw calls", baked.drawCalls, 1, live.drawCalls, "");
    return bench::hasFailed;
}
