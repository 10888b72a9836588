#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/files/Files.h"
#include "engine/files/PropertyList.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "text/batching/UnusedPictures.h"
#include "text/batching/sheets/PackImages.h"
#include "text/batching/sheets/PackedPages.h"
#include "text/batching/sheets/PictureFiles.h"
#include "text/batching/sheets/Pixels.h"
#include "text/packing/SheetFile.h"

using engine::Color3B, engine::Image;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr Color3B Red{255, 0, 0}, Green{0, 255, 0}, Blue{0, 0, 255};

void paint(Image& image, int left, int top, int width, int height, Color3B color) {
    for (int y = top; y < top + height; ++y) {
        for (int x = left; x < left + width; ++x) {
            uint8_t* pixel = image.getPixel(x, y);
            pixel[0] = color.r;
            pixel[1] = color.g;
            pixel[2] = color.b;
            if (image.hasAlpha()) pixel[3] = 255;
        }
    }
}

struct PackImagesTest : tests::Stage {
    PackImagesTest() { engine::Files::get().addSearchPath(dataFolder(), true); }

    void save(const std::string& name, const Image& image) { ASSERT_TRUE(image.savePng(dataFolder() + "/" + name)); }

    /// Answers what was reported last.
    pkr::CallBackParam pack(pkr::PackCfg config) {
        config.maxWidth = config.maxHeight = 512;
        config.sizeIsLimit = true;
        config.outputName = "packed";
        pkr::CallBackParam result;
        statuses.clear();
        pkr::packImages(config, [&](const pkr::CallBackParam& pages) {
            statuses.push_back(pages.status);
            result = pages;
        });
        engine::Director::get().getScheduler().finishWork("texture batching");
        frames();
        return result;
    }

    std::vector<int> statuses;
};

Color3B colorAt(const Image& image, int x, int y) {
    const uint8_t* pixel = image.getPixel(x, y);
    return {pixel[0], pixel[1], pixel[2]};
}

}  // namespace

TEST_F(PackImagesTest, TrimsAndKeepsTheMiddle) {
    Image dot(20, 20), opaque(8, 6, Image::Format::RGB888);
    paint(dot, 10, 10, 1, 1, Red);
    paint(opaque, 0, 0, 8, 6, Green);
    save("dot.png", dot);
    save("clear.png", Image(20, 20));
    save("opaque.png", opaque);
    const auto pages = pack({.singleImages = {"dot.png", "clear.png", "opaque.png", "missing.png"}});
    EXPECT_THAT(statuses, ElementsAre(pkr::CallBackParam::Built, pkr::CallBackParam::Written));

    const engine::Value& frames = pages.dicts.at(0)["frames"];
    EXPECT_EQ(frames["dot.png"]["spriteSize"].asString(), "{4,4}");
    EXPECT_EQ(frames["dot.png"]["spriteOffset"].asString(), "{0,0}");
    EXPECT_EQ(frames["clear.png"]["spriteSize"].asString(), "{1,1}");
    EXPECT_EQ(frames["clear.png"]["spriteSourceSize"].asString(), "{20,20}");
    EXPECT_EQ(frames["opaque.png"]["spriteSize"].asString(), "{8,6}");
    EXPECT_EQ(frames.asMap().size(), 3u);
}

/// Upright and turned on the old sheet, upright and turned on the new one: four ways to move pixels, one look.
TEST_F(PackImagesTest, TurnedPicturesLookTheSame) {
    // 30 x 10, red with a green upper left corner and a blue upper right one.
    Image sheet(64, 64);
    paint(sheet, 2, 2, 30, 10, Red);
    paint(sheet, 2, 2, 3, 3, Green);
    paint(sheet, 29, 2, 3, 3, Blue);
    paint(sheet, 40, 2, 10, 30, Red);  // The same, turned clockwise.
    paint(sheet, 47, 2, 3, 3, Green);
    paint(sheet, 47, 29, 3, 3, Blue);
    save("folder/old.png", sheet);
    const std::vector<pkr::Frame> frames{{"upright", 2, 2, 30, 10, false, 0, 0, 30, 10},
                                         {"turned", 40, 2, 30, 10, true, 0, 0, 30, 10},
                                         {"outside", 500, 2, 30, 10, false, 0, 0, 30, 10}};
    ASSERT_TRUE(engine::Files::get().write(dataFolder() + "/folder/old.plist",
                                           pkr::toPropertyList(frames, 64, 64, "folder/old.png")));

    std::set<std::pair<std::string, bool>> ways;
    for (const char* mode : {"bottom-left", "short-side", "long-side", "best-area", "contact-point"}) {
        Image other(20, 90);
        paint(other, 0, 0, 20, 90, Red);
        save("other.png", other);
        pkr::PackCfg config{.plists = {{"folder/old.plist", {}}}, .singleImages = {"other.png"}};
        config.packMode = mode;
        const auto pages = pack(config);
        ASSERT_EQ(pages.dicts.size(), 1u);
        EXPECT_EQ(pages.dicts[0]["frames"].asMap().size(), 3u) << "nothing is read beyond the sheet";
        pkr::cacheParamsImages(pages);
        for (const char* name : {"upright", "turned"}) {
            const engine::SpriteFrame* frame = engine::SpriteFrameCache::get().getFrame(name, {"packed.plist"});
            ASSERT_TRUE(frame);
            ways.emplace(name, frame->isRotated());
            const auto at = [&](int x, int y) {
                const int left = int(frame->getRect().minX()), top = int(frame->getRect().minY());
                return frame->isRotated() ? colorAt(pages.pixels[0], left + 9 - y, top + x)
                                          : colorAt(pages.pixels[0], left + x, top + y);
            };
            EXPECT_EQ(at(0, 0), Green) << name;
            EXPECT_EQ(at(29, 0), Blue) << name;
            EXPECT_EQ(at(0, 9), Red) << name;
            EXPECT_EQ(at(29, 9), Red) << name;
        }
    }
    EXPECT_EQ(ways.size(), 4u);
}

TEST_F(PackImagesTest, APackWithoutPagesFails) {
    pack({});
    EXPECT_THAT(statuses, ElementsAre(pkr::CallBackParam::Failed));

    Image wide(600, 2);
    paint(wide, 0, 0, 600, 2, Red);
    save("wide.png", wide);
    pack({.singleImages = {"wide.png"}});
    EXPECT_THAT(statuses, ElementsAre(pkr::CallBackParam::Failed));

    save("small.png", Image(4, 4));
    pack({.singleImages = {"small.png"}, .outputDir = "/proc/none/"});
    EXPECT_THAT(statuses, ElementsAre(pkr::CallBackParam::Failed));
    EXPECT_THAT(takeComplaints(), testing::Not(IsEmpty()));
}

TEST_F(PackImagesTest, FramesOfAClearedSheetComeBackWithIt) {
    save("dot.png", Image(4, 4));
    const auto pages = pack({.singleImages = {"dot.png"}, .outputDir = dataFolder() + "/"});
    engine::SpriteFrameCache& cache = engine::SpriteFrameCache::get();
    ASSERT_TRUE(cache.addSheet("packed.plist"));
    pkr::clearSpriteFramesFromDics(pages.dicts);
    EXPECT_FALSE(cache.getFrame("dot.png"));
    EXPECT_TRUE(cache.addSheet("packed.plist"));
    EXPECT_TRUE(cache.getFrame("dot.png"));
}

TEST_F(PackImagesTest, AFolderTellsItsPictures) {
    for (const char* name : {"a.png", "b.webp", "c.jpg", "notes.txt", "inner.png/d.png"})
        ASSERT_TRUE(engine::Files::get().write(dataFolder() + "/art/" + name, "x"));
    const std::string folder = dataFolder() + "/art";
    EXPECT_THAT(pkr::getFilePathVector(folder), ElementsAre("a.png", "b.webp", "c.jpg", "notes.txt"));
    EXPECT_THAT(pkr::getImagesFromDir(folder), ElementsAre(folder + "/a.png", folder + "/b.webp", folder + "/c.jpg"));
    EXPECT_THAT(pkr::getImagesFromDir("nowhere"), IsEmpty());
    EXPECT_THAT(takeComplaints(), ElementsAre("batching: cannot open nowhere"));
}

TEST_F(PackImagesTest, OneNameShowsOnePicture) {
    for (const char* name : {"a/star.png", "b/star.png", "moon.png"}) save(name, Image(4, 4));
    const auto pages = pack({.singleImages = {"a/star.png", "b/star.png", "moon.png"}});
    EXPECT_EQ(pages.dicts.at(0)["frames"].asMap().size(), 1u) << "both stars keep their own pictures";
    takeComplaints();
}

TEST_F(PackImagesTest, APictureThatIsListedTwiceIsPackedOnce) {
    save("a.png", Image(4, 4));
    EXPECT_EQ(pack({.singleImages = {"a.png", "a.png"}}).dicts.at(0)["frames"].asMap().size(), 1u);
    EXPECT_THAT(takeComplaints(), IsEmpty());
}

TEST_F(PackImagesTest, APageIsMadeStepByStep) {
    const std::vector<pkr::Sprite> sprites{{.name = "a.png", .pixels = Image(6, 6), .scale = 0.5f}};
    const pkr::Result page = pkr::Packer({}, {{4, 4}}).compute_result(rbp::BestArea).at(0);
    const auto sheet = engine::parsePropertyList(pkr::create_plist_data(sprites, page, "page.webp", 1, false), "page");
    EXPECT_EQ(sheet["metadata"]["scaleRatio"].asFloat(), 0.5f);
    EXPECT_TRUE(sheet["frames"]["a.png"]["scaleRatio"].isNull());

    const Image straight =
        pkr::unpremultiplyAlpha(Image::fromPixels(1, 1, Image::Format::RGBA8888, "\x20\x10\x01\x3F", true));
    EXPECT_EQ(colorAt(straight, 0, 0), Color3B(128, 64, 4));
    EXPECT_TRUE(pkr::save2WebpFile(straight, dataFolder() + "/page.webp"));
    EXPECT_EQ(pkr::getspritedata("page.webp").getPixel(0, 0)[3], 0x3F);
}
