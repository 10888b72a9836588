#include "Support/Letters.h"
#include "Support/Stage.h"
#include "engine/files/Files.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "engine/values/Value.h"

using namespace tests;

namespace {

struct PicturesTest : DrawnStage {
    /// Saves a picture in the writable folder and answers its path.
    std::string save(const std::string& name, const Letters& rows) {
        const std::string path = Files::get().getWritablePath() + name;
        EXPECT_TRUE(paint(rows).savePng(path));
        return path;
    }

    static Value sheet(int format, const std::string& texture, const Value::Map& frames) {
        return Value::Map{{"frames", frames},
                          {"metadata", Value::Map{{"format", format}, {"textureFileName", texture}}}};
    }
};

}  // namespace

TEST_F(PicturesTest, APngKeepsAlphaThereAndBack) {
    const uint8_t straight[] = {200, 100, 50, 128, 10, 20, 30, 255};
    std::string pixels(reinterpret_cast<const char*>(straight), sizeof straight);
    const Image original = Image::fromPixels(2, 1, Image::Format::RGBA8888, pixels);
    Image read = Image::fromBytes(original.toPng());
    EXPECT_TRUE(read.isPremultiplied());
    EXPECT_EQ(read.getPixel(0, 0)[0], 100);
    EXPECT_EQ(read.getPixel(1, 0)[2], 30);
    read.unpremultiply();
    EXPECT_NEAR(read.getPixel(0, 0)[0], 200, 1);
    EXPECT_EQ(read.getPixel(0, 0)[3], 128);
    EXPECT_FALSE(Image::fromPixels(3, 1, Image::Format::RGBA8888, pixels));
    EXPECT_FALSE(read.savePng("/proc/no/a.png"));
}

TEST_F(PicturesTest, ACutPictureIsNoneAndIsNamed) {
    const std::string png = paint({"RG", "BY"}).toPng();
    const size_t end = png.size() - 12;  // only the closing mark follows
    for (size_t length = 0; length < end; length += 7) EXPECT_FALSE(Image::fromBytes(png.substr(0, length), "cut.png"));
    for (const std::string& complaint : takeComplaints()) EXPECT_NE(complaint.find("cut.png"), std::string::npos);
}

TEST_F(PicturesTest, ATextureIsLoadedOnceAndGoesWhenOnlyTheCacheHoldsIt) {
    TextureCache& cache = TextureCache::get();
    const std::string path = save("a.png", {"RG"});
    Files::get().addSearchPath(Files::get().getWritablePath());
    RefPtr<Texture> texture = cache.addImage("a.png");
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture, cache.addImage(path));
    EXPECT_EQ(texture, cache.getTextureForKey("a.png"));
    EXPECT_EQ(texture->getPath(), path);
    EXPECT_TRUE(cache.getCachedTextureInfo().starts_with('"' + path + "\" "));

    frames();
    cache.removeUnusedTextures();
    EXPECT_TRUE(cache.getTextureForKey("a.png"));
    texture = nullptr;
    EXPECT_EQ(cache.getTextureForKey("a.png")->getReferenceCount(), 1u);
    cache.removeUnusedTextures();
    EXPECT_FALSE(cache.getTextureForKey("a.png"));
    EXPECT_FALSE(cache.addImage("missing.png"));
    EXPECT_FALSE(cache.addImage(""));
    EXPECT_TRUE(takeComplaints().empty());
}

TEST_F(PicturesTest, AnAsynchronousLoadAnswersOnceInALaterFrame) {
    TextureCache& cache = TextureCache::get();
    const std::string path = save("a.png", {"RG"});
    Files::get().write(Files::get().getWritablePath() + "broken.png", "\x89PNG");
    std::vector<Texture*> answers;
    const auto answer = [&](Texture* texture) { answers.push_back(texture); };
    for (const std::string& name :
         {path, path, std::string("missing.png"), Files::get().getWritablePath() + "broken.png"})
        cache.addImageAsync(name, answer);
    cache.addImage(path);
    cache.addImageAsync(path, answer);
    EXPECT_TRUE(answers.empty());
    for (int i = 0; i < 1000 && answers.size() < 5; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        frames();
    }
    frames(2);
    EXPECT_EQ(answers.size(), 5u);
    EXPECT_EQ(std::ranges::count(answers, cache.getTextureForKey(path)), 3);
    EXPECT_EQ(std::ranges::count(answers, nullptr), 2);
}

TEST_F(PicturesTest, OneNameLivesInTwoSheets) {
    SpriteFrameCache& cache = SpriteFrameCache::get();
    Texture* texture = Texture::create(paint({"RGBY"}));
    const Value old =
        Value::Map{{"frame", "{{0,0},{10,10}}"}, {"sourceSize", "{12,12}"}, {"offset", "{1,-1}"}, {"rotated", true}};
    const Value three = Value::Map{{"textureRect", "{{10,0},{10,10}}"}, {"spriteSourceSize", "{10,10}"}};
    cache.addSheet(sheet(2, "", {{"gem", old}, {"leaf", old}}), texture, "one.plist");
    cache.addSheet(sheet(3, "", {{"gem", three}}), texture, "two.plist");

    EXPECT_EQ(cache.getFrame("gem")->getSheet(), "two.plist");
    EXPECT_EQ(cache.getFrame("gem", {"one.plist", "other"})->getSheet(), "one.plist");
    EXPECT_FALSE(cache.getFrame("gem", {"other"}));
    EXPECT_EQ(cache.getFrame("leaf", {})->getName(), "leaf");
    const SpriteFrame* leaf = cache.getFrame("leaf");
    EXPECT_TRUE(leaf->isRotated());
    EXPECT_EQ(leaf->getOffset(), Vec2(1, -1));
    EXPECT_EQ(leaf->getOriginalSize(), Size(12, 12));

    cache.removeSheet("two.plist");
    EXPECT_FALSE(cache.isSheetLoaded("two.plist"));
    EXPECT_EQ(cache.getFrame("gem")->getSheet(), "one.plist");
    cache.removeFramesOf(texture);
    EXPECT_FALSE(cache.getFrame("gem"));
}

TEST_F(PicturesTest, ABuiltSheetFindsItsPicture) {
    SpriteFrameCache& cache = SpriteFrameCache::get();
    ASSERT_TRUE(cache.addSheet("samples.plist"));
    EXPECT_TRUE(cache.addSheet("samples.plist"));
    EXPECT_FALSE(cache.addSheet("missing.plist"));
    EXPECT_TRUE(takeComplaints().empty());
    EXPECT_TRUE(cache.getFrame("brush.png")->isRotated());
    EXPECT_NE(cache.getFrame("leaf.png")->getOffset(), Vec2());
}
