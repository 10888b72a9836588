#pragma once

#include <functional>
#include <map>

#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Leaf.h"

/// The leaves that look at single days. The day of the first launch is 0.
namespace ad::event {

/// The days "start" to "end".
struct DayRange {
    static constexpr char Backwards[] = "参数非法! 开始日期不可以大于结束日期.";

    explicit DayRange(Parameters parameters, int missingStart = -1, const char* complaint = Backwards);

    bool isValid() const { return start >= 0 && start <= end; }
    /// On how many of them something holds. All days before the first are alike, and so are all that are to come.
    int64_t count(const std::function<bool(int day)>& holds) const;

    int start, end;
};

/// The player has come and played on each of the days.
class AWECLoginAndPlayOnce : public AWESingleCondition {
public:
    explicit AWECLoginAndPlayOnce(Parameters parameters) : _days(parameters) {}
    bool getResult(const AdWorthEvent*) override;

private:
    DayRange _days;
};

/// Compares on how many of them the player has come with "count".
class AWECLoginInDateRange : public AWESingleCondition {
public:
    explicit AWECLoginInDateRange(Parameters parameters) : _days(parameters), _comparison(parameters, -1, "count") {}
    bool getResult(const AdWorthEvent*) override;

private:
    DayRange _days;
    WholeComparison _comparison;
};

class AWECTodayInDateRange : public AWESingleCondition {
public:
    explicit AWECTodayInDateRange(Parameters parameters) : _days(parameters), _timeType(timeTypeOf(parameters)) {}
    bool getResult(const AdWorthEvent*) override;

private:
    DayRange _days;
    TimeType _timeType;
};

/// A figure of a day compares with "value" on enough of the days.
class OnSomeDays : public AWESingleCondition {
public:
    bool getResult(const AdWorthEvent*) override;

protected:
    OnSomeDays(Parameters parameters, const char* complaint, int needed, int (*figure)(int day))
        : _days(parameters, 999, complaint), _comparison(parameters, 999), _needed(needed), _figure(figure) {}

private:
    DayRange _days;
    WholeComparison _comparison;
    int _needed;
    int (*_figure)(int day);
};

/// Its minutes, on "count" days.
struct AWECAnyDayPlayTime : OnSomeDays {
    explicit AWECAnyDayPlayTime(Parameters parameters);
};

/// Its games, on "day_count" days.
struct AWECAnyDayGTUseCount : OnSomeDays {
    explicit AWECAnyDayGTUseCount(Parameters parameters);
};

struct AWECFirstDayPlayTimeOver20 : AWESingleCondition {
    bool getResult(const AdWorthEvent*) override;
};

/// Each day of the table that "usedConfig" names has its minutes.
class AWECSpecificDayMinPlayMinutes : public AWESingleCondition {
public:
    explicit AWECSpecificDayMinPlayMinutes(Parameters parameters);
    bool getResult(const AdWorthEvent*) override;

private:
    std::optional<std::map<int, int>> _minutes;
};

/// Some day of the table that "usedConfig" names has its share of day 1.
class AWECDay1PlayTimeRatio : public AWESingleCondition {
public:
    explicit AWECDay1PlayTimeRatio(Parameters parameters);
    bool getResult(const AdWorthEvent*) override;

private:
    std::map<int, float> _ratios;
};

}  // namespace ad::event
