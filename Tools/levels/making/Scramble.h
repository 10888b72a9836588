#pragma once

#include <cstdint>

#include "levels/making/LevelText.h"

namespace levels {

/// Lays the gems anew: the finished picture, in which so many pairs of patches have changed places. A patch is of one
/// colour and has up to eight cells. Fewer pairs when the picture has no more. The same seed gives the same gems.
void scramble(LevelText& level, uint32_t seed, int exchanges);

}  // namespace levels
