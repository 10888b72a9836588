/*
 * Scores ladders of price positions and finds good ones in two ways: by splitting the range at its
 * best single rung, level by level, or by scoring the candidates that an iterator hands out. Both
 * compare costs from the same sum.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/LadderCosts.h"

#include <algorithm>
#include <limits>

#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/ADSAIterator.h"

namespace ad {

// Only differences of the curve count, so a constant in it cancels out. With prices 1, 2, 3 and
// curve 1, 0.6, 0.2, the ladder {1} from 0 to 2 costs -(1 * 0.4 + 2 * 0.4) = -1.2.
double LadderCosts::_lambdaFunction_2(std::span<const int> ladder, int a, int b) const {
    double earned = 0;
    int rung = a;
    const auto climbTo = [&](int next) {
        earned += _prices[rung] * (_curve[rung] - _curve[next]);
        rung = next;
    };
    std::ranges::for_each(ladder, climbTo);
    climbTo(b);
    return -earned;
}

int LadderCosts::_oneResultMC(int a, int b) const {
    std::vector<double> costs;
    for (int d = a; d <= b; ++d) costs.push_back(_lambdaFunction_1(d, a, b));
    return costs.empty() ? -1 : a + _getMinIndex(costs);
}

// From level 1 to depth 3 this appends 1 + 2 + 4 = 7 rungs, in an order that never falls.
void LadderCosts::_calculatRequestPricesIterative(std::vector<int>& out, int a, int b, int depth, int level) const {
    const int split = _oneResultMC(a, b);
    if (split < 0) return;
    if (level < depth) _calculatRequestPricesIterative(out, a, split, depth, level + 1);
    out.push_back(split);
    if (level < depth) _calculatRequestPricesIterative(out, split, b, depth, level + 1);
}

std::vector<int> LadderCosts::findCheapest(ADSAIterator& candidates, int a, int b) const {
    std::vector<int> cheapest;
    double lowest = std::numeric_limits<double>::max();
    while (candidates.hasNext()) {
        std::vector<int> ladder = candidates.getNextVector();
        if (ladder.empty()) continue;
        if (const double cost = _lambdaFunction_2(ladder, a, b); cost < lowest) {
            lowest = cost;
            cheapest = std::move(ladder);
        }
    }
    return cheapest;
}

int LadderCosts::_getMinIndex(const std::vector<double>& values) {
    return int(std::ranges::min_element(values) - values.begin());
}

}  // namespace ad
