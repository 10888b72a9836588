/*
 * Turns duration texts into seconds, dates into day numbers and seconds into countdown texts. The
 * parser and the formatter share one set of unit constants, and today's number comes from the date
 * function, fed with the device's local calendar fields. No state is kept between calls.
 */
#include "vorn_utils/QCore/time/Durations.h"

#include <algorithm>
#include <chrono>

#include "base/Clock.h"
#include "base/Numbers.h"

namespace vornutils {

namespace {

constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

void appendTwoDigits(std::string& text, int number) {
    if (number < 10) text += '0';
    text += std::to_string(number);
}

}  // namespace

int parseStringAsTime(std::string_view text) {
    int64_t total = 0;
    // Each unit found cuts the text behind its letter, so the units have to come in this order:
    // "1d2h30m15" gives 86400 + 7200 + 1800 + 15 = 95415.
    for (const auto& [letter, seconds] : {std::pair('d', Day), std::pair('h', Hour), std::pair('m', Minute)}) {
        const size_t end = text.find(letter);
        if (end == text.npos) continue;
        total += base::leadingInteger(text.substr(0, end)) * seconds;
        text.remove_prefix(end + 1);
    }
    return int(total + base::leadingInteger(text));
}

int getDayNumber(int year, int month, int day) {
    using namespace std::chrono;
    // Adding months carries into the year: month 14 of 2023 is January plus 13 months, February
    // 2024.
    const year_month first = std::chrono::year(year) / January + months(month - 1);
    return int((sys_days(first / 1) + days(day - 1)).time_since_epoch().count());
}

int getLocalToday() {
    const std::tm now = base::clock::toLocal(base::clock::wallSeconds());
    return getDayNumber(now.tm_year + 1900, now.tm_mon + 1, now.tm_mday);
}

std::string formatCountdown(int seconds, bool showHours, bool padHours) {
    if (seconds >= Day) {
        return std::to_string(seconds / Day) + "d " + std::to_string(seconds % Day / Hour) + "h";
    }
    seconds = std::max(seconds, 0);
    const int hours = seconds / Hour;
    int minutes = seconds % Hour / Minute;
    std::string text;
    if (!showHours) {
        // The hours go into the minutes: 3725 seconds are 1 hour and 2 minutes, so 62, and the
        // text is "62:05".
        minutes += hours * 60;
    } else if (padHours) {
        appendTwoDigits(text, hours);
        text += ':';
    } else if (hours > 0) {
        text = std::to_string(hours) + ':';
    }
    appendTwoDigits(text, minutes);
    text += ':';
    appendTwoDigits(text, seconds % Minute);
    return text;
}

}  // namespace vornutils
