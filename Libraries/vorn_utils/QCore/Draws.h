#pragma once

#include <vector>

namespace vornutils {

/// From `low` to `high`, both included; `low` when `high` is below it.
int randomInt(int low, int high);

/// An index, drawn as often as its weight says. 0 when there is no weight.
int randomIndexByRatio(const std::vector<int>& weights);

}  // namespace vornutils
