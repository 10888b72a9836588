/*
 * Measures two costs of showing many pictures: opening a screen of 300 sprites with batching off
 * and on, and the longest frame while 300 pictures are merged. Both begin with an emptied folder,
 * so files of an earlier run cannot help. The first compiles a scene text once and builds its
 * nodes anew in each round. The second writes real pictures, asks the service to merge them and
 * runs the director's frames until the result is done.
 */
#include <chrono>
#include <filesystem>

#include <benchmark/benchmark.h>

#include "drovik/loaders/NodeLoaderLibrary.h"
#include "drovik/reader/VORNReader.h"
#include "engine/files/Files.h"
#include "engine/nodes/Scene.h"
#include "engine/pictures/Image.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Director.h"
#include "scenes/Compiler.h"
#include "text/batching/TexBatchService.h"

namespace {

constexpr int Pictures = 300;

// Says yes to every picture and frame, so the names made up in the scene text need no files while
// it is compiled.
class AnyPicture : public scenes::Content {
    const scenes::SceneText* findScene(const std::string&) override { return nullptr; }
    bool hasFile(const std::string&) override { return false; }
    bool hasPicture(const std::string&) override { return true; }
    bool hasFrame(const std::string&, const std::string&) override { return true; }
    bool hasText(const std::string&, const std::string&) override { return false; }
};

std::string pictureName(int number) {
    return "picture" + std::to_string(number) + ".png";
}

/// An empty folder where pictures are found and merged sheets are written.
std::string useFolder() {
    // The slash at the end lets a caller append a file name directly.
    const std::string folder = (std::filesystem::temp_directory_path() / "bench-batching/").string();
    std::filesystem::remove_all(folder);
    engine::Files::get().setDataFolder(folder);
    engine::Files::get().addSearchPath(folder, true);
    return folder;
}

DrovikInfo::VornFile screenOfPictures() {
    std::string text = "CCNode contentSize=1000,1000\n";
    // The two spaces put the sprite under the CCNode line. Number 7 gives "  CCSprite
    // displayFrame=ui:picture7.png position=5,5".
    for (int i = 0; i < Pictures; ++i) text += "  CCSprite displayFrame=ui:" + pictureName(i) + " position=5,5\n";
    AnyPicture content;
    return scenes::compileScene("screen", text, content).file;
}

}  // namespace

/// 0: without batching. 1: batching is on, and nothing was merged.
static void OpenScreen(benchmark::State& state) {
    useFolder();
    engine::SpriteFrameCache& frames = engine::SpriteFrameCache::get();
    engine::Texture* texture = engine::Texture::create(engine::Image(8, 8));
    engine::Value::Map sheet;
    // All names share one rectangle of one texture, so the sprites differ in the name that is
    // looked up and in nothing else.
    for (int i = 0; i < Pictures; ++i) sheet[pictureName(i)] = engine::Value::Map{{"frame", "{{0,0},{8,8}}"}};
    frames.addSheet(engine::Value::Map{{"frames", sheet}}, texture, "ui.plist");

    // Compiled ahead of the loop, so a round pays for reading the parsed file and not for the
    // text.
    const DrovikInfo::VornFile file = screenOfPictures();
    for (auto _ : state) {
        const auto reader = engine::make<drovik::VORNReader>(drovik::NodeLoaderLibrary::getInstance());
        reader->setBatchAreaId(state.range(0) ? "default" : "");
        const engine::Node* root = reader->readNodeGraphFromData(&file, nullptr, {1000, 1000});
        // A missing root gives a null pointer here and ends as an error below. The last child is
        // the one checked, as it comes after all others.
        const auto* last = root ? dynamic_cast<engine::Sprite*>(root->getChildren().back().get()) : nullptr;
        if (!last || !last->getTexture()) state.SkipWithError("The screen shows no pictures.");
        // Draining inside the timed loop counts the release of pooled objects and keeps them from
        // piling up over the rounds.
        base::drainAutoreleasePool();
    }
}
BENCHMARK(OpenScreen)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// What people notice of a merge is its longest frame.
static void MergeWhilePlaying(benchmark::State& state) {
    const std::string folder = useFolder();
    mtp::RequestMergeImage request{.areaId = "bench", .forceMerge = true};
    for (int i = 0; i < Pictures; ++i) {
        // Widths run from 32 to 95 and then start over: picture 70 is 32 + 6 = 38 wide.
        engine::Image image(32 + i % 64, 48);
        std::fill_n(image.getData(), image.getDataSize(), uint8_t(255));
        image.savePng(folder + pictureName(i));
        // The request holds bare names. They can be found because useFolder made the folder a
        // search path.
        request.singleImages.insert(pictureName(i));
    }
    engine::Director::get().runWithScene(engine::Scene::create());
    mtp::TexBatchService& service = mtp::TexBatchService::getInstance();
    // Declared outside the loop, so it holds the longest frame of all iterations together.
    double longest = 0;
    for (auto _ : state) {
        service.requestMerge(request, {});
        // No main loop runs here, so frames are driven by hand until the status is Done. The call
        // of requestMerge lies outside the span that is measured.
        while (service.getMergeResult("bench").status != mtp::ResponseMergeResult::Done) {
            const auto begin = std::chrono::steady_clock::now();
            engine::Director::get().runFrame();
            longest =
                std::max(longest, std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
        }
    }
    state.counters["longest frame (ms)"] = longest * 1000;
}
// The fixed count keeps the library from choosing its own number of merges.
BENCHMARK(MergeWhilePlaying)->Unit(benchmark::kMillisecond)->Iterations(3);
