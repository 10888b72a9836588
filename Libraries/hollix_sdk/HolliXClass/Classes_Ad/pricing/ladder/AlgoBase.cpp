/*
 * Holds the repair that makes a ladder rise strictly within its range, and the setup of the house
 * ads' algorithm.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/AlgoBase.h"

#include <algorithm>

#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/Arithmetic.h"

namespace ad {

void AlgoBase::_genValidResult(std::vector<int>& ladder, int min, int max) {
    if (ladder.empty()) {
        ladder = getFallbackLadder();
    } else if (max - min < std::ssize(ladder)) {
        ladder = arange(min, max + 1, 1);
    } else {
        // Pushes rungs up, caps the last, then pushes back down. With a range of 3 to 5, {4, 4, 4}
        // becomes {4, 5, 6} and then {3, 4, 5}.
        for (size_t i = 1; i < ladder.size(); ++i) ladder[i] = std::max(ladder[i], ladder[i - 1] + 1);
        ladder.back() = std::min(ladder.back(), max);
        for (size_t i = ladder.size() - 1; i > 0; --i) ladder[i - 1] = std::min(ladder[i - 1], ladder[i] - 1);
    }
}

void StrategyAlgorithmHollix::init(AdShowType showType, const std::string& poolName) {
    _showType = showType;
    _poolName = poolName;
}

}  // namespace ad
