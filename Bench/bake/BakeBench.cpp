// A frame of 500 gemlings, live against baked: their steps and their vertices, up to the renderer's queue. No pixel is
// filled, and the time is the processor's.

#include <benchmark/benchmark.h>

#include "bake/node/CommandBuff.h"
#include "bake/node/VornBakeNode.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Unseen.h"
#include "engine/files/Files.h"
#include "engine/nodes/Scene.h"
#include "engine/pictures/TextureCache.h"
#include "engine/stage/Director.h"
#include "engine/stage/View.h"
#include "skeleton/SkeletonNode.h"

namespace {

constexpr int Gemlings = 500, Side = 800;

// Neighbours play different animations, 250 gemlings each, so neither kind can live off a single
// one.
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

void gemlings(benchmark::State& state, engine::Node* (*make)(int)) {
    engine::Director& director = engine::Director::get();
    // Both benchmarks share the process, and the library may call this several times for one of
    // them, so the view is made once and kept.
    if (!director.getView()) {
        engine::View::setup() = {.size = {Side, Side}, .offscreen = true};
        director.setView(engine::View::create(""));
    }
    if (!director.getView()) return state.SkipWithError("There is no way to draw.");
    engine::isScreenUnseen = true;
    engine::Files::get().setAssetsFolder(ASSETS);
    engine::Files::get().addSearchPath("bin");
    engine::Scene* scene = engine::Scene::create();
    for (int i = 0; i < Gemlings; ++i) {
        engine::Node* gemling = make(i);
        // Rows of 25, 32 apart: number 499 is in column 24 and row 19, at (768, 608), still inside
        // the 800 of the view.
        gemling->setPosition(float(i % 25) * 32, float(i / 25) * 32);
        // Starts them at different moments, from 0 to 4.99 seconds, so that they don't move in
        // step.
        gemling->update(float(i) / 100);
        scene->addChild(gemling);
    }
    director.runWithScene(scene);
    // Keeps what the first frame sets up out of the measured loop.
    director.runFrame();

    engine::Renderer& renderer = director.getRenderer();
    for (auto _ : state) {
        director.getScheduler().update(1.0f / 60);
        scene->visit(renderer, engine::Mat4(1), 0);
        // The queue has to be emptied before the next round, or it would grow with the rounds.
        // That is the same work for both kinds, so the clock stands still.
        state.PauseTiming();
        renderer.render();
        CommandBuff::getInstance()->reset();
        state.ResumeTiming();
    }
    // The counters come from one whole frame, and are read before the director is reset.
    director.runFrame();
    state.counters["calls"] = double(director.getRenderer().getStatistics().calls);
    state.counters["vertices"] = double(director.getRenderer().getStatistics().vertices);
    director.reset();
}

}  // namespace

BENCHMARK_CAPTURE(gemlings, live, makeLive)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(gemlings, baked, makeBaked)->Unit(benchmark::kMicrosecond);
