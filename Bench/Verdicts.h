#pragma once

#include <cmath>
#include <cstdio>
#include <ctime>
#include <functional>
#include <string>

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

/// The least milliseconds of this thread's processor time that one of so many runs took.
inline double fastestOf(int runs, const std::function<void()>& work) {
    const auto now = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
    };
    double least = INFINITY;
    while (runs-- > 0) {
        const double begin = now();
        work();
        least = std::fmin(least, now() - begin);
    }
    return least;
}

}  // namespace bench
