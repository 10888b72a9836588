#pragma once

#include <cmath>
#include <cstdio>
#include <functional>
#include <string>

#include "Clocks.h"

/// The rows of the table that `./play bench` prints: the work, our figure, its peer or limit, and whether it holds.
namespace bench {

/// For the program's exit code.
inline bool hasFailed = false;

inline bool row(const std::string& work, double figure, const char* unit, const std::string& limit, bool holds) {
    std::printf("| %-66s | %10.4g %-7s | %-34s | %s\n", work.c_str(), figure, unit, limit.c_str(),
                holds ? "holds" : "TOO MUCH");
    std::fflush(stdout);
    hasFailed |= !holds;
    return holds;
}

inline bool atMost(const std::string& work, double figure, double limit, const char* unit = "") {
    char text[64];
    std::snprintf(text, sizeof text, "at most %g %s", limit, unit);
    return row(work, figure, unit, text, figure <= limit);
}

/// Against a peer from the same run. A peer that has failed is infinite, and nothing holds against it.
inline bool withinTimes(const std::string& work, double figure, double times, double peer, const char* unit = "ms") {
    char text[64];
    std::snprintf(text, sizeof text, "%.2f times %.4g, at most %g", figure / peer, peer, times);
    return row(work, figure, unit, text, std::isfinite(peer) && figure <= times * peer);
}

/// What fails does so quickly, and would hold against any limit. Prints a row only then.
inline bool works(const std::string& what, bool does) {
    return does || row(what, NAN, "", "must work", false);
}

/// The least milliseconds of this thread's processor time that one of so many runs took. `rest` follows each of them
/// and doesn't count.
inline double fastestOf(int runs, const std::function<void()>& work, const std::function<void()>& rest = nullptr) {
    double least = INFINITY;
    while (runs-- > 0) {
        least = std::fmin(least, timeOf(CLOCK_THREAD_CPUTIME_ID, work));
        if (rest) rest();
    }
    return least;
}

/// Our work against a peer's. They take turns, so that other programs disturb both alike.
inline bool race(const std::string& work, double times, const std::function<void()>& ours,
                 const std::function<void()>& peer, int turns = 50) {
    double least = INFINITY, peersLeast = INFINITY;
    while (turns-- > 0) {
        least = std::fmin(least, fastestOf(1, ours));
        peersLeast = std::fmin(peersLeast, fastestOf(1, peer));
    }
    return withinTimes(work, least, times, peersLeast);
}

}  // namespace bench
