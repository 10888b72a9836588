#include "Support/Sdk/AdRules.h"
#include "base/Texts.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdGlobalData.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/conditions/ConditionParser.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/conditions/Leaves.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/tables/GameTimeDataMonitor.h"
#include "hollix_sdk/HolliXClass/statistics/tables/LevelActionStatistics.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace {

using base::clock::jump;

struct ConditionsTest : AdRules {
    std::set<std::string> measured;

    static bool holds(const std::string& condition) { return ad::parseConfig(parsed(condition))->evaluate(); }

    /// The leaf holds at its value, and not when the player is just below that.
    void expectAt(const char* type, double value, const char* further = "") {
        const auto reaches = [&](double least) {
            return holds(base::format(R"({"type": "%s", "operator": "GE", "value": %g %s})", type, least, further));
        };
        EXPECT_TRUE(reaches(value)) << type << further << " is below " << value;
        EXPECT_FALSE(reaches(value + (value == int(value) ? 1 : 0.01))) << type << further << " is above " << value;
        measured.insert(type);
    }

    static void winLevels(int count) {
        for (int level = 1; level <= count; ++level) {
            for (const int state : {LEVEL_START, LEVEL_FINISH}) {
                LevelActionStatistics::getInstance()->levelActionHandle(1, level, state);
                jump(1);
            }
        }
    }

    void stayAway(int time) {
        GameTimeDataMonitor::getInstance()->onApplicationPause();
        ad::event::AdWorthEventDataUtils::getInstance()->onPause();
        jump(time);
        GameTimeDataMonitor::getInstance()->onApplicationResume();
        ad::event::AdWorthEventDataUtils::getInstance()->onResume();
    }

    void measureCounters() {
        HollixFile& file = *HollixFile::getInstance();
        HollixUserData& user = *HollixUserData::getInstance();
        for (int i = 0; i < 4; ++i) file.addLoginGameNum();
        file.setMaxLevel(17);
        expectAt("total_login_count", 4);
        expectAt("launch_count", 4);
        expectAt("max_level_id", 17);

        file.addGameTotalTimeSec(500);
        HollixTool::getInstance()->setStartTime("LaunchTime");
        jump(30);
        HollixTool::getInstance()->setStartTime("GameTotalTime");
        jump(12);
        expectAt("launch_time_interval", 42);
        expectAt("play_time_sec", 512);
        expectAt("time_limit", 42);

        for (int i = 0; i < 3; ++i) user.incrementLaunchAdRequestCount(int(Video));
        for (int i = 0; i < 2; ++i) user.incrementLaunchAdShowCount(int(Banner));
        expectAt("launch_request_count", 3, R"(, "show_type": "VIDEO")");
        expectAt("launch_show_count", 2, R"(, "show_type": "BANNER")");
        expectAt("last_success", 0, R"(, "show_type": "VIDEO")");
        user.setLastAdRequestStatus(int(Video), true);
        expectAt("last_success", 1, R"(, "show_type": "VIDEO")");

        expectAt("is_developed_countries", 0);
        liveIn("DE");
        expectAt("is_developed_countries", 1);
    }

    void measureDays() {
        winLevels(1);
        show(Interstitial, {4.5, 2, 6.5});
        jump(3 * Day);
        seconds(6);
        stayAway(0);
        expectAt("login_day", 3);
        expectAt("last_session_day_interval", 3);
        winLevels(2);
        stayAway(4000);
        winLevels(5);
        expectAt("last_foreground_seconds", 4000);
        expectAt("session_count", 3);
        expectAt("today_session_count", 2);
        expectAt("active_day_count", 2);
        expectAt("today_level_complete_count", 7);
        expectAt("session_complete_level_count", 5);
        expectAt("session_level_complete_count", 5);
        stayAway(1200);
        expectAt("today_launch_count", 3);
    }

    void measureShows() {
        show(Interstitial, {20.5, 1});
        show(Video, {30});
        show(Banner, {1, 1, 1, 1});
        expectAt("inter_show_count", 5);
        expectAt("video_show_count", 1);
        expectAt("show_count", 4, R"(, "show_type": "BANNER")");
        expectAt("today_ad_show_count", 2, R"(, "adShowType": "INTERSTITIAL")");
        expectAt("inter_first_max", 4.5, R"(, "showCount": 2)");
        expectAt("ecpm", 6.5);
        expectAt("one_of_ecpm", 20.5);

        EXPECT_FALSE(holds(R"({"type": "inter_show_gap", "operator": "NE", "value": 5})"));
        ad::AdGlobalData::getInstance()->updateLastInstersitialAdShowTime();
        jump(20);
        ad::AdGlobalData::getInstance()->updateLastVideoAdShowTime();
        jump(8.75);
        expectAt("inter_show_gap", 28);
        expectAt("video_show_gap", 8);
    }
};

TEST_F(ConditionsTest, EachLeafMeasuresItsOwnThing) {
    asset("developed_countries.json", R"({"developed_countries": ["DE"]})");
    launch([this] {
        HollixFile::getInstance()->getFirstLaunchSec();
        GameTimeDataMonitor::getInstance();
        ad::event::AdWorthEventDataUtils::getInstance();
        measureCounters();
        measureDays();
        measureShows();

        measured.insert({"is_new_user", "ab_test_group"});
        EXPECT_TRUE(ad::ConditionIsNewUser(parsed(R"({"value": true})")).evaluate());
        answer("getAppVersion", [] { return 2; });
        EXPECT_TRUE(ad::ConditionIsNewUser(parsed(R"({"value": false})")).evaluate());
        const ad::ConditionABTestGroup groups(parsed(R"({"value": [1, "2", 3.5]})"));
        for (const int group : {1, 2, 3}) {
            HollixSdk::getInstance()->_adTestGroup = group;
            EXPECT_EQ(groups.evaluate(), group != 2);
        }
        for (const auto& [type, create] : ad::kConditionFactoryMap)
            EXPECT_TRUE(measured.contains(type)) << type << " has no row here.";
        EXPECT_EQ(takeMistakes(), "");
    });
}

TEST_F(ConditionsTest, TreesOperatorsAndMistakes) {
    launch([this] {
        show(Interstitial, {0.1f, 0.1f, 0.1f});
        const auto count = [](const char* rest) {
            return std::string(R"({"type": "inter_show_count", )") + rest + "}";
        };
        const std::string no = count(R"("operator": "GT", "value": 3)"), yes = count(R"("operator": "LE", "value": 3)");
        const std::tuple<std::string, bool, const char*> cases[] = {
            {"{}", true, ""},
            {"7", true, "AdRuleGroupCondition config error, not object"},
            {R"({"type": "or"})", true, ""},
            {R"({"type": "AND"})", false, "AdRuleGroupCondition config error, invalid type"},
            {R"({"value": 1})", false, "AdRuleGroupCondition config error, type is not string"},
            {R"({"type": "and", "conditions": [)" + yes + "," + no + "]}", false, ""},
            {R"({"type": "and", "conditions": [{"type": "or", "conditions": [)" + no + "," + yes + "]}]}", true, ""},
            {count(R"("operator": "LT", "value": 3)"), false, ""},
            {count(R"("operator": "NE", "value": 3.9)"), false, ""},
            {count(R"("operator": "IN", "value": 3)"), false, "Unsupported operation for type"},
            {count(R"("operator": "ge", "value": 3)"), true,
             "AdRuleConditionInterShowCount config error, invalid operator"},
            {count(R"("operator": "GT", "value": "9")"), true,
             "AdRuleConditionInterShowCount config error, value is not number"},
            {R"({"type": "one_of_ecpm", "operator": "EQ", "value": 0.1})", false, ""},
            // A bad operator leaves the format unread, but here a bad format the operator.
            {R"({"type": "today_ad_show_count", "operator": "?", "value": 3, "adShowType": "VIDEO"})", true,
             "ConditionTodayAdShowCount config error, invalid operator"},
            {R"({"type": "show_count", "operator": "NE", "value": 3, "show_type": "Unknown"})", true,
             "ConditionShowCount config error, invalid show_type"},
        };
        for (const auto& [condition, expected, mistake] : cases) {
            EXPECT_EQ(holds(condition), expected) << condition;
            EXPECT_EQ(takeMistakes(), mistake) << condition;
        }
    });
}

}  // namespace
