// What it costs to play a level, against what it may cost. Ends with 1 when something takes more.

#include <algorithm>
#include <cstdio>

#include "Measures.h"

namespace {

constexpr int Runs = 4;  // the least counts, since all else is disturbance

bool isWithin(const char* what, double value, double limit, const char* unit) {
    const bool fits = value <= limit;
    std::printf("%-55s %8.2f %-2s of %g%s\n", what, value, unit, limit, fits ? "" : "   TOO MUCH");
    std::fflush(stdout);
    return fits;
}

/// The least of several runs, value by value. A level that can't be played is slower than any limit.
std::vector<double> measure(const std::function<std::vector<double>()>& run) {
    std::vector<double> least = run();
    for (int i = 1; i < Runs; ++i) {
        const std::vector<double> next = run();
        least.resize(std::min(least.size(), next.size()));
        for (size_t k = 0; k < least.size(); ++k) least[k] = std::min(least[k], next[k]);
    }
    return least.empty() ? std::vector<double>(4, INFINITY) : least;
}

}  // namespace

int main() {
    using measures::Rest;
    bool fits = true;
    for (const int level : {2, 19, 24}) {
        char what[60];
        std::snprintf(what, sizeof what, "level %d opens", level);
        fits &= isWithin(what, measure([=] { return measures::openLevel(level); })[0], 300, "ms");
    }
    const std::vector<double> rest = measure(measures::restInLevel);
    fits &= isWithin("a frame of 20 x 20 cells at rest, without the driver", rest[Rest::Time], 2, "ms");
    fits &= isWithin("its allocations", rest[Rest::Allocations], 0, "");
    fits &= isWithin("its draw calls", rest[Rest::DrawCalls], 30, "");
    fits &= isWithin("frames until a touch is answered", rest[Rest::FramesToAnswer], 1, "");
    const std::vector<double> flight = measure(measures::sendSixtyGems);
    fits &= isWithin("the longest frame while sixty gems fly off", *std::ranges::max_element(flight), 8, "ms");
    return fits ? 0 : 1;
}
