/*
 * Declares a condition that a config describes, and gives its kinds C++ types. One class does the
 * work for them; what differs is the LeafKind row it refers to. A condition can be made by its
 * "type" text through the map of creators, or by naming a Leaf alias, which looks up its row by
 * the text in its template argument. The constructor reads the config once, and evaluate then
 * works from the stored values.
 */
#pragma once

#include <algorithm>
#include <functional>
#include <set>
#include <string_view>
#include <unordered_map>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/conditions/Condition.h"
#include "json/Value.h"

namespace ad {

struct LeafKind;

/// Compares one thing that is known of the player with its "value". What that is stands in the table of
/// LeafKinds.cpp. Badly configured, it asks whether that equals 0, for interstitials.
class LeafCondition : public HollixSDK::Condition {
public:
    LeafCondition(const LeafKind& kind, const json::Value& config);
    bool evaluate() const override;

    AdShowType getShowType() const { return _showType; }
    int getShowCount() const { return _showCount; }

private:
    bool expect(bool holds, std::string_view what) const;
    void readComparison(const json::Value& config);
    bool readOperator(const json::Value& name);
    bool readShowType(const json::Value& name);

    // Only a reference, so the row must outlive the leaf.
    const LeafKind& _kind;
    // A flag is kept as 0 or 1, so one comparison serves flags and numbers.
    double _value = 0;
    HollixSDK::OperatorType _operator = HollixSDK::OperatorType::EQ;
    AdShowType _showType = AdShowType::Interstitial;
    int _showCount = 0;
    // Filled only for kinds whose operand is Groups; a group listed twice counts once.
    std::set<int> _groups;
};

/// What makes a leaf, by its "type".
using ConditionCreator = std::function<std::shared_ptr<HollixSDK::Condition>(const json::Value& config)>;
// Filled at start-up, so static initialisers in other files can't rely on it.
extern const std::unordered_map<std::string, ConditionCreator> kConditionFactoryMap;

// ---- Each kind as a class of its own

const LeafKind& getLeafKind(std::string_view type);

// Carries a text as a template argument, which a plain string literal can't be. Its member has to
// be public for that.
struct LeafType {
    template <size_t Size>
    constexpr LeafType(const char (&text)[Size]) {
        // Size counts the closing zero, so that is copied too and the name ends properly. A text
        // may have at most 31 characters; "session_complete_level_count" has 28.
        std::copy_n(text, Size, name);
    }
    char name[32] = {};
};

template <LeafType Type>
struct Leaf : LeafCondition {
    explicit Leaf(const json::Value& config) : LeafCondition(getLeafKind(Type.name), config) {}
};

using ConditionIsNewUser = Leaf<"is_new_user">;
using ConditionInterShowCount = Leaf<"inter_show_count">;
using ConditionVideoShowCount = Leaf<"video_show_count">;
using ConditionInterFirstNShowMaxValue = Leaf<"inter_first_max">;
using ConditionMaxLevelId = Leaf<"max_level_id">;
using ConditionTodayAdShowCount = Leaf<"today_ad_show_count">;
using ConditionSessionCompleteLevelCount = Leaf<"session_complete_level_count">;
using ConditionActiveDayCount = Leaf<"active_day_count">;
using ConditionLoginDay = Leaf<"login_day">;
using ConditionSessionCount = Leaf<"session_count">;
using ConditionLastSessionDayInterval = Leaf<"last_session_day_interval">;
using ConditionTimeLimit = Leaf<"time_limit">;
using ConditionLaunchTimeInterval = Leaf<"launch_time_interval">;
using ConditionPlayTimeSec = Leaf<"play_time_sec">;
using ConditionInterShowGap = Leaf<"inter_show_gap">;
using ConditionVideoShowGap = Leaf<"video_show_gap">;
using ConditionTotalLoginCount = Leaf<"total_login_count">;
using ConditionShowCount = Leaf<"show_count">;
using ConditionEcpm = Leaf<"ecpm">;
using ConditionIsDevelopedCountries = Leaf<"is_developed_countries">;
using ConditionOneOfEcpm = Leaf<"one_of_ecpm">;
using ConditionLaunchCount = Leaf<"launch_count">;
using ConditionTodayLaunchCount = Leaf<"today_launch_count">;
using ConditionLastSuccess = Leaf<"last_success">;
using ConditionLaunchRequestCount = Leaf<"launch_request_count">;
using ConditionLaunchShowCount = Leaf<"launch_show_count">;
using ConditionTodayLevelCompleteCount = Leaf<"today_level_complete_count">;
using ConditionLastForegroundSeconds = Leaf<"last_foreground_seconds">;
using ConditionSessionLevelCompleteCount = Leaf<"session_level_complete_count">;
using ConditionTodaySessionCount = Leaf<"today_session_count">;
using ConditionABTestGroup = Leaf<"ab_test_group">;

}  // namespace ad
