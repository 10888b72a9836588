#pragma once

#include <algorithm>
#include <ctime>
#include <functional>
#include <vector>

namespace bench {

/// In ms, by a clock such as CLOCK_THREAD_CPUTIME_ID.
inline double now(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

inline double timeOf(clockid_t clock, const std::function<void()>& work) {
    const double begin = now(clock);
    work();
    return now(clock) - begin;
}

inline double median(std::vector<double> values) {
    const auto middle = values.begin() + long(values.size() / 2);
    std::ranges::nth_element(values, middle);
    return *middle;
}

/// How many times as long it takes with something as without it. Neighbours are compared, as the machine's load
/// changes.
inline double medianRatio(int pairs, const std::function<double(bool with)>& measure) {
    std::vector<double> ratios(size_t(pairs), 0.);
    for (double& ratio : ratios) {
        const double with = measure(true);
        ratio = with / measure(false);
    }
    return median(std::move(ratios));
}

}  // namespace bench
