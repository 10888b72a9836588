#include <climits>

#include "Support/Stage.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "config/GameConf.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/stage/Director.h"
#include "json/Value.h"
#include "player/LifeSystem.h"
#include "player/UserBehavRec.h"
#include "player/wlUserData.h"
#include "system/WareloomSystem.h"

namespace {

using namespace tests;

constexpr char Key[] = "wareloom_user_data_20240223180211";

struct PlayerTest : Stage {
    static json::Value stored() { return json::parse(Settings::get().getText(Key)); }

    /// The rules of lives, as the application's settings say them.
    void setRules(const std::string& maximum, const std::string& minutes) {
        base::replaceFile(dataFolder() + "/files/rules.json",
                          R"({"global": {"life_max": ")" + maximum + R"(", "life_cooldown": ")" + minutes + "\"}}");
        base::replaceFile(dataFolder() + "/files/groups.json", R"({"global": {"app_cfg": "rules.json"}})");
        Files::get().addSearchPath(dataFolder() + "/files/", true);
        static const vornutils::BaseConf groups("groups.json");
        GameConf::initWith(&groups);
        GameConf::getInstance()->setUserGroup(27);
    }
};

TEST_F(PlayerTest, ManyWishesToSaveMakeOneSave) {
    WL::wlUserData player;
    for (int i = 0; i < 10; ++i) {
        player.setCoin(i);
        player.saveData(0.5f);
        seconds(0.03f);
    }
    EXPECT_TRUE(stored().isNull());
    seconds(0.25f);
    EXPECT_EQ(stored()["a4"].asInt(), 9);
    EXPECT_EQ(stored().asObject().size(), 55u);

    player.setCoin(50);
    Director::get().getEventDispatcher().dispatchCustomEvent("appEnterBackground");
    EXPECT_EQ(stored()["a4"].asInt(), 50);
}

TEST_F(PlayerTest, WhatIsStoredInAnotherKindIsLeftOut) {
    Settings::get().set(Key, R"({"a6": 12, "a8": 9.5, "a10": 3.7, "a12": 0, "a5": "many", "i0": "xabcx;/b;"})");
    WL::wlUserData player;
    EXPECT_EQ(player.getLevel(), 12);
    EXPECT_EQ(player.getInfinityLifeTime(), 9.5);
    EXPECT_EQ(player.getMaxLifeInPlus(), 3);
    EXPECT_TRUE(player.getVibrate());
    EXPECT_EQ(player.getLife(), 5);
    EXPECT_FALSE(player.addSearchPath("abc"));
    EXPECT_FALSE(player.addSearchPath(""));
    EXPECT_TRUE(player.addSearchPath("/c"));
    std::vector<std::string> paths;
    player.getSearchPathAdded(paths);
    EXPECT_EQ(paths, (std::vector<std::string>{"xabcx", "/b", "/c"}));
}

TEST_F(PlayerTest, DoubleRewardsLastAsLongAsTheyWereGiven) {
    WL::wlUserData player;
    player.setDoubleRewardInfiniteMins(int(base::clock::wallSeconds()) + 100);
    player.addRewardDoubleTime(30);
    EXPECT_EQ(player.getTimeLeft4RewardDouble(), 1900);
    base::clock::advance(2000);
    EXPECT_EQ(player.getTimeLeft4RewardDouble(), 0);
    EXPECT_EQ(player.getDoubleRewardInfiniteMins(), 0);
}

TEST_F(PlayerTest, SavedNumbersStopAtTheEndOfTheirRange) {
    setRules("5", "30");
    Settings::get().set(Key, R"({"a2": 2147483647, "a5": 2147483647, "g3": 2147483647})");
    WL::wlUserData player;
    player.addRewardDoubleTime(30);
    EXPECT_EQ(player.getDoubleRewardInfiniteMins(), INT_MAX);
    player.setDoubleRewardInfiniteMins(INT_MIN);
    EXPECT_EQ(player.getTimeLeft4RewardDouble(), 0);
    player.finishCurStoryAndSetPlayFinishAnimStoryId();
    EXPECT_EQ(player.getStoryID(), INT_MAX);
    LifeSystem& lives = *LifeSystem::getInstance();
    lives.initWith(&player);
    lives.addLife(1);
    EXPECT_EQ(lives.getCnt(), 5);
    Scheduler::get().unscheduleAll(&lives);
}

TEST_F(PlayerTest, LivesComeBackOneByOne) {
    struct Row {
        const char *maximum, *minutes;
        int lives, secondsAgo;
        int livesThen, secondsAgoThen;
    };
    WL::wlUserData player;
    LifeSystem& lives = *LifeSystem::getInstance();
    for (const Row& row : {
             Row{"5", "30", 3, 3700, 5, 100},
             Row{"5", "30", 4, 3700, 5, 3700},
             Row{"5", "30", 3, 1799, 3, 1799},
             Row{"5", "30", 7, 9000, 7, 9000},
             Row{"5", "30", 3, -5000, 3, -5000},  // The clock was set back.
             Row{"5", "0", 3, 9000, 3, 9000},
             Row{"0", "30", 3, 9000, 3, 9000},
         }) {
        setRules(row.maximum, row.minutes);
        const double now = std::floor(base::clock::wallSeconds());
        player.setLife(row.lives);
        player.setLastLifeCD(now - row.secondsAgo);
        lives.initWith(&player);
        EXPECT_EQ(player.getLife(), row.livesThen) << row.lives << " " << row.secondsAgo;
        EXPECT_EQ(now - player.getLastLifeCD(), row.secondsAgoThen) << row.lives << " " << row.secondsAgo;
    }
}

TEST_F(PlayerTest, LivesAreSpentAndGiven) {
    setRules("5", "30");
    WL::wlUserData player;
    LifeSystem& lives = *LifeSystem::getInstance();
    lives.initWith(&player);
    lives.addLife(-1);
    EXPECT_EQ(lives.getCnt(), 4);
    EXPECT_EQ(lives.getCD4NextLife(), 1800);

    player.setLife(7);
    player.setLastLifeCD(1);
    lives.addLife(-1);
    EXPECT_EQ(lives.getCnt(), 5);
    EXPECT_EQ(player.getLastLifeCD(), 1);

    lives.addLife(-3);
    lives.addInfiniteTime(10);
    EXPECT_EQ(lives.getCnt(), 5);
    lives.addLife(-1);
    EXPECT_EQ(lives.getCnt(), 5);
    lives.addInfiniteTime(30);
    EXPECT_EQ(lives.getInfiniteTimeLeft(), 2400);

    const int now = int(base::clock::wallSeconds());
    lives.setLifePlus(8, 10, now + 3000);
    EXPECT_EQ(lives.getMaxCnt(), 8);
    player.setLastLifeCD(now - 1200);
    lives.checkLife();
    EXPECT_EQ(lives.getCnt(), 7);
    base::clock::advance(3001);
    lives.checkLife();
    EXPECT_EQ(lives.getMaxCnt(), 5);
    EXPECT_EQ(player.getMaxLifePlusEndTime(), 0);
    Scheduler::get().unscheduleAll(&lives);
}

TEST_F(PlayerTest, TheRecordTellsWhatWasDoneWhen) {
    WL::UserBehavRec record;
    EXPECT_EQ(record.serializeActions(), "v4:game,");
    record.recordAction(3, std::vector<int>{5, 7});
    base::clock::advance(12);
    record.recordAction(4, std::vector<int>{});
    EXPECT_EQ(record.serializeActions(), "v4:game,0:3:5|7,12:4:,");
    EXPECT_EQ(record.getDuration(), 12);
    record.clear();
    EXPECT_EQ(record.getDuration(), 0);
}

TEST_F(PlayerTest, TheRatingIsAskedForNowAndThen) {
    struct Row {
        int level, shownAt, stars;
        bool due;
    };
    WL::wlUserData player;
    for (const Row& row : {
             Row{14, 0, 0, false},
             Row{15, 0, 0, true},
             Row{15, 15, 0, false},
             Row{15, 0, 4, false},
             Row{25, 0, 0, false},
             Row{30, 15, 0, false},
             Row{31, 15, 0, true},
             Row{31, 15, 2, false},
         }) {
        player.setLevel(row.level);
        player.setRatedStarLevel(row.shownAt);
        player.setRatedStar(row.stars);
        EXPECT_EQ(WL::isRatingDue(player), row.due) << row.level << " " << row.shownAt << " " << row.stars;
    }
}

}  // namespace
