#pragma once

#include <span>
#include <vector>

class ADSAIterator;

namespace ad {

/// What a ladder between the positions `a` and `b` is expected to earn, negated: each rung earns its floor from the
/// bids that reach it and not the next. Lower is better, and of equals the first wins.
class LadderCosts {
public:
    /// For each position its floor, and the chance that a bid reaches it, give or take a constant.
    LadderCosts(std::span<const float> prices, std::vector<double> curve) : _prices(prices), _curve(std::move(curve)) {}

    /// Of one rung `d`, and of a ladder.
    double _lambdaFunction_1(int d, int a, int b) const { return _lambdaFunction_2({&d, 1}, a, b); }
    double _lambdaFunction_2(std::span<const int> ladder, int a, int b) const;

    /// The best single rung; -1 when `a` lies above `b`.
    int _oneResultMC(int a, int b) const;
    /// Appends the best rung, between the best of both its sides down to `depth`. Rungs may repeat.
    void _calculatRequestPricesIterative(std::vector<int>& out, int a, int b, int depth, int level) const;
    /// Empty without candidates.
    std::vector<int> findCheapest(ADSAIterator& candidates, int a, int b) const;

    /// 0 for an empty list.
    static int _getMinIndex(const std::vector<double>& values);

private:
    std::span<const float> _prices;
    std::vector<double> _curve;
};

}  // namespace ad
