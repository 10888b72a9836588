// What `AdWorthEventDataUtils` knows of the worth of a player's first days.

#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "hollix_sdk/HolliXClass/tools/Lists.h"

namespace ad::event {

using namespace worth;

namespace {

constexpr char WorthKey[] = "adwdu_daily_worth";
constexpr int Week = 7;

/// The sum of the first week's days up to today, each divided first.
float sumOfWeek(const std::vector<float>& days, float divisor) {
    // Day 0 is the first, so the +1 includes today: on day 2 three entries are added, or fewer if
    // fewer are stored. A negative count skips the loop and gives 0.
    const int count = std::min({HollixTool::getIntervalDayForFirstLaunchUTC() + 1, Week, int(days.size())});
    float sum = 0;
    for (int day = 0; day < count; ++day) sum += days[day] / divisor;
    return sum;
}

}  // namespace

void AdWorthEventDataUtils::_initDailyWorthVector() {
    // The separator must be the same '*' that _saveDailyWorthVector writes.
    string2Vector(dailyWorth, settings().getText(WorthKey), '*');
}

void AdWorthEventDataUtils::_saveDailyWorthVector() const {
    settings().set(WorthKey, vector2StringNoParen(dailyWorth, '*'));
}

void AdWorthEventDataUtils::_updateDailyWorth(float worth) {
    const int day = HollixTool::getIntervalDayForFirstLaunchUTC();
    // A negative day, as after a clock set back, would index before the vector.
    if (day < 0 || day > Week) return;
    // Days without earnings are filled with 0: one entry on day 3 grows to four.
    if (std::ssize(dailyWorth) <= day) dailyWorth.resize(day + 1);
    dailyWorth[day] += worth;
    _saveDailyWorthVector();
}

float AdWorthEventDataUtils::getSumOfTheDailyValue() const {
    return sumOfWeek(dailyWorth, 1);
}

float AdWorthEventDataUtils::getSumOfTheDailyValueComponentsUSD() const {
    // On day 2 the divisor is 5. From day 6 on it is 1, never 0 or negative.
    const int daysLeft = std::max(Week - HollixTool::getIntervalDayForFirstLaunchUTC(), 1);
    return sumOfWeek(dailyWorth, float(daysLeft)) / PerDollar;
}

}  // namespace ad::event
