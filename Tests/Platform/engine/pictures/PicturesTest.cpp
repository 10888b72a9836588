#include <cstdio>

#include <gmock/gmock.h>
#include <jpeglib.h>
#include <webp/encode.h>

#include "Support/Letters.h"
#include "Support/Stage.h"
#include "engine/files/Files.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "engine/values/Value.h"

using namespace tests;

namespace {

std::string toWebp(const Image& image) {
    uint8_t* bytes = nullptr;
    const size_t size =
        WebPEncodeLosslessRGBA(image.getData(), image.getWidth(), image.getHeight(), image.getWidth() * 4, &bytes);
    const std::string copy(reinterpret_cast<char*>(bytes), size);
    WebPFree(bytes);
    return copy;
}

std::string toJpeg(const Image& image) {
    jpeg_compress_struct encoder{};
    jpeg_error_mgr errors;
    encoder.err = jpeg_std_error(&errors);
    jpeg_create_compress(&encoder);
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&encoder, &bytes, &size);
    encoder.image_width = JDIMENSION(image.getWidth());
    encoder.image_height = JDIMENSION(image.getHeight());
    encoder.input_components = 4;
    encoder.in_color_space = JCS_EXT_RGBX;
    jpeg_set_defaults(&encoder);
    jpeg_set_quality(&encoder, 95, TRUE);
    jpeg_start_compress(&encoder, TRUE);
    for (int y = 0; y < image.getHeight(); ++y) {
        JSAMPROW row = const_cast<uint8_t*>(image.getPixel(0, y));
        jpeg_write_scanlines(&encoder, &row, 1);
    }
    jpeg_finish_compress(&encoder);
    jpeg_destroy_compress(&encoder);
    const std::string copy(reinterpret_cast<char*>(bytes), size);
    std::free(bytes);
    return copy;
}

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

TEST_F(PicturesTest, EveryFormatIsReadAndACutFileIsNone) {
    const Letters rows{"RGB", "YMW"};
    const Image original = paint(rows, 16);
    const struct {
        const char* name;
        std::string bytes;
        size_t tail;  ///< What may be missing at the end without harm.
    } files[] = {{"a.png", original.toPng(), 12}, {"a.webp", toWebp(original), 1}, {"a.jpg", toJpeg(original), 2}};

    for (const auto& [name, bytes, tail] : files) {
        SCOPED_TRACE(name);
        const Image image = Image::fromBytes(bytes, name);
        ASSERT_TRUE(image);
        EXPECT_EQ(read(image, {0, 0, 48, 32}, 3, 2), rows);
        EXPECT_TRUE(takeComplaints().empty());
        for (size_t length = 0; length + tail < bytes.size(); length += 7) {
            EXPECT_FALSE(Image::fromBytes(bytes.substr(0, length), name)) << length;
            EXPECT_THAT(takeComplaints(), testing::ElementsAre(testing::HasSubstr(name)));
        }
    }
    const Image tooWide(4097, 1);
    for (const std::string& bytes : {tooWide.toPng(), toWebp(tooWide), toJpeg(tooWide)})
        EXPECT_FALSE(Image::fromBytes(bytes));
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
    Files::get().write(Files::get().getWritablePath() + "empty.png", "");
    EXPECT_FALSE(cache.addImage("empty.png"));
    EXPECT_THAT(takeComplaints(), testing::ElementsAre(testing::HasSubstr("empty.png")));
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
    cache.addImage(paint({"B"}), "painted");
    cache.addImageAsync("painted", answer);
    EXPECT_TRUE(answers.empty());
    frames(2);
    EXPECT_EQ(answers.size(), 6u);
    EXPECT_EQ(std::ranges::count(answers, cache.getTextureForKey("painted")), 1);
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
    EXPECT_TRUE(takeComplaints().empty());
    for (int again = 0; again < 2; ++again) EXPECT_FALSE(cache.addSheet("missing.plist"));
    EXPECT_EQ(takeComplaints().size(), 1u);
    EXPECT_TRUE(cache.getFrame("brush.png")->isRotated());
    EXPECT_NE(cache.getFrame("leaf.png")->getOffset(), Vec2());
}

TEST_F(PicturesTest, ASheetComesBackAfterAFrameOrAllOfItWasRemoved) {
    SpriteFrameCache& cache = SpriteFrameCache::get();
    ASSERT_TRUE(cache.addSheet("samples.plist"));
    cache.removeFrame("brush.png");
    EXPECT_FALSE(cache.getFrame("brush.png"));
    cache.addSheet("samples.plist");
    ASSERT_TRUE(cache.getFrame("brush.png"));

    frames();
    cache.removeSheet(cache.getFrame("brush.png")->getSheet());
    EXPECT_FALSE(cache.getFrame("leaf.png"));
    EXPECT_TRUE(cache.addSheet("samples.plist"));
}
