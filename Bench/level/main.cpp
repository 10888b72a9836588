// What it costs to play a level, against what it may cost. Ends with 1 when something takes more.

#include <algorithm>
#include <cstdio>

#include "../Verdicts.h"
#include "Measures.h"

namespace {

constexpr int Runs = 4;  // the least counts, since all else is disturbance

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
    for (const int level : {2, 19, 24}) {
        char what[60];
        std::snprintf(what, sizeof what, "level %d opens", level);
        bench::atMost(what, measure([=] { return measures::openLevel(level); })[0], 300, "ms");
    }
    const std::vector<double> rest = measure(measures::restInLevel);
    bench::atMost("a frame of 20 x 18 cells at rest, without the driver", rest[Rest::Time], 2, "ms");
    bench::atMost("its allocations", rest[Rest::Allocations], 0);
    bench::atMost("its draw calls", rest[Rest::DrawCalls], 30);
    bench::atMost("frames until a touch is answered", rest[Rest::FramesToAnswer], 1);
    const std::vector<double> flight = measure(measures::sendSixtyGems);
    bench::atMost("the longest frame while sixty gems fly off", *std::ranges::max_element(flight), 8, "ms");
    return bench::hasFailed;
}
