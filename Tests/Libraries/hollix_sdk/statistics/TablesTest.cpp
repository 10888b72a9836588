#include <gmock/gmock.h>

#include "Support/Sdk/Sdk.h"
#include "base/Clock.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthStatistic.h"
#include "hollix_sdk/HolliXClass/statistics/tables/GameTimeDataMonitor.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"
#include "hollix_sdk/HolliXClass/statistics/tables/LevelActionStatistics.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "local_storage/SQLiteManager.h"

namespace {

using base::clock::jump;

constexpr int Day = 86400;

struct TablesTest : Sdk {
    static SQLiteManager& database() { return *SQLiteManager::getInstance(); }
    static GameTimeDataMonitor& monitor() { return *GameTimeDataMonitor::getInstance(); }
    static LevelActionStatistics& levels() { return *LevelActionStatistics::getInstance(); }

    /// Type, level, state and seconds of each.
    static std::string attempts() {
        std::string text;
        for (const LevelAction& row : levels()._queryLevelAction(0, 99))
            text += GTFormat("%d_%d:%d:%d ", row.level_type, row.level_id, row.end_state, row.play_time);
        return text;
    }
};

TEST_F(TablesTest, WindowsOfAdShows) {
    launch([] {
        const auto video = ad::AdShowType::Video;
        ad::AdIdInfo unit{.showType = video, .platform = "o'brien", .priority = 1};
        ad::AdWorthStatistic::getInstance()->insertValueToMap("unit", unit);
        HollixAdStatistics& ads = *HollixAdStatistics::getInstance();
        const int midnight = Morning / Day * Day;
        for (const auto& [time, worth] : {std::pair(-5 * Day, 2.f),
                                          {-5 * Day, 4.f},
                                          {-Day, NAN},
                                          {-2, 6.f},
                                          {-1, 12.f},
                                          {0, 1.f},
                                          {1, 0.f},
                                          {2, 3.f},
                                          {3, 5.f}}) {
            base::clock::step(midnight + time);
            ads.recordAdShow("unit", false, worth);
        }
        ads.recordAdShow("unknown", false, 99);

        EXPECT_EQ(database().getDataCount("SELECT * FROM ad_show WHERE platform = 'o''brien'"), 9);
        EXPECT_EQ(ads.queryAdShowCount(video), 9);
        EXPECT_EQ(ads.queryAdShowCountInDay(video), 4);
        EXPECT_EQ(ads.queryInterVideoShowCount(midnight - 1, midnight + 1), 3);
        EXPECT_EQ(ads.getAvgPriceOfAdShow(video, 4), 2.25);
        EXPECT_EQ(ads.getMaxPriceOfAdShow(video, 4), 5);
        EXPECT_EQ(ads.getAvgPriceOfAdShowAfterRegister(video, 1), 2);
        EXPECT_EQ(ads.getMaxPriceOfBeginAdShow(video, 3), 4);
        EXPECT_EQ(ads.getHistoryMaxPriceOfAdShow(video), 12);
        EXPECT_EQ(ads.getAvgPriceOfTodayBeginAdSHow(video, 2), 2);
        EXPECT_EQ(ads.getMaxPriceOfTodayBeginAdShow(video, 2), 3);
        EXPECT_EQ(ads.getAvgPriceOfTodayRecentAdShow(video, 3), 3);
        EXPECT_EQ(ads.getMaxPriceOfTodayRecentAdShow(video, 3), 5);
        EXPECT_EQ(ads.getAvgPriceOfAdShowAfterRegisterInDays(video, 1, 2), 1);
        EXPECT_EQ(ads.getAvgInitialEcpmOfRecentDays(video, 2, 2), 7.5);
        EXPECT_EQ(ads.getAvgEcpmOfPreviousActiveDay(video, 2), 9);

        ads.recordAdShow("unit", false, 7);
        jump(-2 * Day);
        ads.recordAdShow("unit", false, 8);
        EXPECT_EQ(ads.getAvgPriceOfAdShow(video, 1), 8) << "The newest by its place, whatever the date.";

        database().deleteTable("DROP TABLE ad_show", "ad_show");
        EXPECT_EQ(ads.queryAdShowCount(video), -1);
        EXPECT_EQ(ads.getHistoryMaxPriceOfAdShow(video), 0);
    });
}

TEST_F(TablesTest, AKillLeavesPlayTimeWithItsOwnDay) {
    launch([this] {
        monitor();
        seconds(11);
        monitor().onApplicationPause();
    });
    launch([this] {
        jump(Day);
        monitor();
        seconds(21);
    });
    launch([] {
        jump(Day + 60);
        for (bool utc : {false, true}) {
            EXPECT_EQ(monitor().getPlayTimeInDaySec(0, utc), 10);
            EXPECT_EQ(monitor().getPlayTimeInDaySec(1, utc), 20);
        }
    });
}

TEST_F(TablesTest, EachDayGoesOnFromItsOwnTime) {
    launch([this] {
        monitor();
        seconds(6);
        for (int days : {2, -1, 1}) {
            jump(days * Day);
            seconds(10);
        }
        monitor().onApplicationPause();
        EXPECT_EQ(engine::Settings::get().getText("GameLoginAndPlayTimeVector"), "[10, 10, 15]");
        EXPECT_EQ(monitor().getTotalLoginDays(false), 3);
        EXPECT_EQ(monitor().continuousLoginDayBetween(0, 2), 3);
        EXPECT_EQ(monitor().continuousLoginDayBetween(0, 99), -1);
    });
}

TEST_F(TablesTest, ASessionEndsAfterMoreThanAnHourAway) {
    launch([] {
        for (const auto& [away, sessions] : {std::pair(3600, 1), {3601, 2}}) {
            monitor().onApplicationPause();
            jump(away);
            monitor().onApplicationResume();
            EXPECT_EQ(monitor().getTotalSessionCount(), sessions);
            EXPECT_EQ(monitor().getLastForegroundSeconds(), away);
        }
    });
}

TEST_F(TablesTest, TheNextLaunchWritesWhatWasLeftOver) {
    launch([] {
        const auto after = [](int seconds, int level, LEVEL_STATE state) {
            jump(seconds);
            levels().levelActionHandle(27, level, state);
        };
        after(0, 1, LEVEL_START);
        levels().onPause();
        after(20, 1, LEVEL_FINISH);
        after(5, 1, LEVEL_QUIT);

        after(1, 2, LEVEL_START);
        database().updateData("PRAGMA query_only = 1");
        after(7, 2, LEVEL_FAIL);
        database().updateData("PRAGMA query_only = 0");

        after(1, 3, LEVEL_START);
        jump(-3600);
        for (int pause = 0; pause < 2; ++pause) {
            jump(15);
            levels().onPause();
        }
        EXPECT_EQ(attempts(), "27_1:2:20 27_2:1:0 27_3:1:0 ");
    });
    launch([] {
        EXPECT_EQ(attempts(), "27_1:2:20 27_2:3:7 27_3:0:30 ");
        EXPECT_EQ(levels().getLevelCountInDayUTC(), 2);
        EXPECT_EQ(engine::Settings::get().getText("LevelActionStatistics_Temp_LevelAction_Data"), "[]");
    });
}

TEST_F(TablesTest, TheLastHourOfADayOf25HoursIsToday) {
    launch([] {
        setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
        tzset();
        std::tm late{.tm_min = 10, .tm_hour = 23, .tm_mday = 31, .tm_mon = 9, .tm_year = 127};
        base::clock::step(base::clock::fromLocal(late));
        levels().levelActionHandle(27, 1, LEVEL_START);
        levels().levelActionHandle(27, 1, LEVEL_FINISH);
        EXPECT_EQ(levels().getLevelCountInDay(), 1);
        jump(3600);
        EXPECT_EQ(levels().getLevelCountInDay(), 0);
    });
}

TEST_F(TablesTest, AnOldTableStaysUntilItIsMovedWhole) {
    launch([] {
        database().updateData(
            "CREATE TABLE level_action (id, start_time, end_time, level_id, end_state, play_time);"
            "INSERT INTO level_action VALUES (1, 10, 15, '3_57', 2, 5), (2, 20, 26, '58', 3, 6),"
            "(3, 30, 37, '3_59', 0, 7); CREATE TABLE level_actionNew (in_the_way);");
        levels().levelActionHandle(3, 60, LEVEL_START);
        EXPECT_EQ(database().getDataCount("SELECT id FROM level_action"), 3);
        database().updateData("DROP TABLE level_actionNew");
    });
    launch([] { EXPECT_EQ(attempts(), "3_57:2:5 0_58:3:6 3_60:1:0 "); });
}

TEST(GTTools, TextsAndDates) {
    EXPECT_THAT(split1("a,,b;", ",;"), testing::ElementsAre("a", "", "b", ""));
    EXPECT_EQ(GTReplace("aXYb", "XY", "-"), "a-Yb");
    EXPECT_EQ(replaceString("aXYb", "XY", "-"), "a-b");
    EXPECT_EQ(deleteSubString("aabb", "ab"), "");
    EXPECT_EQ(deleteSubString("ab", ""), "ab");
    EXPECT_EQ(GTFormat("%200000d", 1).size(), 102'399u);
    EXPECT_EQ(daysTo19000101(1900, 3), 59);
    EXPECT_EQ(daysTo19000101(1970, 1), 25'567);
}

}  // namespace
