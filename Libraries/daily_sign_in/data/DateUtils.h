#pragma once

#include <cstdint>
#include <ctime>
#include <string>
#include <tuple>
#include <utility>

#include <sys/time.h>

namespace dsi_activity {

/// Dates as the device's own clock and time zone show them. Months and days count from 1. Main thread only.
class DateUtils {
public:
    using YearMonth = std::pair<int, int>;

    // ---- Now

    static int getCurrentTimestamp() { return int(_getCurrentTime()); }
    static int getCurrentYear() { return now().tm_year + 1900; }
    static int getCurrentMonth() { return now().tm_mon + 1; }
    static int getCurrentDay() { return now().tm_mday; }
    static int getCurrentHour() { return now().tm_hour; }
    static int getCurrentMinute() { return now().tm_min; }
    static int getCurrentSecond() { return now().tm_sec; }
    static YearMonth getCurrentYearMonth();
    static int getCurrentMonthDays();
    /// "20260304"
    static std::string getTodayDateString();

    static bool isToday(int year, int month, int day);
    static bool isThisMonth(int year, int month) { return getCurrentYearMonth() == YearMonth(year, month); }

    /// Until the clock shows this hour next, also on days when it is put forward or back.
    static int getRemainSecondsToHour(int hour);
    static int getRemainSecondsToMidnight() { return getRemainSecondsToHour(24); }
    /// In seconds, whatever the name says: from 0 to 1.
    static float getMicrosecondsToNextSecond();

    // ---- The calendar

    static int getDaysInMonth(int year, int month);
    static YearMonth getPreviousMonth(int year, int month);
    static YearMonth getNextMonth(int year, int month);

    static bool isSameDay(int first, int second);
    static bool isSameDay(int y1, int m1, int d1, int y2, int m2, int d2) { return y1 == y2 && m1 == m2 && d1 == d2; }
    /// False when either is 0.
    static bool isSameDayUTC(long first, long second);

    // ---- Texts and keys

    static std::string getMonthName(int month);
    static std::string getMonthAbbreviation(int month);
    /// "01:02:05"; what is over shows as 0.
    static std::string formatTimeFromSeconds(int seconds);

    static int toYearMonthInt(int year, int month) { return year * 100 + month; }
    static int toYearMonthDayInt(int year, int month, int day) { return year * 10000 + month * 100 + day; }
    static YearMonth parseYearMonth(int key) { return {key / 100, key % 100}; }
    static std::tuple<int, int, int> parseYearMonthDay(int key) { return {key / 10000, key / 100 % 100, key % 100}; }

    // ---- For developers: another time for the calendar alone

    static void setTimeOffset(int seconds);
    static void clearTimeOffset() { setTimeOffset(0); }
    /// 0 lets the clock run again.
    static void setFixedTime(int timestamp);

    static int64_t _getCurrentTime();
    static void _getCurrentTimeval(timeval& time);
    static void _updateCurrentDate();

private:
    /// Worked out once a second.
    static const std::tm& now();

    static inline int _fixedTimestamp = 0, _timeOffset = 0;
    static inline int64_t _cachedTime = 0;
    static inline std::tm _cachedDate{};
};

}  // namespace dsi_activity
