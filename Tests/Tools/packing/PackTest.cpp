#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "host/Table.h"
#include "local_storage/BigFile.h"
#include "local_storage/packed/Form.h"
#include "packing/PackResources.h"

using engine::Files;

namespace {

class PackTest : public testing::Test {
protected:
    void SetUp() override {
        std::filesystem::remove_all(folder);
        Files::get().setDataFolder((folder / "data").string());
        Files::get().setSearchPaths({"bin", "bin/res_sound"});
        host::table()->answer(host::NativeUtils, "getPackageName", [] { return std::string("org.example.gems"); });
        for (const auto& [name, content] : contents) base::replaceFile(folder / "plain" / name, content);
    }
    void TearDown() override {
        Files::get().setSearchPaths({});
        std::filesystem::remove_all(folder);
    }

    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("packing_" + std::to_string(getpid()));
    std::map<std::string, std::string> contents{{"bin/demo/a.png", std::string("\x89PNG\0\1", 6)},
                                                {"bin/empty.txt", ""},
                                                {"bin/res_sound/Init.bnk", "tones"},
                                                {"bin/data_sync_config.json", "{}"}};
};

}  // namespace

TEST_F(PackTest, PackedResourcesReadLikePlainOnes) {
    ASSERT_TRUE(packResources(folder / "plain", folder / "packed", "org.example.gems"));
    EXPECT_FALSE(std::filesystem::exists(folder / "packed/bin/demo/a.png"));

    for (const bool isCached : {false, true}) {
        Files::get().setAssetsFolder((folder / "packed").string());
        BigFile packed(isCached);
        EXPECT_TRUE(packed.isHunXiao());
        EXPECT_THAT(packed.getWiseBnkFiles(), testing::ElementsAre("Init.bnk"));
        for (int time = 0; time < 2; ++time) {
            EXPECT_EQ(Files::get().readBytes("demo/a.png"), contents["bin/demo/a.png"]);
            EXPECT_EQ(Files::get().readBytes("empty.txt"), "");
            EXPECT_EQ(Files::get().readBytes("Init.bnk"), "tones");
            EXPECT_EQ(Files::get().readBytes("data_sync_config.json"), "{}");
            EXPECT_FALSE(Files::get().readBytes("missing.png"));
            std::filesystem::remove_all(Files::get().getInsyncPath() + "_efx");
            packed.checkDecodeMusicFiles();
        }
    }

    Files::get().setAssetsFolder((folder / "plain").string());
    BigFile plain(false);
    EXPECT_FALSE(plain.isHunXiao());
    EXPECT_EQ(Files::get().readBytes("Init.bnk"), "tones");
    plain.setupConfFileRoot();
    EXPECT_FALSE(std::filesystem::exists("index"));
    std::string text = "gems";
    plain.rc4_crypt(text);
    EXPECT_NE(text, "gems");
}

TEST_F(PackTest, AnUpdateBringsItsOwnSoundBanks) {
    for (const char* tones : {"old tones", "new tones"}) {
        base::replaceFile(folder / "plain/bin/res_sound/Init.bnk", tones);
        std::filesystem::remove_all(folder / "packed");
        ASSERT_TRUE(packResources(folder / "plain", folder / "packed", "org.example.gems"));
        Files::get().setAssetsFolder((folder / "packed").string());
        BigFile packed(false);
        EXPECT_EQ(Files::get().readBytes("Init.bnk"), tones);
        EXPECT_EQ(Files::get().listFolder(Files::get().getInsyncPath() + "_efx").size(), 2) << "a bank and the mark";
    }
}

TEST_F(PackTest, ADamagedIndexHarmsNothing) {
    base::replaceFile(folder / "packed/bin/Data/mainData", "not an index");
    Files::get().setAssetsFolder((folder / "packed").string());
    BigFile damaged(false);
    EXPECT_TRUE(damaged.isHunXiao());
    EXPECT_TRUE(damaged.getWiseBnkFiles().empty());
    EXPECT_FALSE(Files::get().readBytes("demo/a.png"));
}

/// Shipped resources depend on it, and it is not quite the published cipher.
TEST(CipherTest, KeepsItsStream) {
    std::string text = "gems", zeros(300, '\0');
    packed::cipher(text, "org.example.gems");
    packed::cipher(zeros, "org.example.gems");
    EXPECT_EQ(text, "\xD1\x99\x3B\x2F");
    EXPECT_EQ(zeros.substr(296), "\x42\x4A\xF3\x7D");
}
