/*
 * Checks how LibTexture loads and drops pictures through the shared texture and frame caches, and
 * how it cuts texts. The fixture writes its own small pictures and makes their folder a search
 * path, so they are found by bare name. Loading in the background and letting go of a texture take
 * some frames, so the tests run the stage between a call and its check.
 */
#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "deruvo_utils/classes/libs/LibTexture.h"
#include "engine/files/Files.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/sprites/Sprite.h"

using engine::SpriteFrameCache, engine::TextureCache;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// With the pictures "sheet" (cut into the frame "a.png") and "alone".
struct LibTextureTest : tests::DrawnStage {
    LibTextureTest() {
        engine::Files::get().addSearchPath(dataFolder() + "/", true);
        for (const char* name : {"sheet", "alone"}) engine::Image(8, 8).savePng(dataFolder() + "/" + name + ".png");
        // The metadata names no picture, so the one beside the sheet must be found from its name:
        // sheet.plist leads to sheet.png.
        engine::Files::get().write(
            dataFolder() + "/sheet.plist",
            "<plist version=\"1.0\"><dict><key>frames</key><dict><key>a.png</key><dict>"
            "<key>textureRect</key><string>{{0,0},{4,4}}</string>"
            "<key>spriteSourceSize</key><string>{4,4}</string></dict></dict>"
            "<key>metadata</key><dict><key>format</key><integer>3</integer></dict></dict></plist>");
    }

    bool hasTexture(const char* key) { return TextureCache::get().getTextureForKey(key); }
};

}  // namespace

TEST_F(LibTextureTest, TakesASheetOutOnceNothingShowsIt) {
    ASSERT_TRUE(_LibTexture.loadTexture("sheet.plist", false));
    auto* sprite = add(engine::Sprite::createWithSpriteFrameName("a.png"));
    ASSERT_TRUE(sprite);
    frames();

    _LibTexture.removeTexture("sheet.plist", true);
    // The frame leaves its cache at once, but the texture stays for as long as the sprite uses it.
    EXPECT_FALSE(SpriteFrameCache::get().getFrame("a.png"));
    frames(3);
    EXPECT_TRUE(hasTexture("sheet.png")) << "the sprite still shows it";
    sprite->removeFromParent();
    frames(2);
    EXPECT_FALSE(hasTexture("sheet.png"));
}

TEST_F(LibTextureTest, LoadsInTheBackground) {
    engine::Texture* given = nullptr;
    int calls = 0, all = 0;
    // The ending of the name does not count: "alone.webp" finds alone.png. A name with nothing
    // before the ending is refused below.
    EXPECT_TRUE(_LibTexture.loadTexture("alone.webp", true, [&](engine::Texture* texture) {
        given = texture;
        ++calls;
    }));
    EXPECT_FALSE(_LibTexture.loadTexture(".png", true));
    // A missing picture counts as done too, otherwise the callback would never come. The second
    // request has the same key while the first is still pending and is dropped, so the sum is 1
    // and not 101.
    _LibTexture.asyncLoadTextures("key", {{"alone", "missing"}, [&] { ++all; }});
    _LibTexture.asyncLoadTextures("key", {{"sheet"}, [&] { all += 100; }});
    // Waits for the background work; the frames after it let the results arrive.
    engine::Scheduler::get().finishWork("pictures");
    frames(2);
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(given);
    EXPECT_EQ(all, 1);
    EXPECT_TRUE(SpriteFrameCache::get().getFrame("alone.png"));
}

TEST(LibTextureTexts, CutWhereTheyMay) {
    // The dot is found even though it stands in the folder's name.
    EXPECT_EQ(LibTexture::removeSuffix("dir.old/file"), "dir");
    EXPECT_EQ(LibTexture::removePathFast("a/b/c"), "c");
    EXPECT_EQ(LibTexture::removePathFast("a/"), "");
    // An empty piece between two commas is kept, one after the last comma is not, and blanks
    // around a piece go.
    EXPECT_THAT(LibTexture::splitStr("a,, b ,", ','), ElementsAre("a", "", "b"));
    EXPECT_THAT(LibTexture::safeSplitStr("ab\ncd\n", '\n', 300), ElementsAre("ab", "cd"));
    // "a中" takes four bytes in UTF-8, so the limit of 3 does not cut a character apart.
    EXPECT_THAT(LibTexture::safeSplitStr("a中中", '\n', 3), ElementsAre("a中", "中"));
    // The first two bytes of a character of three: they come back unchanged.
    EXPECT_THAT(LibTexture::safeSplitStr("a\xE4\xB8", '\n', 300), ElementsAre("a\xE4\xB8")) << "a cut character";
    EXPECT_THAT(LibTexture::safeSplitStr("", '\n', 300), IsEmpty());
}
