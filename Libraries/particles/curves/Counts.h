#pragma once

#include <algorithm>
#include <cstddef>

#include "base/Log.h"

namespace PXS {

/// How many of so many things fit their table. The log tells of the rest.
inline size_t CountThatFits(size_t count, size_t most, const char* things) {
    if (count > most) base::log::warning("particles", "Only %zu of %zu %s count.", most, count, things);
    return std::min(count, most);
}

}  // namespace PXS
