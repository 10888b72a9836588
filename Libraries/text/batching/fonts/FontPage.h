#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/pictures/Image.h"
#include "engine/text/Font.h"

namespace mtp {

/// What a smaller bitmap font is made of. Plain values, so that a worker can make it.
struct FontPlan {
    std::string face;
    float size = 0, lineHeight = 0, base = 0;
    int spacingX = 0, spacingY = 0;
    std::map<uint32_t, engine::Glyph> letters;  ///< As they lie on the old pages.
    std::map<int, std::string> pages;           ///< The old pages' pictures.
};

/// Where letters go on a new page.
struct CharMapResult {
    std::vector<std::vector<uint32_t>> lines;
    int width = 0, height = 0;
};

using Letters = std::map<uint32_t, engine::Glyph>;

/// Gives each letter its place on the new page and lets `put` bring it there, from where it lay. One for which that
/// answers false is left out and takes no room.
using PutLetter = std::function<bool(const engine::Glyph& old, int x, int y)>;
Letters placeLetters(const FontPlan& font, const CharMapResult& layout, const PutLetter& put);

/// Draws the new page. `newLetters` gets those that are on it. Empty when there is nothing to draw.
engine::Image drawPage(const FontPlan& font, const CharMapResult& layout, Letters& newLetters);

}  // namespace mtp
