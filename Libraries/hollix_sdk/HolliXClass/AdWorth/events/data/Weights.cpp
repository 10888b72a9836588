#include "hollix_sdk/HolliXClass/AdWorth/events/data/Weights.h"

#include <ranges>

#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/Readers.h"
#include "hollix_sdk/HolliXClass/statistics/tables/GameTimeDataMonitor.h"

namespace ad::event {

using namespace worth;

namespace {

/// What a coefficient is asked with.
struct Question {
    TimeType time;
    const worthWeightType& type;

    int day() const { return getUserDays(time); }
    bool utc() const { return time != TimeType::LOCAL; }
    const StepTable& steps() const { return *type.steps; }

    /// The value of the last step that `reaches` the figure; 1 without one.
    float step(double figure, auto reaches) const {
        for (const auto& [from, coefficient] : steps() | std::views::reverse)
            if (reaches(from, figure)) return coefficient;
        return 1;
    }
    float step(double figure) const { return step(figure, std::less_equal()); }
};

const GameTimeDataMonitor& playTime() {
    return *GameTimeDataMonitor::getInstance();
}

float _getCoefLoginDayMax(const Question& q) {
    return q.step(q.day());
}

float _getCoefLoginDay(const Question& q) {
    return q.steps().empty() || q.day() > q.steps().rbegin()->first ? 1 : _getCoefLoginDayMax(q);
}

float _getCoefDayTime(const Question& q) {
    return q.step(todayPlayMinutes(q.time));
}

constexpr auto _getCoefDayTimeMax = _getCoefDayTime;

float _getCoefDayTimeExceptDay0(const Question& q) {
    return q.day() == 0 && todayPlayMinutes(q.time) < 30 ? 0.5f : _getCoefDayTime(q);
}

bool canBeRanked(const Question& q) {
    return q.day() >= 7 && playTime().getActiveLoginDays(q.utc()) >= 4;
}

template <int EndDay>
float _getCoefDayTimeRank8_n(const Question& q) {
    return canBeRanked(q) && q.day() < EndDay ? q.step(playTime().getRankPercentForLastDay(q.utc())) : 1;
}

float _getCoefDayTimeRank1_60(const Question& q) {
    return canBeRanked(q) ? q.step(playTime().getRankPercentForLastDay(q.utc()) + (q.day() < 14 ? 0 : 101)) : 0.2f;
}

float _getCoefPlayTimeRatioOfDay1(const Question& q) {
    return reachesRatioOfDay1(q.steps(), true) ? 1 : 0;
}

float _getCoefTotalLoginDay(const Question& q) {
    return q.step(totalLogInDays(q.time), std::equal_to());
}

float _getCoefSubChannelWeight(const Question& q) {
    const std::string subChannel = adsource::AdSourceUtils::getInstance()->getCurrentSubChannelFrom();
    for (const auto& [pattern, coefficient] : *q.type.patterns)
        if (pattern.matches(subChannel)) return coefficient;
    return 1;
}

float _getCoefInterShowRate(const Question& q) {
    const float rate = data().getInterShowRate();
    if (rate < 0) return 1;
    return rate == 0 ? 0 : q.step(truncated(rate * 100), std::less());
}

float _getCoefInterShowRateSquare(const Question&) {
    const double rate = std::min(std::max(data().getInterShowRate(), 0.f) + 0.1, 1.0);
    return float(rate * rate);
}

float _getCoefTodayLoginCount(const Question& q) {
    return q.step(data().getTodayLoginCount());
}

template <int Minutes>
float _getCoefDaysOverMin_n(const Question& q) {
    return q.step(playTime().getDaysOverMinutes(Minutes, false));
}

struct Mode {
    std::string_view name;
    float (*coefficient)(const Question&);
};

/// In the order of `WorthWeightMode`.
constexpr Mode Modes[] = {
    {"loginDay", _getCoefLoginDay},
    {"loginDayMax", _getCoefLoginDayMax},
    {"dayTime", _getCoefDayTime},
    {"dayTimeExcDay0", _getCoefDayTimeExceptDay0},
    {"dayTimeRank8_14", _getCoefDayTimeRank8_n<14>},
    {"dayTimeRank1_60", _getCoefDayTimeRank1_60},
    {"playTimeRatioOfDay1", _getCoefPlayTimeRatioOfDay1},
    {"totalLoginDay", _getCoefTotalLoginDay},
    {"subChannelWeight", _getCoefSubChannelWeight},
    {"interShowRate", _getCoefInterShowRate},
    {"days50Min", _getCoefDaysOverMin_n<60>},  // Rules rely on it; the fifty have a name of their own below.
    {"interShowRateSquare", _getCoefInterShowRateSquare},
    {"dayTimeRank8_30", _getCoefDayTimeRank8_n<30>},
    {"todayLoginCount", _getCoefTodayLoginCount},
    {"dayTimeMax", _getCoefDayTimeMax},
    {"days50Min_right50", _getCoefDaysOverMin_n<50>},
    {"days40Min", _getCoefDaysOverMin_n<40>},
    {"days30Min", _getCoefDaysOverMin_n<30>},
};

}  // namespace

void worthWeightType::addKey(int key, WorthWeightMode mode) {
    if (!keys.insert_or_assign(key, mode).second) report(RepeatedKey, std::to_string(key));
    if (mode == WorthWeightMode::subChannelWeight) {
        if (patterns) return;
        patterns.emplace();
        for (const auto& [source, coefficient] : config) patterns->emplace_back(source, coefficient.asNumber());
    } else if (mode != WorthWeightMode::interShowRateSquare && !steps) {
        steps = _jsonObject2IntFloatMap(config);
    }
}

std::optional<WorthWeightMode> weightModeNamed(const std::string& name) {
    return named<WorthWeightMode>(Modes | std::views::transform(&Mode::name), name, "不存在的加权方式", 1);
}

float _getWeightCoefWithMode(int key, WorthWeightMode mode, const worthWeightType& type) {
    const size_t row = size_t(mode) - 1;
    return row < std::size(Modes) ? Modes[row].coefficient({weightedWorthTimeType[key], type}) : 1;
}

bool reachesRatioOfDay1(const StepTable& ratios, bool day1OfUtc) {
    const float day1 = float(playTime().getPlayTimeInDaySec(1, day1OfUtc));
    return day1 >= 0 && std::ranges::any_of(ratios, [&](const auto& entry) {
               return entry.second * day1 <= float(playTime().getPlayTimeInDaySec(entry.first, true));
           });
}

}  // namespace ad::event
