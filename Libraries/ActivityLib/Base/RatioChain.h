#pragma once

#include <algorithm>
#include <vector>

namespace actlib {

/// The ratio that a won level leads to. The last one stays, and after one that isn't in the chain comes the first.
inline int nextRatio(const std::vector<int>& chain, int ratio) {
    if (chain.empty()) return 1;
    if (ratio == chain.back()) return ratio;
    const auto found = std::ranges::find(chain, ratio);
    return found == chain.end() ? chain.front() : found[1];
}

}  // namespace actlib
