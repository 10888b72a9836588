#pragma once

#include <algorithm>
#include <limits>
#include <vector>

#include "base/Chance.h"

namespace Vellora {

/// Brings a list into an order of chance.
template <class T>
void shuffle(std::vector<T>& list) {
    for (size_t i = list.size(); i > 1; --i)
        std::swap(list[i - 1], list[size_t(base::chance::integer(0, int64_t(i) - 1))]);
}

}  // namespace Vellora
