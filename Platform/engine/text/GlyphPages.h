#pragma once

#include <vector>

#include "engine/text/Font.h"

namespace engine {

/// Textures that fill up with the pictures of glyphs, row by row.
class GlyphPages {
public:
    /// Pages hold some dozen glyphs of this height.
    explicit GlyphPages(float glyphHeight);

    /// Copies coverage, a byte for each pixel, into white and sets the glyph's page and rectangle.
    void add(Glyph& glyph, int width, int height, const uint8_t* coverage, int bytesPerRow);

    Texture* getPage(int index) const;

private:
    bool findRoom(int width, int height);

    int _side;
    std::vector<RefPtr<Texture>> _pages;
    int _x = 0, _y = 0, _rowHeight = 0;
};

}  // namespace engine
