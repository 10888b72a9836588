/*
 * Asks the conditions of the event rules one by one, and in groups, whether they hold. `asVeteran`
 * plays three sessions with known levels, shows and minutes, and two tables compare each condition
 * with the figure that follows from them. `KeysTest` covers conditions that change something when
 * asked: they move worth from a backup key, or remember what was sent. There the order of the
 * calls is part of the test, since each one starts from what the last has left.
 */
#include "Libraries/hollix_sdk/ad_worth/Worth.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/Mistakes.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/statistics/HollixLevelStatistics.h"

namespace {

using enum ad::AdType;
using testing::HasSubstr;

struct ConditionsTest : Worth {
    static HollixLevelStatistics& levels() { return *HollixLevelStatistics::getInstance(); }

    // Frames of five seconds, so the number should be a multiple of 5; others are rounded up.
    static void play(int seconds) {
        for (int i = 0; i < seconds; i += 5) pass(5);
    }
    static void playLevel(int level, int seconds, bool isWon) {
        levels().levelStart_statistics(27, level);
        play(seconds);
        isWon ? levels().levelFinish_statistics(27, level, 0, 0, 0, 0, 0, "", {})
              : levels().levelFail_statistics(27, level, 0, 0, "", {});
    }

    void session(int day, const std::function<void()>& story) {
        launchAt(day * Day, [&] {
            // Installed two days before the first launch, so a day counted from the installation
            // is two more than one counted from the launch.
            answer("getInstallTime", [] { return double(Morning - 2 * Day); });
            HollixSdk::getInstance()->init(nullptr, 27, 5);
            for (int i = 0; i < 3; ++i) declare("inter " + std::to_string(i), AdType_Interstitial_Fyber, i);
            declare("video", AdType_Video_Fyber);
            declare("banner", AdType_Banner_Fyber);
            story();
            // Every session ends in the background, as it would on a phone, before the next one
            // starts.
            HollixSdk::getInstance()->applicationDidEnterBackground();
        });
    }

    /// Twenty minutes on the first day, ten on the next, and five on the fourth. The story comes after those.
    void asVeteran(const std::function<void()>& story) {
        // Event 1 has no conditions and is sent; event 2 has an empty "or", which never holds.
        // That makes one sent and one unsent event for the conditions that ask about others.
        rules(R"("1": {"conditions": {}, "sendPlatform": {}}, "2": {"conditions": {"or": {}}, "sendPlatform": {}})",
              R"("specificDayMinPlayMinutes": {"met": {"0": 20, "1": 10}, "missed": {"0": 20, "1": 11}},
                 "playTimeRatioOfDay1": {"met": {"2": 0.1, "3": 0.5}, "missed": {"2": 0.1, "3": 0.51}})");
        session(0, [] {
            // The levels take 100 + 50 + 50 = 200 seconds. With 995 more it is 1195, five short of
            // twenty minutes, which the check below relies on.
            playLevel(1, 100, true);
            playLevel(2, 50, false);
            playLevel(2, 50, true);
            show("inter 2", 2);
            // Ten interstitials today worth 2 + 9 * 6 = 56. With the ten at 4 tomorrow the twenty
            // average 96 / 20 = 4.8.
            show("inter 2", 6, 9);
            play(995);
            EXPECT_FALSE(holds(R"("firstDayPlayTimeOver20": {})"));
            play(5);
        });
        session(1, [this] {
            playLevel(3, 600, false);
            show("inter 0", 4, 10);
            // The first of the four chances is offline, so the connection rate is 3 / 4. One show
            // follows, which makes the show rate 1 / 4.
            for (int i = 0; i < 4; ++i) {
                isOnline = i > 0;
                data().interShouldShow();
            }
            data().interShow();
        });
        session(3, [&] {
            show("video", 20, 2);
            show("banner", 1, 3);
            data().setMaxAdRequestEcpm(1, 7);
            // The lower figure comes second and must not replace the 7.
            data().setMaxAdRequestEcpm(1, 6);
            user().setCustomInt(7, 11);
            // In seconds of play: at the story 2100 have been played, 600 past this mark, hence
            // the 10 minutes of "timeInterval".
            data().updateTimeStampSec(4, 1500);
            comeFrom("googleadwords", "summer RIG", "TN");
            play(300);
            story();
        });
    }
};

TEST_F(ConditionsTest, EachComparisonHasItsFigure) {
    // Each row names a condition, its figure after `asVeteran` and the step to a neighbouring
    // value. Shows are 20 interstitials, 2 videos and 3 banners; "adShowNum" counts the
    // interstitials twice because its list does, 20 + 3 + 20 = 43. Play is 20 + 10 + 5 = 35
    // minutes, which a coefficient of 0.5 turns into 70. Logins fell on three of four days, so the
    // rate is 0.75. Levels 2 and 3 took 50 + 50 + 600 = 700 seconds.
    const struct {
        const char* type;
        double figure;
        const char* more = "";
        double step = 1;
        const char* key = "value";
    } rows[] = {
        {"showInterstitialAd", 20},
        {"showVideoAd", 2},
        {"showAdInMins", 25},
        {"adShowNum", 43, R"("adTypes": ["interstitial", "banner", "interstitial", "native"],)"},
        {"userLevel", 3},
        {"connectionRate", 0.75, "", 0.01},
        {"interShowRate", 0.25, "", 0.01},
        {"interPre20AvgEcpm", 4.8, "", 0.01},
        {"maxAdRequestEcpm", 7, "", 0.01},
        {"avgInterEcpm", 4, R"("count": 2,)", 0.01},
        {"avgDailyFirstInterEcpm", 3, R"("day": 2,)", 0.01},
        {"playTimeMins", 35},
        {"playTimeMins", 70, R"("coef": 0.5,)", 2},
        {"firstDayPlayTime", 20},
        {"todayPlayTime", 5},
        {"timeLimit", 3 * 1440 + 5},
        {"timeLimit", 5 * 1440 + 5, R"("timeType": "UTC_INSTALL",)"},
        {"timeInterval", 10, R"("key": 4,)"},
        {"totalLoginDay", 3},
        {"loginDayRate", 0.75, "", 0.01},
        {"loginInRange", 2, R"("start": 1, "end": 2147483647,)", 1, "count"},
        {"gtLoginCount", 2, R"("hour": 25,)"},
        {"maxLevel", 2},
        {"totalOpenLevelNum", 4},
        {"totalFinishDistinctNum", 2},
        {"totalLevelPlayTime", 700, R"("startLevel": 2, "endLevel": 3,)"},
        {"customInt", 11, R"("pos": 7,)"},
        {"anyDayPlayTime", 10, R"("start": 1, "end": 1,)"},
        {"anyDayPlayTime", 10, R"("start": 1, "end": 1, "isUTC": false,)"},
        {"anyDayGTUseCount", 1, R"("start": 1, "end": 1, "day_count": 1,)"},
        {"worthInterval", 0.05, R"("key": 8,)", 0.001},
        {"weightWorth", 0.05, R"("key": 8, "type": {},)", 0.001},
        {"special0", 0.05, R"("key": 8, "c1": {}, "c2": {},)", 0.001},
    };
    asVeteran([&] {
        // The key must exist before worth is earned for it. The 50 make 0.05 dollars, the figure
        // of the last three rows.
        data().initAllWorthKey({8});
        earn(50);
        for (const auto& [type, figure, more, step, key] : rows) {
            std::string answers;
            // Each relation gets the value below the figure, the figure and the value above. GT
            // gives "100", for instance, because the figure is greater only than the lower value.
            for (const char* relation : {"EQ", "NE", "GT", "GE", "LT", "LE"}) {
                for (const double value : {figure - step, figure, figure + step})
                    answers += "01"[holds(
                        base::format(R"("%s": {%s "relp": "%s", "%s": %g})", type, more, relation, key, value))];
                answers += ' ';
            }
            EXPECT_EQ(answers, "010 101 100 110 001 011 ") << type << more;
            mistakes();
            // A mistake already reported would not be reported again, so the memory of them is
            // emptied before the check for missing fields.
            ad::event::forgetReports();
            // A condition without its fields must not hold, whatever the figure is.
            EXPECT_FALSE(holds(base::format(R"("%s": {})", type))) << type;
            EXPECT_THAT(mistakes(), HasSubstr("【AWE】 配置文件缺少字段")) << type;
        }
    });
}

TEST_F(ConditionsTest, AllOthersHaveTwoSides) {
    // Each row has fields that hold and fields that do not. The average day is 35 / 3, between 11
    // and 12 minutes. The range from 0 to 2147483647 has 2147483648 days, three of them played, so
    // 2147483645 have no play and one more is too many. A range that ends before it starts never
    // holds. Patterns must match the whole name, so "google" does not fit the channel.
    const struct {
        const char *type, *met, *missed;
    } rows[] = {
        {"averageDailyTime", R"("relp": "GE", "value": 11)", R"("relp": "GE", "value": 12)"},
        {"averageDailyTime", R"("relp": "GE", "value": 0)", R"("relp": "GE", "value": -1)"},
        {"timeLimit", R"("relp": "GE", "value": 72, "unit": "hour")", R"("relp": "GE", "value": 73, "unit": "hour")"},
        {"loginAndPlayOnce", R"("start": 0, "end": 1)", R"("start": 0, "end": 2147483647)"},
        {"loginAndPlayOnce", R"("start": 1, "end": 1)", R"("start": 1, "end": 0)"},
        {"todayInRange", R"("start": 3, "end": 3)", R"("start": 0, "end": 2)"},
        {"todayInRange", R"("start": 4, "end": 4, "isUTC": false)", R"("start": 4, "end": 4)"},
        {"todayInRange", R"("start": 5, "end": 5, "timeType": "UTC_INSTALL")", R"("start": -1, "end": 5)"},
        {"anyDayPlayTime", R"("start": 0, "end": 2147483647, "relp": "EQ", "value": 0, "count": 2147483645)",
         R"("start": 0, "end": 2147483647, "relp": "EQ", "value": 0, "count": 2147483646)"},
        {"anyDayPlayTime", R"("start": -2147483648, "end": 9, "relp": "GE", "value": 5, "count": 3)",
         R"("start": 9, "end": 0, "relp": "GE", "value": 0)"},
        {"specificDayMinPlayMinutes", R"("usedConfig": "met")", R"("usedConfig": "missed")"},
        {"specificDayMinPlayMinutes", R"("usedConfig": "unknown")", ""},
        {"playTimeRatioOfDay1", R"("usedConfig": "met")", R"("usedConfig": "missed")"},
        {"userGroup", R"("value": 5)", R"("value": 27)"},
        {"custom", R"("key": "is on")", R"("key": "is off")"},
        {"countrys", R"("include": ["US", "TN"])", R"("include": ["tn"])"},
        {"appType", R"("types": ["iaa"])", R"("types": ["iap"])"},
        {"channelName", R"("regex": "google.*")", R"("regex": "google")"},
        {"subChannelName", R"("regex": ".*RIG")", R"("regex": "")"},
        {"otherEvent", R"("value": [9, 2, 1])", R"("value": [9, 2])"},
        {"hasBeenSent", R"("idx": 1, "name": "2", "value": true)", R"("idx": 2, "name": "1", "value": true)"},
        {"hasBeenSent", R"("name": "2", "value": false)", R"("name": "1", "value": false)"},
    };
    asVeteran([&] {
        settings().set("is on", true);
        for (const auto& [type, met, missed] : rows) {
            EXPECT_TRUE(holds(base::format(R"("%s": {%s})", type, met))) << type << met;
            EXPECT_FALSE(holds(base::format(R"("%s": {%s})", type, missed))) << type << missed;
        }
        EXPECT_TRUE(holds(R"("firstDayPlayTimeOver20": {}, "eventTotalWorthRange": {})"));

        // All shows so far are worth 139.
        for (const auto& [country, isRecovered] : {std::pair("BR", true), {"CR", false}, {"XX", false}}) {
            comeFrom("channel", "", country);
            // Setting the source alone is not enough; the country in use has to be refreshed too.
            prices().refreshOnCountryChanged(country);
            EXPECT_EQ(holds(R"("costRecovery": {})"), isRecovered) << country;
        }
    });
}

TEST_F(ConditionsTest, GroupsAreAskedInOrderUntilOneDecides) {
    run([this] {
        // An empty "and" holds and an empty "or" does not. "default" never holds, nor does "or1",
        // which is not taken for an "or" despite its content.
        const std::map<std::string, bool> rows = {
            {"", true},
            {R"("or": {})", false},
            {R"("android": {})", true},
            {R"("or1": {"and": {}})", false},
            {R"("or": {"and": {}, "default": {}})", true},
            {R"("and": {}, "default": {})", false},
        };
        for (const auto& [members, expected] : rows) EXPECT_EQ(holds(members), expected) << members;

        // This leaf takes a cent from the backup whenever it is asked.
        const std::string leaf = R"("replenishWorth": {"key": 1, "condition": {}, "active": {"or": {}}})";
        data().initAllWorthKey({1, 1000});
        data().updataUnsendWorthUSD(1, 0.01f);
        // Members are asked in the order of their names, not as written. "default" comes before
        // "replenishWorth" and decides, so the leaf is not asked; in the next line "and" decides
        // the "or" in the same way.
        holds(leaf + R"(, "default": {})");
        holds(R"("or": {)" + leaf + R"(, "and": {}})");
        EXPECT_EQ(data().getUnsendWorthUSD(1000), 0);
        // "userGroup" comes after the leaf, so this time the leaf is asked and takes its cent,
        // although the whole does not hold.
        holds(leaf + R"(, "userGroup": {"value": 99})");
        EXPECT_FLOAT_EQ(data().getUnsendWorthUSD(1000), -0.01f);
    });
}

// ---- Leaves that keep or move something

struct KeysTest : Worth {
    static std::string special(int key, int leastShows = 2, float leastShare = 2) {
        // "c2" stands before "c1" in the text, so the share is passed before the shows. The
        // arguments must keep that order.
        return base::format(R"("special0": {"key": %d, "relp": "GE", "value": 0.1, "c2": {"s": 1, "e": 1, "v": %g},
                                            "c1": {"s": 0, "e": 0, "relp": "GE", "v": %d}})",
                            key, leastShare, leastShows);
    }
    // The groups serve as constants: "and" with nothing in it is true, "or" with nothing in it is
    // false.
    static std::string replenish(int key, const char* condition, const char* active) {
        return base::format(R"("replenishWorth": {"key": %d, "condition": {"%s": {}}, "active": {"%s": {}}})", key,
                            condition, active);
    }
    static void fill(int key, float dollars) { data().updataUnsendWorthUSD(key, dollars); }
    // Rounded to whole cents, so that the errors of float sums do not matter.
    static int cents(int key) { return int(std::lround(data().getUnsendWorthUSD(key) * 100)); }
};

TEST_F(KeysTest, AKeyTakesItsBackupWhenTheShowsAllowIt) {
    // The rule makes key 2 known, so that earned worth is booked to it and to its backup, whose
    // number is the key times 1000.
    rules(R"("1": {"sendingTime": [], "sendPlatform": {}, "conditions": {)" + special(2) + "}}");
    run([] {
        declare("video", AdType_Video_Fyber);
        show("video", 100, 2);
        // It holds on day 0 but moves nothing yet: both keys keep the 2 * 100 thousandths, or 20
        // cents.
        EXPECT_TRUE(holds(special(2)));
        EXPECT_EQ(std::pair(cents(2), cents(2000)), std::pair(20, 20));
    });
    run(Day, [this] {
        // The backup of the day before is gone and was not added to the key, which would otherwise
        // have more than 30 cents after today's 10.
        EXPECT_EQ(cents(2000), 0);
        declare("video", AdType_Video_Fyber);
        show("video", 100);
        reload();
        // Both hold, but three shows and a share of 2.1 are each just too much to ask, so the
        // backup stays where it is.
        EXPECT_TRUE(holds(special(2, 3)) && holds(special(2, 2, 2.1f)));
        EXPECT_EQ(std::pair(cents(2), cents(2000)), std::pair(30, 10));
        // With the limits exactly met the 10 cents move: 30 + 10 = 40.
        EXPECT_TRUE(holds(special(2)));
        EXPECT_EQ(std::pair(cents(2), cents(2000)), std::pair(40, 0));

        // Neither key can have a backup of its own: 0 * 1000 is the key itself, and 3000000 * 1000
        // does not fit into an int. The conditions still hold and the 30 cents stay.
        for (const int key : {0, 3'000'000}) {
            fill(key, 0.3f);
            EXPECT_TRUE(holds(special(key)) && holds(replenish(key, "and", "and")) &&
                        holds(replenish(key, "and", "or")));
            EXPECT_EQ(cents(key), 30);
        }
    });
}

TEST_F(KeysTest, AKeyIsReplenishedFromItsBackup) {
    run([] {
        fill(2, 0.1f);
        // The backup is empty, so there is nothing to replenish from.
        EXPECT_FALSE(holds(replenish(2, "and", "and")));
        fill(2000, 0.3f);
        // With enough in the backup it is now the condition that fails, and neither key changes.
        EXPECT_FALSE(holds(replenish(2, "or", "and")));
        EXPECT_EQ(std::pair(cents(2), cents(2000)), std::pair(10, 30));
        // Holds, but "active" does not, so the backup pays 10 cents while the key gets nothing.
        EXPECT_TRUE(holds(replenish(2, "and", "or")));
        EXPECT_EQ(std::pair(cents(2), cents(2000)), std::pair(10, 20));
        // Now the key goes from 10 to 20 cents and the backup from 20 to 0.
        EXPECT_TRUE(holds(replenish(2, "and", "and")));
        EXPECT_EQ(std::pair(cents(2), cents(2000)), std::pair(20, 0));
    });
}

TEST_F(KeysTest, EachWorthLevelIsReportedOnce) {
    // The base depends on the country, and the update "none" leaves the worth in the key after a
    // report.
    const std::string rule = R"("1": {"conditions": {"worthLevel": {"key": 1, "base": {"US": 80, "DE": 250}}},
        "sendPlatform": {"tiktok": {"name": "${day2WorthLevel}"}, "worthUpdate": {"key": 1, "update": "none"}}})";
    rules(rule, R"("worthLevels": [50, 100, 200])");
    run([&] {
        fill(1, 3);
        // No country is known yet, so there is no base to measure against.
        EXPECT_EQ(ticks(), "");
        comeFrom("channel", "", "DE");
        EXPECT_EQ(ticks(2), "");
        comeFrom("channel", "", "US");
        prices().refreshOnCountryChanged("US");
        // One cent short of the base of 80 for the US; 0.8 just below is enough for the level 100.
        fill(1, 0.79f);
        EXPECT_EQ(ticks(), "");
        fill(1, 0.8f);
        // Two ticks, but one report: a level is remembered once it was sent.
        EXPECT_EQ(ticks(2), "sendTiktokEvent(Day2_Value100, 0)");
        // The point in 150.5 becomes an underscore in the name of the event.
        rules(rule, R"("worthLevels": [150.5])");
        reload();
        fill(1, 3);
        EXPECT_EQ(ticks(3), "sendTiktokEvent(Day2_Value150_5, 0)");
    });
    // The memory of sent levels outlasts the restart.
    run([this] { EXPECT_EQ(ticks(), ""); });
}

TEST_F(KeysTest, ADayHasItsLimit) {
    // Both events are due at every tick, so only their limits hold them back. "01" and "1" mean
    // the same day.
    rules(R"("1": {"sendPlatform": {}, "conditions": {"onlyOnceADay": {}}},
             "2": {"sendPlatform": {}, "conditions": {
                "daySendLimit": {"timeType": "UTC", "daySendTimesLimit": {"0": 2, "01": 9, "1": 1}}}})");
    // Day, then the times event 1 and event 2 were sent in total. Day 0 allows event 2 twice, also
    // across a restart. Day 1 adds one, so the 9 under "01" is not used. Day 2 has no limit and
    // adds one for each of the four ticks: 3 + 4 = 7.
    const int expected[][3] = {{0, 1, 2}, {0, 1, 2}, {1, 2, 3}, {2, 3, 7}};
    for (const auto& row : expected) {
        // The index of the row is added as hours, so the second launch on day 0 comes later than
        // the first.
        run(row[0] * Day + 3600 * int(&row - expected), [&] {
            EXPECT_EQ(mistakes(), "event 2: 1: 【AWE】重复的日期");
            ticks(4);
            // The number of times an event was sent is stored under its name.
            EXPECT_EQ(std::pair(settings().getInt("1"), settings().getInt("2")), std::pair(row[1], row[2]));
        });
    }
}

}  // namespace
