/*
 * Answers conditions on ranges or tables of days, numbered from the first launch. The constructors
 * read the days and what to compare with; getResult fetches the figures anew at each call. The
 * leaves that count days pass a test for one day to DayRange::count, which keeps the number of
 * lookups bounded however wide the range is.
 */
#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Days.h"

#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/tables/GameTimeDataMonitor.h"

namespace ad::event {

namespace {

int minutesOfUtcDay(int day) {
    // Whole minutes: 119 seconds count as 1.
    return GameTimeDataMonitor::getInstance()->getPlayTimeInDaySec(day, true) / 60;
}

int minutesOfDate(int day) {
    return gtuser2::GTUser::getInstance()->getSomeDayGameTime(day) / 60;
}

int gamesOfDate(int day) {
    return gtuser2::GTUser::getInstance()->getSomeDayUseCount(day);
}

}  // namespace

DayRange::DayRange(Parameters parameters, int missingStart, const char* complaint)
    : start(_initInt("start", missingStart, parameters, Required)), end(_initInt("end", -1, parameters, Required)) {
    if (end < start) report(complaint, "end");
}

// Asks once for the days before 0 and once for those to come, and multiplies. If today is 5,
// lastBegun is 6: for -3 to 10, day -1 answers for 3 days, 0 to 6 are asked one by one, and day 10
// answers for 4. The test must therefore not tell days apart within either stretch. The sum is 64
// bits wide, since a range may hold more days than an int can count.
int64_t DayRange::count(const std::function<bool(int day)>& holds) const {
    const int lastBegun = std::max(getUserDays(TimeType::UTC), 0) + 1;  // The local date may be ahead.
    const auto countAlike = [&](int from, int to) { return from <= to && holds(to) ? int64_t(to) - from + 1 : 0; };
    int64_t days = countAlike(start, std::min(end, -1)) + countAlike(std::max(start, lastBegun + 1), end);
    for (int day = std::max(start, 0); day <= std::min(end, lastBegun); ++day) days += holds(day);
    return days;
}

bool AWECLoginAndPlayOnce::getResult(const AdWorthEvent*) {
    const auto isMissed = [](int day) { return !gtuser2::GTUser::getInstance()->isOneDayUserLoginAndPlay(day); };
    // Without isValid a backward range would hold, as it has no day that was missed.
    return _days.isValid() && _days.count(isMissed) == 0;
}

bool AWECLoginInDateRange::getResult(const AdWorthEvent*) {
    const auto hasCome = [](int day) { return GameTimeDataMonitor::getInstance()->isLoginDayUTC(day); };
    // A range that isn't valid fails here even if the comparison would accept a count of 0.
    return _days.isValid() && _comparison.holds(_days.count(hasCome));
}

bool AWECTodayInDateRange::getResult(const AdWorthEvent*) {
    const int today = getUserDays(_timeType);
    return _days.isValid() && _days.start <= today && today <= _days.end;
}

bool OnSomeDays::getResult(const AdWorthEvent*) {
    // Validity isn't asked: a backward range counts 0 days, which is enough only if _needed is 0
    // or less. Days before 0 count like others.
    return _days.count([this](int day) { return _comparison.holds(_figure(day)); }) >= _needed;
}

AWECAnyDayPlayTime::AWECAnyDayPlayTime(Parameters parameters)
    : OnSomeDays(parameters, "开始日期不可以大于结束日期", _initInt("count", 1, parameters, Optional),
                 _initBool("isUTC", true, parameters, Optional) ? minutesOfUtcDay : minutesOfDate) {}

AWECAnyDayGTUseCount::AWECAnyDayGTUseCount(Parameters parameters)
    : OnSomeDays(parameters, DayRange::Backwards, _initInt("day_count", 1, parameters, Required), gamesOfDate) {}

bool AWECFirstDayPlayTimeOver20::getResult(const AdWorthEvent*) {
    // A record above 0 settles it, and the play time isn't asked.
    return data().firstDay20MinsRecorded > 0 ||
           GameTimeDataMonitor::getInstance()->getPlayTimeInDaySec(0, false) >= 20 * 60;
}

AWECSpecificDayMinPlayMinutes::AWECSpecificDayMinPlayMinutes(Parameters parameters) {
    if (const json::Value* name = findMember(parameters, "usedConfig", Required))
        _minutes = data().getSpecificDayMinPlayMinutesConfig(name->asText());
}

bool AWECSpecificDayMinPlayMinutes::getResult(const AdWorthEvent*) {
    const auto isReached = [](const auto& entry) { return minutesOfUtcDay(entry.first) >= entry.second; };
    // Without "usedConfig" there is no table and this never holds; a table that is there but empty
    // always does.
    return _minutes && std::ranges::all_of(*_minutes, isReached);
}

AWECDay1PlayTimeRatio::AWECDay1PlayTimeRatio(Parameters parameters) {
    if (const json::Value* name = findMember(parameters, "usedConfig", Required))
        _ratios = data().getPlayTimeRatioOfDay1Config(name->asText());
}

bool AWECDay1PlayTimeRatio::getResult(const AdWorthEvent*) {
    return reachesRatioOfDay1(_ratios, false);
}

}  // namespace ad::event
