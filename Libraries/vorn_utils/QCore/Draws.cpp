#include "vorn_utils/QCore/Draws.h"

#include <numeric>

#include "base/Chance.h"

namespace vornutils {

int randomInt(int low, int high) {
    return int(base::chance::integer(low, high));
}

int randomIndexByRatio(const std::vector<int>& weights) {
    const int64_t total = std::accumulate(weights.begin(), weights.end(), int64_t(0));
    if (total <= 0) return 0;
    int64_t drawn = base::chance::integer(0, total - 1);
    int index = 0;
    while (drawn >= weights[size_t(index)]) drawn -= weights[size_t(index++)];
    return index;
}

}  // namespace vornutils
