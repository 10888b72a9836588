#pragma once

#include <vector>

#include "engine/text/Font.h"
#include "fonts/Letter.h"

namespace engine {

/// Textures that fill up with the pictures of glyphs, row by row.
class GlyphPages {
public:
    /// Larger ones find no room.
    static constexpr float LargestLetter = 1024;

    /// The first page has room for the letters of most languages in this size; the others are larger.
    explicit GlyphPages(float size);

    /// Copies a letter in white, sets the glyph's page and rectangle, and moves its offset by the clear edge around it.
    /// The glyph is not valid when the letter is empty or there is no room.
    void add(Glyph& glyph, const fonts::Letter& letter);

    Texture* getPage(int index) const;

private:
    bool findRoom(int width, int height);

    int _width;
    std::vector<RefPtr<Texture>> _pages;
    int _x = 0, _y = 0, _rowHeight = 0;
};

}  // namespace engine
