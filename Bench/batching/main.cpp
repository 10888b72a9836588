// What merging 300 pictures into sheets costs a screen that opens, and the game that goes on meanwhile.

#include <filesystem>

#include "../Verdicts.h"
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

// The slash at the end matters, since file names are appended to it as they are.
const std::string folder = (std::filesystem::temp_directory_path() / "bench-batching/").string();

// Stands in for the game's files while the screen is compiled. It agrees to any picture and frame,
// so 300 sprites pass without a file on the disk.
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

// All 300 frames show the same 8 x 8 texture, so that opening the screen is measured and not the
// loading of pictures. The name of the sheet has to fit the "ui:" in the screen's text.
void addSheet() {
    engine::Texture* texture = engine::Texture::create(engine::Image(8, 8));
    engine::Value::Map sheet;
    for (int i = 0; i < Pictures; ++i) sheet[pictureName(i)] = engine::Value::Map{{"frame", "{{0,0},{8,8}}"}};
    engine::SpriteFrameCache::get().addSheet(engine::Value::Map{{"frames", sheet}}, texture, "ui.plist");
}

/// Batching is on, and nothing was merged.
void openScreen() {
    addSheet();
    std::string text = "CCNode contentSize=1000,1000\n";
    // The indent makes each sprite a child of the node in the first line, which is where openWith
    // looks for them.
    for (int i = 0; i < Pictures; ++i) text += "  CCSprite displayFrame=ui:" + pictureName(i) + " position=5,5\n";
    AnyPicture content;
    const DrovikInfo::VornFile file = scenes::compileScene("screen", text, content).file;

    bool isSeen = true;
    // Reads the same compiled screen again, so the two sides of the race differ in their area
    // alone; the empty one turns batching off.
    const auto openWith = [&](const char* area) {
        const auto reader = engine::make<drovik::VORNReader>(drovik::NodeLoaderLibrary::getInstance());
        reader->setBatchAreaId(area);
        const engine::Node* root = reader->readNodeGraphFromData(&file, nullptr, {1000, 1000});
        const auto* last = root ? dynamic_cast<engine::Sprite*>(root->getChildren().back().get()) : nullptr;
        // Gathers over all runs of both sides: one screen without a root, or whose last child is
        // no sprite with a texture, spoils the verdict for good.
        isSeen &= last && last->getTexture();
        // Frees the nodes within the run that made them, so they don't pile up and burden later
        // runs.
        base::drainAutoreleasePool();
    };
    // With batching off at 10 ms, 12.5 ms are allowed with it on.
    bench::race(
        "a screen of 300 pictures with batching on, against off", 1.25, [&] { openWith("default"); },
        [&] { openWith(""); });
    bench::works("it shows its pictures", isSeen);
}

/// What people notice of a merge is its longest frame.
void mergeWhilePlaying() {
    mtp::RequestMergeImage request{.areaId = "bench", .forceMerge = true};
    for (int i = 0; i < Pictures; ++i) {
        // Widths go from 32 to 95 and start over after 64 pictures, so the merge has to place
        // pictures of unequal size.
        engine::Image image(32 + i % 64, 48);
        std::fill_n(image.getData(), image.getDataSize(), uint8_t(255));
        image.savePng(folder + pictureName(i));
        request.singleImages.insert(pictureName(i));
    }
    engine::Director::get().runWithScene(engine::Scene::create());
    mtp::TexBatchService& service = mtp::TexBatchService::getInstance();
    // No callback is given; the loop below asks for the result between frames instead.
    service.requestMerge(request, {});
    double longest = 0;
    // The frames go on while the merge is under way, and each is timed by itself, so a single long
    // one isn't lost in an average.
    while (service.getMergeResult("bench").status != mtp::ResponseMergeResult::Done)
        longest = std::max(longest, bench::fastestOf(1, [] { engine::Director::get().runFrame(); }));
    bench::atMost("the longest frame while 300 pictures are merged", longest, 1000 / 60.0, "ms");
}

}  // namespace

int main() {
    // What an earlier run has left could be found in place of pictures that are yet to be merged.
    std::filesystem::remove_all(folder);
    engine::Files::get().setDataFolder(folder);  // merged sheets are written there
    engine::Files::get().addSearchPath(folder, true);
    // Comes first, as the screen is to be opened before any sheet is merged.
    openScreen();
    mergeWhilePlaying();
    std::filesystem::remove_all(folder);
    return bench::hasFailed;
}
