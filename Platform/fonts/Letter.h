#pragma once

#include <cstdint>
#include <vector>

#include "fonts/Face.h"

namespace fonts {

/// Text is scaled with its scene, so a grid that letters could be fitted to is not known.
inline constexpr int LoadFlags = FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP;

/// How much of each pixel a letter covers, the top row first.
struct Letter {
    int width = 0, height = 0;
    int left = 0, top = 0;  ///< From the pen on the base line to the upper left corner, right and up.
    std::vector<uint8_t> coverage;
};

/// Draws a glyph in the size that the face has now, widened by an outline on all sides, and both so many times larger.
/// Empty when there is nothing to see.
Letter draw(const Face& face, uint32_t glyph, int outlineSize = 0, float scale = 1);

}  // namespace fonts
