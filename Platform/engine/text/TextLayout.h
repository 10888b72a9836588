#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/text/Font.h"

namespace engine {

enum class HorizontalAlignment { Left, Center, Right };
enum class VerticalAlignment { Top, Center, Bottom };

/// How a text fills its place.
struct TextStyle {
    Size dimensions;  ///< 0 leaves a side to the text.
    HorizontalAlignment horizontal = HorizontalAlignment::Left;
    VerticalAlignment vertical = VerticalAlignment::Top;
    bool wrap = true;  ///< Breaks lines at the given width.
    float lineSpacing = 0;
    float scale = 1;  ///< Of the font's own size.
};

/// Breaks a text into lines and puts every glyph in its place. Made once and used again, it needs no new memory.
class TextLayout {
public:
    using Change = std::function<void(std::u32string& text)>;

    /// `shape` may exchange letters of the whole text, one for one, for finding the breaks. `arrange` may change a
    /// broken line before it is drawn from left to right.
    void layOut(Font& font, std::u32string_view text, const TextStyle& style, const Change& shape,
                const Change& arrange);
    void clear();

    const Size& getSize() const { return _size; }
    size_t getLineCount() const { return _lines.size(); }

    /// Pens stand in the label's own space, y upwards.
    const std::vector<PlacedGlyph>& getGlyphs() const { return _glyphs; }

private:
    struct Line {
        size_t begin, end;      ///< In the text.
        size_t firstGlyph = 0;  ///< The last ends where the next begins.
        float width = 0;
        bool rightToLeft = false;
    };

    void breakParagraph(std::u32string_view text, size_t begin, size_t end, float limit);
    void align(const TextStyle& style, float lineStep, float height);

    std::vector<Line> _lines;
    std::vector<PlacedGlyph> _glyphs;
    std::vector<float> _widths;
    std::u32string _line;
    Size _size;
};

}  // namespace engine
