#include "Support/Stage.h"
#include "base/Chance.h"
#include "base/SafeFile.h"
#include "config/DailyChangeLevelController.h"
#include "config/GameConf.h"
#include "config/GameOptions.h"
#include "config/VornABTest.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"

namespace {

using namespace tests;

struct GroupsTest : Stage {
    /// Lets the game find a file of this text.
    void writeFile(const std::string& name, const std::string& text) {
        base::replaceFile(dataFolder() + "/files/" + name, text);
        Files::get().addSearchPath(dataFolder() + "/files/", true);
    }
};

TEST_F(GroupsTest, NewPlayersAreDrawnIntoAGroupAndStayThere) {
    std::set<int> drawn;
    for (uint32_t seed = 1; seed < 200; ++seed) {
        base::chance::seed(seed);
        const double chosen = base::chance::unit();
        base::chance::seed(seed);
        Settings::get().remove("abtest_now_group_id");
        VornABTest test;
        test.initialize();
        const int expected[] = {27, 28, 30, 31, 32, 33};
        EXPECT_EQ(test.getCurrentGroup(), expected[int(chosen / 0.166667)]) << chosen;
        EXPECT_EQ(test.getInitialGroup(), test.getCurrentGroup());
        drawn.insert(test.getCurrentGroup());

        VornABTest later;
        later.initialize();
        EXPECT_EQ(later.getCurrentGroup(), test.getCurrentGroup());
    }
    EXPECT_EQ(drawn.size(), 6u);
}

TEST_F(GroupsTest, AStoredGroupThatNobodyKnowsIsDrawnAnew) {
    for (const int unknown : {0, 34, -2}) {
        Settings::get().set("abtest_now_group_id", unknown);
        VornABTest test;
        EXPECT_TRUE(test.initialize());
        EXPECT_NE(test.getGroupName(test.getCurrentGroup()), "Unknown Group") << unknown;
        EXPECT_EQ(Settings::get().getInt("abtest_now_group_id"), test.getCurrentGroup());
    }
}

TEST_F(GroupsTest, GroupsDifferInFilesAndFeatures) {
    struct Row {
        int group;
        std::string puzzle, map;
        bool jigsaw, album, cloud;
        int autoEnter;
    };
    const std::string usualMap = "分组28_Tessaly_主页界面.drovik";
    for (const Row& row : {
             Row{10, "全局配置_分组1.json", usualMap, false, false, false, 1},
             Row{17, "全局配置_分组17.json", "分组17_Tessaly_主页界面.drovik", true, true, false, 1},
             Row{28, "全局配置_分组28.json", usualMap, true, false, true, 1},
             Row{29, "全局配置_分组29.json", usualMap, true, false, false, 1},
         }) {
        Settings::get().set("abtest_now_group_id", row.group);
        VornABTest test;
        test.initialize();
        EXPECT_EQ(test.getMetaGameGlobalConfigFile(), row.puzzle);
        EXPECT_EQ(test.getMainLayerDrovik(), row.map);
        EXPECT_EQ(test.isEnableDeruvo(), row.jigsaw) << row.group;
        EXPECT_EQ(test.isEnableRewaedCollection(), row.album) << row.group;
        EXPECT_EQ(test.isEnableSaveData(), row.cloud) << row.group;
        EXPECT_EQ(test.getAutoEnterLevel(), row.autoEnter) << row.group;
    }
}

TEST_F(GroupsTest, WhatAGroupDoesNotSayHoldsForAll) {
    writeFile("groups.json", R"({
        "groups": {"grp_28": {"app_cfg": "app.json", "lava_treasure_cfg": "lava.json",
                              "options": {"has_lava": "0", "has_darts": "00", "has_daily": "false"}}},
        "global": {"act_cfg": "events.json", "lava_treasure_cfg": "other.json", "daily_lvs": "1,2",
                   "options": {"has_lava": "1", "has_tile_pass": "1"}}})");
    writeFile("app.json", R"({"global": {"life_max": "7", "life_cost": 3, "ad": "true",
                                         "profilePictures": "3:cat,1:dog,3:owl,4"}})");
    const vornutils::BaseConf groups("groups.json");
    GameConf::initWith(&groups);
    GameConf& conf = *GameConf::getInstance();
    conf.setUserGroup(28);
    EXPECT_EQ(conf.getLavaCfgFn(), "lava.json");
    EXPECT_EQ(conf.getActConf(), "events.json");
    EXPECT_TRUE(conf.getDailyLvs().empty());
    EXPECT_EQ(conf.getMaxLifeCnt(), 7);
    EXPECT_EQ(conf.getLifeCost(), 0) << "Numbers are written as texts.";
    EXPECT_FALSE(conf.isAdEnabled());
    EXPECT_EQ(conf.getPictureName(3), "cat.png");
    EXPECT_EQ(conf.getPictureName(4), "");

    GameOptions::setGameType(groups, 28);
    EXPECT_FALSE(GameOptions::_hasLava);
    EXPECT_TRUE(GameOptions::_hasDarts);
    EXPECT_TRUE(GameOptions::_hasDaily);
    EXPECT_TRUE(GameOptions::_hasTilePass);
    EXPECT_FALSE(GameOptions::_bAdEnabled);
}

TEST_F(GroupsTest, EachDayHasItsLevelFile) {
    std::string list;
    for (int day = 0; day < 365; ++day) list += (day ? ",\"" : "\"") + std::to_string(day) + "\"";
    writeFile("days.json", R"({"关卡列表": [)" + list + "]}");
    DailyChangeLevelController days;
    EXPECT_EQ(days.getLevelConfigFile(2026, 1, 1), "");
    days.init("days.json");
    days.init("missing.json");
    EXPECT_EQ(days.getLevelConfigFile(2025, 12, 31), "");
    EXPECT_EQ(days.getLevelConfigFile(2026, 1, 1), "0");
    EXPECT_EQ(days.getLevelConfigFile(2026, 7, 1), "181") << "Summer time doesn't count.";
    EXPECT_EQ(days.getLevelConfigFile(2026, 12, 31), "364");
    EXPECT_EQ(days.getLevelConfigFile(2027, 1, 1), "");
    writeFile("empty.json", "{}");
    days.init("empty.json");
    EXPECT_EQ(days.getLevelConfigFile(2026, 1, 1), "");
}

}  // namespace
