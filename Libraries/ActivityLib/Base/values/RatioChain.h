#pragma once

#include <algorithm>
#include <vector>

#include "ActivityLib/Base/ALBaseSystem.h"

/// Wins in a row count several times, at darts and in the slot machine.
namespace actlib {

/// The ratio that a won level leads to. The last one stays, and after one that isn't in the chain comes the first.
inline int nextRatio(const std::vector<int>& chain, int ratio) {
    if (chain.empty()) return 1;
    if (ratio == chain.back()) return ratio;
    const auto found = std::ranges::find(chain, ratio);
    return found == chain.end() ? chain.front() : found[1];
}

inline Collected multiplied(Collected collected, int ratio) {
    for (auto& [name, count] : collected) count *= ratio;
    return collected;
}

/// Stores and answers the ratio after a level. A loss drops it to 1.
template <class UserData>
int moveRatio(UserData& data, const std::vector<int>& chain, bool won) {
    const int before = data.getCurrentMagRatio(), after = won ? nextRatio(chain, before) : 1;
    data.setCurrentMagRatio(after);
    data.setNeedUpdateMagRatioDisplayed(!won || after != before);
    return after;
}

}  // namespace actlib
