/*
 * Times two ways to get a node with 1,000 sprites: reading it from a parsed scene and making it
 * with calls in code. Both give the sprites the same place, scale, anchor and opacity, so the
 * times can be compared. The scene text is compiled before the timed loop, and both loops drain
 * the autorelease pool in every round.
 */
#include <benchmark/benchmark.h>

#include "drovik/loaders/NodeLoaderLibrary.h"
#include "drovik/reader/VORNReader.h"
#include "engine/sprites/Sprite.h"
#include "scenes/Compiler.h"

using engine::Node, engine::Sprite;

namespace {

constexpr int Count = 1000;

// Saying no to everything is enough, as the scene text names no file, picture, frame or text.
class NoContent : public scenes::Content {
    const scenes::SceneText* findScene(const std::string&) override { return nullptr; }
    bool hasFile(const std::string&) override { return false; }
    bool hasPicture(const std::string&) override { return false; }
    bool hasFrame(const std::string&, const std::string&) override { return false; }
    bool hasText(const std::string&, const std::string&) override { return false; }
};

/// Sprites with a place, a size, an anchor and an opacity.
DrovikInfo::VornFile manySprites() {
    std::string text = "CCNode contentSize=1000,1000\n";
    // Sprite 7 gets position=7,50%. Half of the parent's height of 1000 is the 500 that MakeInCode
    // sets.
    for (int i = 0; i < Count; ++i)
        text += "  CCSprite position=" + std::to_string(i) + ",50% scale=0.5 anchorPoint=0,0 opacity=200\n";
    NoContent content;
    return scenes::compileScene("many", text, content).file;
}

}  // namespace

static void ReadScene(benchmark::State& state) {
    const DrovikInfo::VornFile file = manySprites();
    for (auto _ : state) {
        // A new reader is made in every round, so its making is part of the time.
        const auto reader = engine::make<drovik::VORNReader>(drovik::NodeLoaderLibrary::getInstance());
        benchmark::DoNotOptimize(reader->readNodeGraphFromData(&file, nullptr, {1000, 1000}));
        base::drainAutoreleasePool();
    }
}
BENCHMARK(ReadScene)->Unit(benchmark::kMicrosecond);

static void MakeInCode(benchmark::State& state) {
    for (auto _ : state) {
        Node* root = Node::create();
        root->setContentSize({1000, 1000});
        for (int i = 0; i < Count; ++i) {
            Sprite* sprite = Sprite::create();
            sprite->setPosition(float(i), 500);
            sprite->setScale(0.5f);
            sprite->setAnchorPoint({0, 0});
            sprite->setOpacity(200);
            sprite->setCascadeOpacityEnabled(true);
            root->addChild(sprite);
        }
        benchmark::DoNotOptimize(root);
        // Nothing here holds on to the root, so the drain is what lets go of it and its sprites.
        base::drainAutoreleasePool();
    }
}
BENCHMARK(MakeInCode)->Unit(benchmark::kMicrosecond);
