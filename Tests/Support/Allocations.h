#pragma once

#include <cstddef>

namespace tests {

/// How often this program has asked for memory with `new` on this thread. Steady frames ask for none.
size_t countAllocations();

}  // namespace tests
