/*
 * Checks the coefficients by which earned worth is multiplied before it is credited to a key.
 * `weight` writes a rule with one mode and one table, reloads it and earns 1, so the credited
 * figure is the coefficient itself. `after` prepares a history of days with their seconds of play,
 * which many of the modes look at. The last test puts two weights and a range together and follows
 * the running totals.
 */
#include "Libraries/hollix_sdk/ad_worth/Worth.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"

namespace {

struct WeightsTest : Worth {
    WeightsTest() { rules(""); }

    /// A launch on the last of these days, each with so many seconds of play.
    void after(const std::vector<int>& days, const std::function<void()>& story) {
        // The history is written before `events()` creates the rules, and the clock moves in
        // between, so that they start on the last day with the past in place.
        launchAt(0, [&] {
            HollixFile::getInstance()->setFirstLaunchSec(Morning);
            HollixFile::getInstance()->setFirstLaunchMin(Morning / 60);
            for (const char* key : {"GameLoginAndPlayTimeVector", "GameLoginAndPlayTimeVector_UTC"})
                settings().set(key, json::Value(days).toText());
            base::clock::jump(double(days.size() - 1) * Day);
            events();
            story();
        });
    }

    /// What a key earns of 1 by this mode and table.
    float weight(const std::string& mode, const std::string& table, const std::string& more = "") {
        // Worth below 0 does not occur here, so the event is never due and nothing is sent or
        // taken away. The rule only weighs.
        rules(R"("1": {"sendPlatform": {}, "conditions": {"weightWorth": {"key": 5, "relp": "LT", "value": 0, )" +
                  more + R"("type": {"w": ")" + mode + R"("}}}})",
              R"("weightWorth": {"w": )" + table + "}");
        reload();
        return credit(1);
    }
    static float credit(float worth) {
        // Clearing first leaves just this one earning in the setting. Its name ends in the key
        // plus one, hence 6 for key 5.
        data().updataWorthClear(5);
        earn(worth);
        return settings().getFloat("adwdu_213_oldTotal6");
    }

    /// A table in which only the step at `figure` has the coefficient 2.
    static std::string around(int figure) {
        // For a figure of 8 this is 7: 0.5, 8: 2, 9: 3, so being off by one in either direction
        // gives another coefficient.
        return base::format(R"({"%d": 0.5, "%d": 2, "%d": 3})", figure - 1, figure, figure + 1);
    }
};

TEST_F(WeightsTest, EachTableIsLookedUpAtItsFigure) {
    // Yesterday was the second longest of five active days, which is the rank 25.
    after({1801, 0, 2401, 3601, 0, 1800, 0, 3001, 120}, [this] {
        // Adds the second login of today without adding play, as the time away does not count.
        data().onPause();
        base::clock::jump(1200);
        data().onResume();
        // Today is day 8 with 120 seconds, or 2 minutes. More than 30 minutes were played on four
        // days, as exactly 1800 seconds are not enough, and more than 40 on three. Among the five
        // days before, one was longer than yesterday: 1 / 4 gives the rank 25.
        const std::map<std::string, int> figures = {
            {"loginDay", 8},       {"loginDayMax", 8},      {"dayTime", 2},          {"dayTimeMax", 2},
            {"dayTimeExcDay0", 2}, {"dayTimeRank8_14", 25}, {"dayTimeRank8_30", 25}, {"dayTimeRank1_60", 25},
            {"totalLoginDay", 6},  {"todayLoginCount", 2},  {"days50Min", 1},        {"days50Min_right50", 2},
            {"days40Min", 3},      {"days30Min", 4},
        };
        for (const auto& [mode, figure] : figures) {
            SCOPED_TRACE(mode);
            EXPECT_EQ(weight(mode, around(figure)), 2);
            // With all steps above the figure none applies, and the coefficient is 1.
            EXPECT_EQ(weight(mode, around(figure + 2)), 1);
            // With all steps below, the highest one applies. The two modes named here need an
            // exact match instead and fall back to 1.
            EXPECT_EQ(weight(mode, around(figure - 2)), mode == "loginDay" || mode == "totalLoginDay" ? 1 : 3);
            EXPECT_EQ(weight(mode, "{}"), 1);
        }
        // By local days the same moment is already day 9.
        EXPECT_EQ(weight("loginDay", around(9), R"("isUTC": false, )"), 2);
        EXPECT_EQ(mistakes(), "");
    });
}

TEST_F(WeightsTest, RanksCountFromTheEighthDayAndFourActiveOnes) {
    // Days count from 0, so the eighth is 7. The rank to 14 covers days 7 to 13 and the one to 30
    // days 7 to 29; outside them, or with fewer than four active days, both give 1. The rank to 60
    // gives 0.2 in the early cases.
    const struct {
        int day, activeDays;
        float to14, to30, to60;
    } rows[] = {{6, 6, 1, 1, 0.2f}, {7, 3, 1, 1, 0.2f}, {7, 4, 2, 2, 2}, {13, 4, 2, 2, 2},
                {14, 4, 1, 2, 3},   {29, 4, 1, 2, 3},   {30, 4, 1, 1, 3}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.day);
        std::vector<int> days(row.day + 1);
        // Fills backwards from yesterday and leaves today at 0. `activeDays` must not exceed
        // `day`, or this would write past the vector.
        std::fill_n(days.rbegin() + 1, row.activeDays, 600);
        after(days, [&] {
            // All active days are equally long, so a valid rank is 0 and gives 2. The step at 101
            // lies above any rank in percent and shows when a mode uses a figure outside that
            // scale.
            const std::string table = R"({"0": 2, "101": 3})";
            EXPECT_EQ(weight("dayTimeRank8_14", table), row.to14);
            EXPECT_EQ(weight("dayTimeRank8_30", table), row.to30);
            EXPECT_EQ(weight("dayTimeRank1_60", table), row.to60);
        });
    }
}

TEST_F(WeightsTest, TheFirstDayIsApart) {
    for (const int seconds : {1799, 1800}) {
        after({seconds}, [&] {
            // On day 0 the table is used only from half an hour on; below that the coefficient is
            // a fixed 0.5.
            EXPECT_EQ(weight("dayTimeExcDay0", R"({"0": 2})"), seconds < 1800 ? 0.5f : 2);
            EXPECT_EQ(weight("playTimeRatioOfDay1", R"({"2": 1.5})"), 0);
            rules("", R"("playTimeRatioOfDay1": {"t": {"2": 1.5}})");
            reload();
            EXPECT_FALSE(holds(R"("playTimeRatioOfDay1": {"usedConfig": "t"})"));
        });
    }
    // Day 2 has 50 seconds against the 100 of day 1, a ratio of exactly 0.5, which is enough for
    // 0.5 but not for 0.51.
    after({0, 100, 50}, [&] {
        EXPECT_EQ(weight("playTimeRatioOfDay1", R"({"0": 1, "2": 0.5})"), 1);
        EXPECT_EQ(weight("playTimeRatioOfDay1", R"({"0": 1, "2": 0.51})"), 0);
    });
}

TEST_F(WeightsTest, ByTheShareOfInterstitialsThatShowed) {
    run([this] {
        const std::string table = R"({"50": 0.8, "74": 1.2})";
        // Without any chance to show there is no rate to look up, and the table counts for
        // nothing.
        EXPECT_EQ(weight("interShowRate", table), 1);
        EXPECT_FLOAT_EQ(weight("interShowRateSquare", "{}"), 0.01f);
        for (int i = 0; i < 4; ++i) data().interShouldShow();
        // The shares are 0, 25, 50, 75 and 100 percent. Exactly 50 does not yet take the step at
        // 50, and 75 takes the one at 74. The square is of the share plus 0.1, at most 1: 0.35 *
        // 0.35 = 0.1225.
        for (const auto& [stepped, squared] :
             {std::pair(0.f, 0.01f), {1, 0.1225f}, {1, 0.36f}, {1.2f, 0.7225f}, {1.2f, 1}}) {
            EXPECT_EQ(weight("interShowRate", table), stepped);
            EXPECT_FLOAT_EQ(weight("interShowRateSquare", "{}"), squared);
            // Comes last, so that the first row is measured with nothing shown.
            data().interShow();
        }
    });
}

TEST_F(WeightsTest, ByTheSubChannel) {
    run([this] {
        // The first pattern is no valid regular expression and must not keep the others from being
        // tried. A pattern has to match the whole name, so "MIG 2" gets 1. Names of 512 characters
        // are matched, longer ones are not.
        const std::string table = R"({"(": 9, ".*RIG.*": 2, "MIG": 3})";
        const std::pair<std::string, float> rows[] = {
            {"a RIG b", 2},
            {"MIG", 3},
            {"MIG 2", 1},
            {"RIG" + std::string(509, 'x'), 2},
            {"RIG" + std::string(510, 'x'), 1},
            {std::string("RIG").append(1 << 20, 'x'), 1},
        };
        for (const auto& [subChannel, coefficient] : rows) {
            comeFrom("channel", subChannel);
            // Prints the length, since the longest name has a million characters.
            EXPECT_EQ(weight("subChannelWeight", table), coefficient) << subChannel.size();
            EXPECT_EQ(holds(R"("subChannelName": {"regex": ".*RIG.*"})"), coefficient == 2);
        }
    });
}

TEST_F(WeightsTest, TwoWeightsMultiplyAndARangeCutsWhatIsEarned) {
    // The two weights give 4 * 0.5 = 2. The range of 1 to 2 dollars applies to the weighted total,
    // that is 1000 to 2000.
    rules(R"("1": {"sendPlatform": {}, "conditions": {
        "eventTotalWorthRange": {"key": 5, "lower": 1, "upper": 2},
        "weightWorth": {"key": 5, "relp": "LT", "value": 0, "type": {"a": "dayTime", "b": "loginDayMax"}}}},
        "2": {"sendPlatform": {}, "conditions": {"worthInterval": {"key": 393, "relp": "LT", "value": 0}}})",
          R"("weightWorth": {"a": {"0": 4}, "b": {"0": 0.5}})");
    run([] {
        // The total runs 900, 1100, 1500, 2300, 2400. Below 1000 nothing is credited; at 1100 all
        // of it is, then 400, then 500 up to the limit of 2000, then nothing. `credit` clears the
        // key but not this total.
        for (const auto& [worth, credited] : {std::pair(450, 0), {100, 1100}, {200, 400}, {400, 500}, {50, 0}})
            EXPECT_EQ(credit(float(worth)), credited);
        EXPECT_EQ(data().getTotalWorth(5), 2400);
        // Counts what was earned before weighting: 450 + 100 + 200 + 400 + 50.
        EXPECT_EQ(user().getCustomInt(24), 1200);
        earn(1e30f);
        // The sum is far beyond an int and has to stop at its largest value.
        EXPECT_EQ(user().getCustomInt(24), INT32_MAX);
    });
}

}  // namespace
