#pragma once

#include <vector>

#include "daily_sign_in/data/ActivityData.h"

namespace dsi_activity {

/// One month as the calendar shows it: a grid of weeks from Sunday to Saturday.
struct DateInfo {
    enum class DayType { Unfinished = 1, Completed, Future, TodayNotPassed, Selected, CompletionAnimation };

    int year = 0, month = 0;
    int day = 0;  ///< The last that can be played: today, or the last of a month that is over.
    int daysInMonth = 0;
    std::vector<TrophyData> trophies;  ///< Of all months.
    std::vector<int> signInDays;
    int animationDay = 0;  ///< Just won, and not shown so yet. 0 for none.
    int cellCursor = 0;    ///< The day of the cell that asks next.
    int selectedDay = -1;  ///< 0 for none.
    bool noDaySelectable = false;

    /// 1 for a month that begins on a Sunday, down to -5 for a Saturday.
    static int firstCellDay(int year, int month);
    /// The last day that can be played now.
    static int lastOpenDay(int year, int month);

    int rows() const { return (daysInMonth - firstCellDay(year, month)) / 7 + 1; }
    bool isSigned(int date) const;
    DayType typeOf(int date) const;
    TrophyData getTrophyDataByYearMonth() const { return trophyOfMonth(trophies, year, month); }

    /// Nothing for a day that is there already, or that the month doesn't have.
    void addSignInDay(int date);
    /// The latest open day that isn't won.
    void selectDefaultDay();
};

}  // namespace dsi_activity
