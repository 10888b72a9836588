/*
 * Works out how a month is laid out in the calendar, what state each of its days is in, and which
 * day is selected at first. The states follow from the selected day, the day to animate, the last
 * playable day and the list of won days.
 */
#include "daily_sign_in/views/DateInfo.h"

#include <algorithm>

#include "daily_sign_in/data/DateUtils.h"

namespace dsi_activity {

/// By Zeller's congruence, for which a year begins with March.
int DateInfo::firstCellDay(int year, int month) {
    if (month <= 2) month += 12, --year;
    const int century = year / 100, inCentury = year % 100;
    // The day of the month is left out of the sum, which makes Sunday 0. June 2024 gives 18 + 24 +
    // 6 + 5 - 40 = 13, so 6, a Saturday, and the first cell is -5.
    const int sum = 13 * (month + 1) / 5 + inCentury + inCentury / 4 + century / 4 - 2 * century;
    // The sum can be negative, and so can % then: March 2000 gives -25, which becomes -4 and then
    // 3, a Wednesday.
    const int weekday = (sum % 7 + 7) % 7;
    return 1 - weekday;
}

int DateInfo::lastOpenDay(int year, int month) {
    return DateUtils::isThisMonth(year, month) ? DateUtils::getCurrentDay() : DateUtils::getDaysInMonth(year, month);
}

bool DateInfo::isSigned(int date) const {
    return std::ranges::count(signInDays, date) > 0;
}

DateInfo::DayType DateInfo::typeOf(int date) const {
    // The first match wins, so a won day that is selected shows as Selected, and its animation
    // waits.
    if (date == selectedDay) return DayType::Selected;
    if (date == animationDay) return DayType::CompletionAnimation;
    if (date > day) return DayType::Future;
    if (isSigned(date)) return DayType::Completed;
    // In a month that is over, `day` is its last day but not today, so it counts as Unfinished.
    return date == day && DateUtils::isToday(year, month, date) ? DayType::TodayNotPassed : DayType::Unfinished;
}

void DateInfo::addSignInDay(int date) {
    if (date >= 1 && date <= daysInMonth && !isSigned(date)) signInDays.push_back(date);
}

void DateInfo::selectDefaultDay() {
    // Goes back over won days: with day 10 and 8, 9 and 10 won, it stops at 7. If all are won it
    // ends at 0, and noDaySelectable is set.
    selectedDay = std::max(day, 0);
    while (selectedDay > 0 && isSigned(selectedDay)) --selectedDay;
    noDaySelectable = selectedDay == 0;
}

}  // namespace dsi_activity
