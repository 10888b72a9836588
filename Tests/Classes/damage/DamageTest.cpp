#include <climits>
#include <filesystem>
#include <fstream>

#include "Support/Game/Game.h"
#include "base/SafeFile.h"
#include "deruvo/flow/GameDirector.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "system/WareloomSystem.h"

namespace {

/// Whatever has happened to the saved data or to a file of the game, the player gets on.
struct DamageTest : Game {
    void enterLevel() {
        tapOnceThere("play");
        wait(1);
    }
    static int savedLevel() { return WL::WareloomSystem::getInstance()->getUserData()->getLevel(); }

    /// Cuts off the files of all scripts whose names end so.
    void damageScripts(const std::string& ending) {
        const std::string damaged = folder() + "/damaged/";
        const auto scripts = std::filesystem::path(engine::builtAssetsFolder()) / "bin/Quiver_BT";
        for (const auto& entry : std::filesystem::directory_iterator(scripts))
            if (const std::string name = entry.path().filename(); name.ends_with(ending))
                base::replaceFile(damaged + "Quiver_BT/" + name, "<tree agent=");
        engine::Files::get().addSearchPath(damaged, true);
    }
};

TEST_F(DamageTest, AFlippedBitInTheStoreKeepsThePlayer) {
    start([] {});
    beginAt(25);
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder())) {
        if (!entry.path().string().ends_with("sync/mmkv/engine_data_default/values")) continue;
        std::string bytes = *base::readFile(entry.path());
        bytes.at(20) ^= 1;
        std::ofstream(entry.path(), std::ios::binary) << bytes;
    }
    start([this] {
        EXPECT_EQ(countLines("values is damaged"), 1);
        EXPECT_EQ(savedLevel(), 25);
    });
}

TEST_F(DamageTest, ALevelBelowTheFirstIsTheFirst) {
    beginAt(0);
    start([this] {
        EXPECT_TRUE(waitFor("pause"));
        EXPECT_EQ(countLines("The saved level 0"), 1);
    });
}

TEST_F(DamageTest, TheLevelStopsAtTheEndOfItsRange) {
    beginAt(INT_MAX);
    start([this] {
        enterLevel();
        playOn();
        EXPECT_TRUE(waitFor("next"));
        EXPECT_EQ(savedLevel(), INT_MAX);
    });
}

TEST_F(DamageTest, APlayerOfAnUnknownGroupPlaysOnInAnother) {
    beginAt(7);
    store([] { engine::Settings::get().set("abtest_now_group_id", 0); });
    start([this] {
        EXPECT_EQ(countLines("The stored group 0"), 1);
        ASSERT_TRUE(waitFor("play"));
        EXPECT_EQ(text("play/number"), "7");
    });
    start([this] { EXPECT_EQ(countLines("The stored group"), 0); });
}

TEST_F(DamageTest, APopupThatLostAScriptShutsNobodyIn) {
    beginAt(2);
    start([this] {
        enterLevel();
        damageScripts(".leave.xml");
        tap("pause");
        wait(1);
        EXPECT_FALSE(sees("go"));
        EXPECT_FALSE(Vellora::GameDirector::create()->isGamePaused());
        playOn();
        EXPECT_TRUE(waitFor("play"));
        EXPECT_EQ(savedLevel(), 3);
    });
}

}  // namespace
