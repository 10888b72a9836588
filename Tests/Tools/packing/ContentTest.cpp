#include <filesystem>

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "base/Chance.h"
#include "base/SafeFile.h"
#include "drovik/reader/DrovikProtobufCache.h"
#include "engine/files/Files.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "engine/stage/Program.h"
#include "engine/text/BitmapFont.h"
#include "host/Table.h"
#include "local_storage/BigFile.h"
#include "packing/PackResources.h"

using engine::Files, engine::Image;

/// The game's own content, as the build made it and packed.
struct ContentTest : tests::DrawnStage {
    ContentTest() : DrawnStage({540, 1040}) {}

    /// What a scene looks like after a moment, with nothing left of an earlier reading.
    Image open(const char* name) {
        scene()->removeAllChildren();
        drovik::DrovikProtobufCache::getInstance()->removeAllDrovikInfo();
        engine::SpriteFrameCache::get().removeAllFrames();
        engine::TextureCache::get().removeAllTextures();
        engine::BitmapFont::forgetAll();
        base::chance::seed(1);
        scene()->addChild(tests::openScene(name));
        frames(10);
        return picture();
    }
};

TEST_F(ContentTest, LooksAndSoundsTheSameWhenItIsPacked) {
    constexpr const char* Scenes[] = {"demo/main",      "demo/script",   "gallery/clips",
                                      "gallery/sparks", "gallery/tiles", "gallery/water"};
    constexpr const char* Package = "org.example.gems";
    const std::string plainFolder = engine::builtAssetsFolder(), packedFolder = dataFolder() + "/packed";
    std::vector<Image> plain;
    for (const char* name : Scenes) plain.push_back(open(name));
    const size_t bankCount = std::ranges::count_if(Files::get().listFolder("bin/res_sound"),
                                                   [](const std::string& file) { return file.ends_with(".bnk"); });

    host::table()->answer(host::NativeUtils, "getPackageName", [&] { return std::string(Package); });
    ASSERT_TRUE(packResources(plainFolder, packedFolder, Package));
    Files::get().setAssetsFolder(packedFolder);
    const BigFile packed(false);
    for (size_t i = 0; i < plain.size(); ++i) {
        const Image same = open(Scenes[i]);
        ASSERT_EQ(same.getDataSize(), plain[i].getDataSize());
        EXPECT_EQ(memcmp(same.getData(), plain[i].getData(), same.getDataSize()), 0) << Scenes[i];
    }
    EXPECT_EQ(packed.getWiseBnkFiles().size(), bankCount);
    EXPECT_GT(bankCount, 0u);
    for (const std::string& bank : packed.getWiseBnkFiles())
        EXPECT_EQ(Files::get().readBytes("res_sound/" + bank), base::readFile(plainFolder + "/bin/res_sound/" + bank));
    EXPECT_THAT(takeComplaints(), testing::IsEmpty());
}
