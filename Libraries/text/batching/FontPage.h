#pragma once

#include <cstdint>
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

/// Rows of about the same length, as many as make the page square.
CharMapResult generateCharacterMapMinimum(const FontPlan& font);

/// Rows of the same number of letters, as wide as the letters' steps.
CharMapResult generateCharacterMap(const FontPlan& font);

/// Draws the new page. `newLetters` gets those that are on it. Empty when there is nothing to draw.
engine::Image drawPage(const FontPlan& font, const CharMapResult& layout,
                       std::map<uint32_t, engine::Glyph>& newLetters);

/// The text of a ".fnt" file.
std::string generateFNTContent(const FontPlan& font, const CharMapResult& layout, const std::string& pageFile,
                               const std::map<uint32_t, engine::Glyph>& newLetters);

}  // namespace mtp
