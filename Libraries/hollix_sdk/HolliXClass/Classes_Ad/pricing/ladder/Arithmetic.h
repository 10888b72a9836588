#pragma once

#include <string>
#include <vector>

namespace ad {

/// From `start` to below `end`. The step is added again and again, with all the rounding that this brings.
template <class Number>
std::vector<Number> arange(Number start, Number end, Number step) {
    std::vector<Number> values;
    for (Number value = start; value < end; value += step) values.push_back(value);
    return values;
}

/// The value at `x` of the line through the points, which holds its ends. 0 without points, or when they don't pair up.
template <class Number>
Number interpolate(Number x, const std::vector<Number>& xs, const std::vector<Number>& ys) {
    if (xs.empty() || xs.size() != ys.size()) return 0;
    if (!(x > xs.front())) return ys.front();
    if (x >= xs.back()) return ys.back();
    size_t k = 1;
    while (xs[k] < x) ++k;
    if (xs[k] == x) return ys[k];
    return ys[k - 1] + (ys[k] - ys[k - 1]) / (xs[k] - xs[k - 1]) * (x - xs[k - 1]);
}

/// With six digits that count, and zeros in front up to the width.
std::string rt_num2string(double value, int width);

}  // namespace ad
