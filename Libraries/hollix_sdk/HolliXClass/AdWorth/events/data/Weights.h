#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "hollix_sdk/HolliXClass/AdWorth/events/Pattern.h"
#include "json/Value.h"

namespace ad::event {

/// Which figure of the player a weight is looked up by.
enum class WorthWeightMode : int {
    loginDay = 1,
    loginDayMax,
    dayTime,
    dayTimeExcDay0,
    dayTimeRank8_14,
    dayTimeRank1_60,
    playTimeRatioOfDay1,
    totalLoginDay,
    subChannelWeight,
    interShowRate,
    days50Min,
    interShowRateSquare,
    dayTimeRank8_30,
    todayLoginCount,
    dayTimeMax,
    days50Min_right50,
    days40Min,
    days30Min,
};

/// Numbers by day, by minute or the like.
using StepTable = std::map<int, float>;

/// A named table of "weightWorth", and the worth keys that it weights.
struct worthWeightType {
    /// Prepares the table as this mode reads it.
    void addKey(int key, WorthWeightMode mode);

    json::Object config;
    std::map<int, WorthWeightMode> keys;

    std::optional<StepTable> steps;
    std::optional<std::vector<std::pair<Pattern, float>>> patterns;
};

/// A name that is none is reported.
std::optional<WorthWeightMode> weightModeNamed(const std::string& name);
/// What a key's worth is multiplied by now; 1 for a mode that is none.
float _getWeightCoefWithMode(int key, WorthWeightMode mode, const worthWeightType& type);

/// Whether on any of these days of UTC the player has played its share of day 1's time. Not before day 1 has begun.
bool reachesRatioOfDay1(const StepTable& ratios, bool day1OfUtc);

}  // namespace ad::event
