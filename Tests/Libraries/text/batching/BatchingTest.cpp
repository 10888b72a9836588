/*
 * Checks the merging of single pictures and font letters into shared textures, from the request
 * for an area to the files on disk and the nodes on the screen. Requests go to TexBatchService,
 * work goes on in the background, and finishMerges() must run before results are read. Some tests
 * skip the service and use ModArea, MergeCenter or VornFontTool directly. Screens and pages are
 * compared as pixels, with a small tolerance, and stored results are checked by creating a second
 * object that reads them from disk.
 */
#include <filesystem>

#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/drawing/Renderer.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Files.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Director.h"
#include "engine/text/BitmapFont.h"
#include "engine/widgets/ProgressTimer.h"
#include "text/LocalizedLabel.h"
#include "text/batching/TexBatchService.h"
#include "text/batching/UnusedPictures.h"
#include "text/batching/VornBatchProtocol.h"
#include "text/batching/areas/ModArea.h"
#include "text/batching/fonts/VornFontTool.h"
#include "text/batching/sheets/SheetNames.h"

using namespace mtp;
using engine::Image, engine::Node, engine::Sprite;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct BatchingTest : tests::DrawnStage {
    TexBatchService& service = TexBatchService::getInstance();

    BatchingTest() { engine::Files::get().addSearchPath(dataFolder(), true); }

    /// A block of one colour with transparent edges.
    void savePicture(const std::string& name, engine::Color3B color, int side = 40) {
        Image image(side, side);
        // With a side of 40 the block covers columns 5 to 31 and rows 5 to 34. The right edge is
        // wider than the left, so a picture that is trimmed and put back at the wrong place shows
        // up in a comparison.
        for (int y = 5; y < side - 5; ++y) {
            for (int x = 5; x < side - 8; ++x) {
                const uint8_t pixel[] = {color.r, color.g, color.b, 255};
                std::copy_n(pixel, 4, image.getPixel(x, y));
            }
        }
        // A failed ASSERT leaves just this function, and the test goes on.
        ASSERT_TRUE(image.savePng(dataFolder() + "/" + name));
    }

    void finishMerges() {
        // A merge takes several steps, and frames are needed between them to bring finished work
        // back to the stage, so waiting once is not enough.
        for (int i = 0; i < 6; ++i) {
            engine::Director::get().getScheduler().finishWork("texture batching");
            frames();
        }
    }

    unsigned countDrawCalls() {
        // The statistics belong to the last drawing, so the stage is drawn anew before they are
        // read.
        picture();
        return unsigned(engine::Director::get().getRenderer().getStatistics().calls);
    }

    std::string mergedFile(const std::string& name) const {
        return engine::Files::get().getInsyncPath() + "mergeTexture/mergetexture_" + name;
    }
};

double difference(const Image& a, const Image& b) {
    double sum = 0;
    // The result is the mean difference per byte, from 0 to 255. Both images must have the same
    // size, as the loop takes its length from a and reads b at the same places.
    for (size_t i = 0; i < a.getDataSize(); ++i) sum += std::abs(a.getData()[i] - b.getData()[i]);
    return sum / double(a.getDataSize());
}

}  // namespace

TEST_F(BatchingTest, AScreenLooksTheSameInFewerSteps) {
    Node* root = add(Node::create(), "root");
    // The root ties everything below it to the area "shop"; the merge finds the nodes to change
    // through this mark.
    VornBatchProtocol::of(*root).isRoot = true;
    VornBatchProtocol::of(*root).setMergeID("shop");
    const std::vector<std::pair<std::string, engine::Color3B>> blocks{
        {"red.png", {255, 0, 0}}, {"green.png", {0, 255, 0}}, {"blue.png", {0, 0, 255}}, {"red2.png", {200, 0, 0}}};
    float x = 50;
    for (const auto& [name, color] : blocks) {
        savePicture(name, color);
        Sprite* sprite = Sprite::create(name);
        sprite->setPosition(x += 60, 100);
        root->addChild(sprite);
    }
    // The stretched sprite and the half-filled bar show whether size and visible part survive when
    // a node's picture becomes a piece of a larger texture.
    dynamic_cast<Sprite*>(root->getChildren()[3].get())->setContentSize({80, 20});
    auto* bar = engine::ProgressTimer::create(Sprite::create("blue.png"));
    bar->setType(engine::ProgressTimer::Type::Bar);
    bar->setPercentage(50);
    bar->setPosition(100, 200);
    root->addChild(bar);
    LocalizedLabel* label = LocalizedLabel::create();
    label->setDefaultFont("title.fnt");
    label->setString("Play 3");
    label->setPosition(200, 300);
    root->addChild(label);

    const Image before = picture();
    const unsigned calls = countDrawCalls();
    const RequestMergeImage images{
        .areaId = "shop", .version = 4, .singleImages = {"red.png", "green.png", "blue.png", "red2.png"}};
    // The smaller font takes its letters from "Play 123", which covers the label's "Play 3".
    const RequestMergeFont1 fonts{{{"title.fnt", "shop-title.fnt", "", "", "Play 123"}}};
    service.preSetMerge(images, fonts);
    // preSetMerge just notes what belongs to the area; work starts with requestMerge.
    EXPECT_EQ(service.getMergeResult("shop").status, ResponseMergeResult::NotRequested);
    service.requestMerge("shop");
    EXPECT_EQ(service.getMergeResult("shop").status, ResponseMergeResult::UnderWay);
    finishMerges();

    const ResponseMergeResult result = service.getMergeResult("shop");
    EXPECT_EQ(result.status, ResponseMergeResult::Done);
    EXPECT_EQ(result.version, 4);
    EXPECT_THAT(result.plists, ElementsAre("mergetexture_shop.plist"));
    // Nobody set this font on the label: the finished merge replaced title.fnt by itself.
    EXPECT_EQ(label->getBMFontFilePath(), "shop-title.fnt");
    EXPECT_LT(difference(before, picture()), 0.5);
    EXPECT_LT(countDrawCalls(), calls);
    // One call for sprites, bar and label together means that pictures and letters share a
    // texture.
    EXPECT_EQ(countDrawCalls(), 1u);

    label->setString("Quit");
    EXPECT_EQ(label->getBMFontFilePath(), "title.fnt") << "the smaller font lacks letters";
    // P, a and y are all in "Play 123", so the label returns to the smaller font, without another
    // merge.
    label->setString("Pay");
    EXPECT_EQ(label->getBMFontFilePath(), "shop-title.fnt");

    const auto written = std::filesystem::last_write_time(mergedFile("shop.plist"));
    // Version, pictures and letters are the same as before, so the result stays Done, and the
    // unchanged file time proves that nothing was written again.
    service.requestMerge(images, fonts);
    EXPECT_EQ(service.getMergeResult("shop").status, ResponseMergeResult::Done) << "there is nothing new";
    finishMerges();
    EXPECT_EQ(std::filesystem::last_write_time(mergedFile("shop.plist")), written);

    // A new service has no memory of the first one, so what it knows comes from disk, as after a
    // restart of the program.
    TexBatchService nextStart;
    EXPECT_EQ(nextStart.getMergeResult("shop").plists, result.plists);
    EXPECT_TRUE(nextStart.getMergeResultOfFnt("shop", "title.fnt", "Play").ok);
    std::filesystem::remove_all(engine::Files::get().getInsyncPath() + "mergeTexture");
    TexBatchService withoutFiles;
    // A stored result counts only while its files are there.
    EXPECT_EQ(withoutFiles.getMergeResult("shop").status, ResponseMergeResult::NotRequested);
    // No fonts are passed this time; the letters must come from what was stored about the area
    // earlier.
    withoutFiles.requestMerge(images, {});
    finishMerges();
    EXPECT_TRUE(withoutFiles.getMergeResultOfFnt("shop", "title.fnt", "Play").ok) << "letters are merged again, too";
}

TEST_F(BatchingTest, EachAreaHearsOfItsOwnMerge) {
    savePicture("one.png", {255, 0, 0});
    savePicture("two.png", {0, 255, 0});
    engine::Files::get().write(dataFolder() + "/broken.png", "no picture");
    Image(4100, 2, Image::Format::RGB888).savePng(dataFolder() + "/wide.png");
    // A folder at the path of the picture makes the writing of the file fail.
    std::filesystem::create_directories(mergedFile("first.webp"));  // Nothing can be written there.
    std::vector<std::string> heard;
    engine::Director::get().getEventDispatcher().addCustomListener(
        ModArea::MergeFinished,
        [&](engine::CustomEvent* event) { heard.push_back(*static_cast<std::string*>(event->getUserData())); });

    service.requestMerge({.areaId = "first", .singleImages = {"one.png", "broken.png", "wide.png"}}, {});
    service.requestMerge({.areaId = "second", .singleImages = {"two.png"}}, {});
    finishMerges();
    EXPECT_THAT(heard, ElementsAre("second"));
    // The failed write leaves the first area under way, with no event, and does not hold up the
    // second.
    EXPECT_EQ(service.getMergeResult("first").status, ResponseMergeResult::UnderWay);
    EXPECT_THAT(service.getMergeResult("second").plists, ElementsAre("mergetexture_second.plist"));
    EXPECT_EQ(TexBatchService().getMergeResult("first").status, ResponseMergeResult::NotRequested);

    std::filesystem::remove(mergedFile("first.webp"));
    // Nothing is requested again: after about a second the merge is retried, and now the path is
    // free.
    seconds(1.1f);
    finishMerges();
    EXPECT_THAT(heard, ElementsAre("second", "first"));
    EXPECT_THAT(service.getMergeResult("first").plists, ElementsAre("mergetexture_first.plist"));
    // The unreadable picture and the one 4100 wide are left out, without spoiling the merge of the
    // rest.
    EXPECT_THAT(getSpriteFramesNamesFromPlistFile("mergetexture_first.plist"), ElementsAre("one.png"));
    takeComplaints();
}

TEST_F(BatchingTest, ASmallerFontBelongsToTheAreaThatNamedItFirst) {
    const std::pair<const char*, const char*> areas[] = {{"map", "AB"}, {"album", "CD"}};
    // Both areas want a font called shared.fnt but with different letters. The map asks first and
    // keeps the name; the album's request ends in one complaint and no font.
    for (const auto& [area, letters] : areas)
        service.requestMerge({.areaId = area}, {{{"title.fnt", "shared.fnt", "", "", letters}}});
    finishMerges();
    EXPECT_THAT(takeComplaints(), ElementsAre(testing::HasSubstr("shared.fnt")));
    EXPECT_TRUE(service.getMergeResultOfFnt("map", "title.fnt", "AB").ok);
    EXPECT_FALSE(service.getMergeResultOfFnt("album", "title.fnt", "CD").ok);
    EXPECT_TRUE(engine::BitmapFont::get("shared.fnt")->getGlyph('A').valid);
}

TEST_F(BatchingTest, AnAreaIsStoredOnceForManyChanges) {
    ModArea area("stored");
    area.dat.newFntInfo["small.fnt"] = {true, {0x41, 0x4E2D}};
    area.dat.rawPlistInfo["ui.plist"] = {"a", "b"};
    // Each call just asks for a save after 0.1 seconds. A second ModArea of the same name, which
    // reads from disk, therefore still finds nothing right after the loop.
    for (int i = 0; i < 10; ++i) area.saveData(0.1f);
    EXPECT_THAT(ModArea("stored").dat.newFntInfo, IsEmpty());
    seconds(0.2f);
    const ModAreaDat read = ModArea("stored").dat;
    EXPECT_EQ(read.newFntInfo.at("small.fnt").charSet, CodePoints({0x41, 0x4E2D}));
    EXPECT_EQ(read.rawPlistInfo.at("ui.plist"), Names({"a", "b"}));
    // The scale was not set here, so 1 is its default.
    EXPECT_EQ(read.scale, 1);
}

TEST_F(BatchingTest, SmallerFontsHaveTheSameLetters) {
    std::vector<bool> results;
    const auto done = [&](bool written) { results.push_back(written); };
    VornFontTool& tool = VornFontTool::getInstance();
    // A refusal is reported twice, by the return value and by calling done with false at once;
    // both results are there before any work is waited for.
    EXPECT_FALSE(tool.createUserLetterWithNewAtlasName("title.fnt", "none.fnt", "\u4E2D", done));
    EXPECT_FALSE(tool.createUserLetterWithNewAtlasName("missing.fnt", "none.fnt", "A", done));
    EXPECT_THAT(results, ElementsAre(false, false));
    // The repeated A does no harm, and the Chinese letter, which alone led to a refusal above, is
    // passed over beside letters that exist.
    EXPECT_TRUE(tool.createUserLetterWithNewAtlasName("title.fnt", "small.fnt", "AAB\u4E2D", done));
    finishMerges();
    EXPECT_THAT(results, ElementsAre(false, false, true));

    const engine::RefPtr<engine::BitmapFont> large = engine::BitmapFont::get("title.fnt"),
                                             small = engine::BitmapFont::get("small.fnt");
    ASSERT_TRUE(small);
    // Line height, advance and glyph size must match the large font, or a label would change its
    // layout when it switches between them.
    EXPECT_EQ(small->getLineHeight(), large->getLineHeight());
    for (const char letter : {'A', 'B'}) {
        EXPECT_EQ(small->getGlyph(letter).advance, large->getGlyph(letter).advance);
        EXPECT_EQ(small->getGlyph(letter).rect.size, large->getGlyph(letter).rect.size);
    }
    EXPECT_FALSE(small->getGlyph('C').valid);
    takeComplaints();
}

TEST_F(BatchingTest, APageOfSpritesIsThePageOfCopiedPixels) {
    const auto source = engine::BitmapFont::get("title.fnt");
    FontPlan plan{
        .size = 48, .lineHeight = 56, .spacingX = 2, .spacingY = 2, .pages = {{0, source->getPage(0)->getPath()}}};
    // The plan names page 0 as its single source, so the letters must lie on that page.
    for (const char letter : {'A', 'g', '7'}) plan.letters[letter] = source->getGlyph(letter);
    const CharMapResult layout = VornFontTool::generateCharacterMapMinimum(plan);

    VornFontTool& tool = VornFontTool::getInstance();
    Letters letters;
    // renderNode fills letters with the place of each glyph. The same map then goes into the saved
    // font and into drawPage, so both pages have the same layout.
    Node* page = tool.renderNode(layout, plan, source->getPage(0), letters);
    bool written = false;
    // The callback writes to a local variable, so the work has to be finished before the test
    // ends.
    EXPECT_TRUE(tool.saveNode(*page, "drawn.fnt", plan, layout, letters, [&](bool done) { written = done; }));
    finishMerges();
    ASSERT_TRUE(written);
    EXPECT_EQ(engine::BitmapFont::get("drawn.fnt")->getGlyph('g').rect, letters.at('g').rect);
    // The page drawn with sprites is compared with one whose pixels are copied directly.
    EXPECT_LT(difference(Image::fromFile("drawn.png"), drawPage(plan, layout, letters)), 0.5);
}

TEST_F(BatchingTest, TheFontToolTestsItself) {
    // test() writes three fonts in the background; one letter from each shows that it got its own
    // set.
    VornFontTool::getInstance().test();
    finishMerges();
    const std::pair<const char*, char32_t> letters[] = {
        {"font-tool-test1.fnt", 'L'}, {"font-tool-test2.fnt", U'一'}, {"font-tool-test3.fnt", 'z'}};
    for (const auto& [name, letter] : letters) {
        const engine::RefPtr<engine::BitmapFont> font = engine::BitmapFont::get(name);
        ASSERT_TRUE(font) << name;
        EXPECT_TRUE(font->getGlyph(letter).valid) << name;
    }
}

TEST_F(BatchingTest, NodesAreCapturedWhereverTheyStand) {
    savePicture("block.png", {255, 0, 0});
    Sprite* block = add(Sprite::create("block.png"), "block", {300, 20});
    const Image whole = VornFontTool::getInstance().captureNode(*block, 1);
    EXPECT_LT(difference(whole, Image::fromFile("block.png")), 0.1);
    const Image half = VornFontTool::getInstance().captureNode(*block, 0.5f);
    EXPECT_EQ(half.getWidth(), 20);
    // At half size the block's columns 5 to 31 shrink to about 2 to 16, so column 10 is red and
    // column 18 lies in the transparent edge.
    EXPECT_EQ(half.getPixel(10, 10)[0], 255);
    EXPECT_EQ(half.getPixel(18, 10)[3], 0);
    // Capturing must leave the node where it stood.
    EXPECT_EQ(block->getPosition(), engine::Vec2(300, 20));
    // A scale of 0 would give an image without pixels, so the result is empty and converts to
    // false.
    EXPECT_FALSE(VornFontTool::getInstance().captureNode(*block, 0));
}

TEST_F(BatchingTest, OwnersHearOfEachStageAndLetPicturesGo) {
    struct Delegate : ModAreaDelegate {
        void areaDealTextureFinish(const std::string& areaId) override { heard.push_back(areaId + " shown"); }
        void areaTextureSaved(const std::string& areaId, const Names& plists) override {
            // The first name is read unchecked, so the area must report at least one plist.
            heard.push_back(areaId + " saved in " + *plists.begin());
        }
        std::vector<std::string> heard;
    } delegate;
    // The area keeps a pointer to the delegate, which is declared first and so outlives it.
    ModArea area("own", &delegate);
    for (const char* name : {"merged.png", "old.png", "shown.png", "other.png"}) {
        savePicture(name, {255, 0, 0});
        engine::TextureCache::get().addImage(name);
    }
    add(Sprite::create("shown.png"));
    // The last list names pictures that may leave the cache once the merge is done: old.png is
    // used nowhere, while shown.png still has a sprite on the stage.
    MergeCenter::getInstance().startMerge(area, {{"", {"merged.png"}}}, {}, {"old.png", "shown.png"});
    finishMerges();
    EXPECT_THAT(delegate.heard, ElementsAre("own shown", "own saved in mergetexture_own.plist"));

    // Pictures are dropped with a delay, so time has to pass before the cache is checked.
    seconds(0.2f);
    const auto isCached = [](const char* name) {
        return engine::TextureCache::get().getTextureForKey(name) != nullptr;
    };
    EXPECT_FALSE(isCached("old.png"));
    EXPECT_TRUE(isCached("shown.png"));
    // other.png is just as unused as old.png but was not in the list, so it stays until the
    // general clearing below.
    EXPECT_TRUE(isCached("other.png"));
    pkr::removeUnusedTexturesDely();
    seconds(0.2f);
    EXPECT_TRUE(isCached("shown.png"));
    EXPECT_FALSE(isCached("other.png"));
}
