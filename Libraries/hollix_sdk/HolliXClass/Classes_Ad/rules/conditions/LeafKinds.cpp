/*
 * Lists the leaf conditions that compare one measured fact about the player or the app with the
 * config. Each row of Kinds joins a config type with a name, a measuring function and, where
 * needed, a further key and an operand kind. The factory map makes a LeafCondition from a row, and
 * getLeafKind gives the row itself. The measuring functions read the shared statistics when
 * called, so the table holds no values of the player. A new condition needs only a new row, as the
 * map is filled from the table.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/conditions/LeafKinds.h"

#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Player.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/conditions/Leaves.h"
#include "hollix_sdk/HolliXClass/config/CountryUtils.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/tables/GameTimeDataMonitor.h"
#include "hollix_sdk/HolliXClass/statistics/tables/LevelActionStatistics.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad {
namespace {

using enum AdShowType;
using enum LeafKind::FurtherKey;
using enum LeafKind::Operand;
using player::shows;
using User = HollixUserData;

GameTimeDataMonitor& times() {
    return *GameTimeDataMonitor::getInstance();
}

LevelActionStatistics& levels() {
    return *LevelActionStatistics::getInstance();
}

// Gives play_time_sec its running part: with 3600 s stored and 45 s since the interval's start,
// the row measures 3645.
int secondsSinceStartOf(const char* interval) {
    return HollixTool::getInstance()->getIntervalTimeForStart(interval);
}

LeafKind::Measured secondsSinceLast(AdShowType format) {
    const auto milliseconds = player::millisecondsSinceLast(format);
    // A missing time is passed on as no value. A 0 in its place would read as an ad shown just
    // now, and would meet conditions that ask for a short gap.
    if (!milliseconds) return std::nullopt;
    return *milliseconds / 1000;
}

// Wraps an expression in a lambda without captures, so that the table can be constexpr and the
// expression still runs at each call. The expression may use leaf, through which a row reads its
// condition's own settings: inter_first_max takes its count of shows from there, while ecpm fixes
// it at 3. Members left out at the end of a row take the defaults of LeafKind. In last_success a
// negative status is raised to 0, so -1 compares like 0. Two types may share a measure, as
// launch_count and total_login_count do, so a change to one may be due in both.
#define MEASURE(value) [](const LeafCondition& leaf) -> LeafKind::Measured { return value; }

// clang-format off
constexpr LeafKind Kinds[] = {
    {"is_new_user", "AdRuleConditionIsNewUser", MEASURE(User::getIsFirstInstallVersion()), None, Flag},
    {"inter_show_count", "AdRuleConditionInterShowCount", MEASURE(shows().queryAdShowCount(Interstitial))},
    {"video_show_count", "AdRuleConditionVideoShowCount", MEASURE(shows().queryAdShowCount(Video))},
    {"inter_first_max", "AdRuleConditionInterShowMaxValue",
        MEASURE(shows().getMaxPriceOfBeginAdShow(Interstitial, leaf.getShowCount())), ShowCount, Worth},
    {"max_level_id", "ConditionMaxLevelId", MEASURE(User::getMaxLevel())},
    {"today_ad_show_count", "ConditionTodayAdShowCount",
        MEASURE(shows().queryAdShowCountInDay(leaf.getShowType())), AdShowTypeKey},
    {"session_complete_level_count", "ConditionSessionCompleteLevelCount", MEASURE(levels().getSessionLevelCount())},
    {"active_day_count", "ConditionActiveDayCount", MEASURE(levels().getLevelFinishedDays())},
    {"login_day", "ConditionLoginDay", MEASURE(times()._dayIndex)},
    {"session_count", "ConditionSessionCount", MEASURE(times().getTotalSessionCount())},
    {"last_session_day_interval", "ConditionLastSessionDayInterval", MEASURE(times().getIntervalDayForLastSession())},
    {"time_limit", "ConditionTimeLimit", MEASURE(HollixTool::getCurTimeSec() - User::getFirstLaunchSec())},
    {"launch_time_interval", "ConditionLaunchTimeInterval", MEASURE(secondsSinceStartOf("LaunchTime"))},
    {"play_time_sec", "ConditionPlayTimeSec",
        MEASURE(double(User::getGameTotalTimeSec()) + secondsSinceStartOf("GameTotalTime"))},
    {"inter_show_gap", "ConditionInterShowGap", MEASURE(secondsSinceLast(Interstitial))},
    {"video_show_gap", "ConditionVideoShowGap", MEASURE(secondsSinceLast(Video))},
    {"total_login_count", "ConditionTotalLoginDay", MEASURE(User::getLoginGameNum())},
    {"show_count", "ConditionShowCount", MEASURE(shows().queryAdShowCount(leaf.getShowType())), ShowTypeFirst},
    {"ecpm", "ConditionEcpm", MEASURE(shows().getMaxPriceOfBeginAdShow(Interstitial, 3)), None, Worth},
    {"is_developed_countries", "ConditionIsDevelopedCountries",
        MEASURE(CountryUtils::getInstance()->isDevelopedCountry(player::country()))},
    {"one_of_ecpm", "ConditionOneOfEcpm", MEASURE(shows().getHistoryMaxPriceOfAdShow(Interstitial)), None, Worth},
    {"launch_count", "ConditionLaunchCount", MEASURE(User::getLoginGameNum())},
    {"today_launch_count", "ConditionTodayLaunchCount",
        MEASURE(event::AdWorthEventDataUtils::getInstance()->getTodayLoginCount())},
    {"last_success", "ConditionLastSuccess",
        MEASURE(std::max(0, User::getLastAdRequestStatus(int(leaf.getShowType())))), ShowType},
    {"launch_request_count", "ConditionLaunchRequestCount",
        MEASURE(User::getInstance()->getLaunchAdRequestCount(int(leaf.getShowType()))), ShowType},
    {"launch_show_count", "ConditionLaunchShowCount",
        MEASURE(User::getInstance()->getLaunchAdShowCount(int(leaf.getShowType()))), ShowType},
    {"today_level_complete_count", "ConditionTodayLevelCompleteCount", MEASURE(levels().getLevelCountInDay())},
    {"last_foreground_seconds", "ConditionLastForegroundSeconds", MEASURE(times().getLastForegroundSeconds())},
    {"session_level_complete_count", "ConditionSessionLevelCompleteCount", MEASURE(levels().getSessionLevelCount())},
    {"today_session_count", "ConditionTodaySessionCount", MEASURE(times().getTodaySessionCountByRealDate())},
    {"ab_test_group", "ConditionABTestGroup", MEASURE(HollixSdk::getInstance()->_adTestGroup), None, Groups},
};
// clang-format on

}  // namespace

// The type must be one of the table's, since the search result is used as it is. The reference
// stays valid for the whole run, because the rows are static.
const LeafKind& getLeafKind(std::string_view type) {
    return *std::ranges::find(Kinds, type, &LeafKind::type);
}

// Filled once during static initialization, from a table that is constant and so ready before it.
// Static initializers in other source files must not parse conditions, since this map may still be
// empty then.
const std::unordered_map<std::string, ConditionCreator> kConditionFactoryMap = [] {
    std::unordered_map<std::string, ConditionCreator> creators;
    // The creators outlive this loop, but what they refer to is a row of Kinds and not a copy, so
    // the table must stay static. If a type were listed twice, emplace would keep the first row,
    // the same one that getLeafKind finds.
    for (const LeafKind& kind : Kinds)
        creators.emplace(kind.type,
                         [&](const json::Value& config) { return std::make_shared<LeafCondition>(kind, config); });
    return creators;
}();

}  // namespace ad
