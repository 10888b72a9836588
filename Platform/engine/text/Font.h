#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/pictures/Texture.h"
#include "engine/values/Geometry.h"
#include "engine/values/Ref.h"

namespace engine {

/// The picture of one character and where it stands.
struct Glyph {
    Rect rect;                       ///< On its page, from the top left, with the size of the upright picture.
    float offsetX = 0, offsetY = 0;  ///< From the pen at the line's top, right and down to the picture's corner.
    int page = 0;
    bool valid = false;
    int advance = 0;
    bool rotated = false;  ///< Lies on its page turned clockwise.
};

/// A glyph on its line or, once a text is laid out, in its label: where the pen stands at the line's top.
struct PlacedGlyph {
    uint32_t id = 0;
    Vec2 pen;
};

/// Anything that a label can draw its text with.
class Font : public Ref {
public:
    virtual float getLineHeight() const = 0;

    /// How wide each character of a text is, in the order in which it is read.
    virtual void measure(std::u32string_view text, std::vector<float>& widths) = 0;

    /// Adds the glyphs of one line, from the left. Answers the line's width. `rightToLeft` is how its paragraph runs.
    virtual float place(std::u32string_view line, bool rightToLeft, std::vector<PlacedGlyph>& glyphs) = 0;

    /// The picture, drawn if it has to be. Not valid when there is nothing to see.
    virtual const Glyph& getGlyph(uint32_t id) = 0;

    /// The picture with an outline around it; not valid in fonts without.
    virtual const Glyph& getOutline(uint32_t id);

    virtual Texture* getPage(int index) = 0;

    /// How many pixels of its pictures fill one unit. Glyphs are measured in pixels, all else in units.
    virtual float getPixelsPerUnit() const { return 1; }
};

}  // namespace engine
