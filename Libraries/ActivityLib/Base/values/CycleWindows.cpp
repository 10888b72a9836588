/*
 * Turns a local time into seconds since Monday 00:00, measures them from a window's opening at
 * 08:00, and answers for the first named window that is open. Unknown names are skipped.
 */
#include "ActivityLib/Base/values/CycleWindows.h"

#include <algorithm>

#include "base/Clock.h"
#include "vorn_utils/QCore/texts/Texts.h"

namespace actlib {

namespace {

constexpr int Day = 86400, Week = 7 * Day, DayBegins = 8 * 3600;

struct Window {
    std::string_view name;
    int firstDay;  ///< 0 for Monday.
    int days;
    bool passesMidnightOfSunday;  ///< The others count from the week that has just begun.
};

constexpr Window Windows[] = {
    {"Fri", 4, 1, true},      {"Sat", 5, 1, true},     {"Sun", 6, 1, true},
    {"weekend", 4, 3, false}, {"workday", 0, 4, true}, {"weekly", 0, 7, false},
};

}  // namespace

std::optional<int> secondsIntoWindow(std::string_view windows, int64_t time) {
    std::vector<std::string> names;
    vornutils::splitString(windows, names, ",");
    if (names.empty()) return 0;

    const std::tm now = base::clock::toLocal(double(time));
    const int sinceMonday = (now.tm_wday + 6) % 7 * Day + now.tm_hour * 3600 + now.tm_min * 60 + now.tm_sec;
    for (const std::string& name : names) {
        const auto window = std::ranges::find(Windows, name, &Window::name);
        if (window == std::end(Windows)) continue;
        const int inThisWeek = sinceMonday - window->firstDay * Day - DayBegins;
        // A window that opened last week gives a negative number, and adding a week brings it back
        // into range. For "Sun" on Monday at 07:00, -522000 becomes 82800, which is 23 hours in.
        const int open = (inThisWeek + Week) % Week;
        // At that same time "weekend" is open too, but answers -349200.
        if (open < window->days * Day) return window->passesMidnightOfSunday ? open : inThisWeek;
    }
    return std::nullopt;
}

}  // namespace actlib
