#include "daily_sign_in/data/DateUtils.h"

#include <algorithm>
#include <cmath>

#include "base/Clock.h"
#include "base/Texts.h"

namespace dsi_activity {

namespace {

constexpr const char* MonthNames[] = {"January", "February", "March",     "April",   "May",      "June",
                                      "July",    "August",   "September", "October", "November", "December"};
constexpr long SecondsPerDay = 86400;
constexpr double MicrosecondsPerSecond = 1e6;

bool isMonth(int month) {
    return month >= 1 && month <= 12;
}

}  // namespace

// ---- Now

void DateUtils::_getCurrentTimeval(timeval& time) {
    const double seconds = _fixedTimestamp != 0 ? _fixedTimestamp : base::clock::wallSeconds() + _timeOffset;
    const double whole = std::floor(seconds);
    time = {time_t(whole), suseconds_t((seconds - whole) * MicrosecondsPerSecond)};
}

int64_t DateUtils::_getCurrentTime() {
    timeval time;
    _getCurrentTimeval(time);
    return time.tv_sec;
}

void DateUtils::_updateCurrentDate() {
    _cachedTime = _getCurrentTime();
    _cachedDate = base::clock::toLocal(double(_cachedTime));
}

const std::tm& DateUtils::now() {
    if (_cachedTime == 0 || _cachedTime != _getCurrentTime()) _updateCurrentDate();
    return _cachedDate;
}

DateUtils::YearMonth DateUtils::getCurrentYearMonth() {
    const std::tm& date = now();
    return {date.tm_year + 1900, date.tm_mon + 1};
}

int DateUtils::getCurrentMonthDays() {
    const auto [year, month] = getCurrentYearMonth();
    return getDaysInMonth(year, month);
}

std::string DateUtils::getTodayDateString() {
    const std::tm& date = now();
    return base::format("%04d%02d%02d", date.tm_year + 1900, date.tm_mon + 1, date.tm_mday);
}

bool DateUtils::isToday(int year, int month, int day) {
    return isThisMonth(year, month) && day == getCurrentDay();
}

int DateUtils::getRemainSecondsToHour(int hour) {
    std::tm target = now();
    target.tm_hour = hour;
    target.tm_min = target.tm_sec = 0;
    target.tm_isdst = -1;
    if (base::clock::fromLocal(target) < double(_cachedTime)) ++target.tm_mday;
    return int(base::clock::fromLocal(target) - double(_cachedTime));
}

float DateUtils::getMicrosecondsToNextSecond() {
    timeval time;
    _getCurrentTimeval(time);
    return float(1 - double(time.tv_usec) / MicrosecondsPerSecond);
}

// ---- The calendar

int DateUtils::getDaysInMonth(int year, int month) {
    if (month == 2) return year % 4 == 0 && (year % 100 != 0 || year % 400 == 0) ? 29 : 28;
    return month == 4 || month == 6 || month == 9 || month == 11 ? 30 : 31;
}

DateUtils::YearMonth DateUtils::getPreviousMonth(int year, int month) {
    return month < 2 ? YearMonth(year - 1, 12) : YearMonth(year, month - 1);
}

DateUtils::YearMonth DateUtils::getNextMonth(int year, int month) {
    return month < 12 ? YearMonth(year, month + 1) : YearMonth(year + 1, 1);
}

bool DateUtils::isSameDay(int first, int second) {
    const std::tm a = base::clock::toLocal(first), b = base::clock::toLocal(second);
    return isSameDay(a.tm_year, a.tm_mon, a.tm_mday, b.tm_year, b.tm_mon, b.tm_mday);
}

bool DateUtils::isSameDayUTC(long first, long second) {
    return first != 0 && second != 0 && first / SecondsPerDay == second / SecondsPerDay;
}

// ---- Texts

std::string DateUtils::getMonthName(int month) {
    return isMonth(month) ? MonthNames[month - 1] : "Unknown";
}

std::string DateUtils::getMonthAbbreviation(int month) {
    return isMonth(month) ? std::string(MonthNames[month - 1], 3) : "Unknown Month";
}

std::string DateUtils::formatTimeFromSeconds(int seconds) {
    seconds = std::max(seconds, 0);
    return base::format("%02d:%02d:%02d", seconds / 3600, seconds % 3600 / 60, seconds % 60);
}

// ---- For developers

void DateUtils::setTimeOffset(int seconds) {
    _timeOffset = seconds;
    _cachedTime = 0;
}

void DateUtils::setFixedTime(int timestamp) {
    _fixedTimestamp = timestamp;
    _cachedTime = 0;
}

}  // namespace dsi_activity
