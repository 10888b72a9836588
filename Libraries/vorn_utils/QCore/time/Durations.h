#pragma once

#include <string>
#include <string_view>

namespace vornutils {

/// Seconds of a duration such as "1d2h30m15": days, hours, minutes in this order, each may be missing, then seconds. A
/// part without digits is 0.
int parseStringAsTime(std::string_view text);

/// Days from 1 January 1970 to a date. Months beyond December and days beyond the month's end go on counting.
int getDayNumber(int year, int month, int day);
/// The day number of today's date where the player is.
int getLocalToday();

/// How countdowns show seconds: "2d 5h" from a day on; below, "1:02:05" with hours and "62:05" without. `padHours`
/// shows two digits of hours always. What is over shows as 0.
std::string formatCountdown(int seconds, bool showHours, bool padHours);

}  // namespace vornutils
