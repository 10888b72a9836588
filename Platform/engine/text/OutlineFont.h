#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/text/GlyphPages.h"
#include "fonts/Face.h"

namespace engine {

/// A font file or system font in one size, whose glyphs are drawn when they are first seen.
///
/// What the file lacks comes from the system's other fonts. Scripts such as Arabic are shaped and ordered.
class OutlineFont : public Font {
public:
    /// One object for the same arguments, as long as somebody holds it. `name` is a file or a system font's name.
    /// Null only when there is no font at all.
    static RefPtr<OutlineFont> get(const std::string& name, float size, int outlineSize = 0);
    ~OutlineFont() override;

    float getLineHeight() const override { return _lineHeight; }
    void measure(std::u32string_view text, std::vector<float>& widths) override;
    /// The width is even and whole, so that a label in the middle of something stays sharp.
    float place(std::u32string_view line, bool rightToLeft, std::vector<PlacedGlyph>& glyphs) override;
    const Glyph& getGlyph(uint32_t id) override;
    const Glyph& getOutline(uint32_t id) override;
    Texture* getPage(int index) override { return _pages.getPage(index); }
    float getPixelsPerUnit() const override { return _pixelsPerUnit; }

private:
    /// One of the files that this font takes its glyphs from, in this font's size.
    struct Source {
        fonts::Face* face;
        FT_Size size;
    };
    /// A glyph's id tells its source in the upper 8 bits and its number in that file below.
    struct Character {
        uint32_t id = 0;
        float advance = 0;
    };

    OutlineFont(fonts::Face* face, float size, int outlineSize, float pixelsPerUnit);

    uint32_t addSource(fonts::Face* face);
    uint32_t findSource(char32_t point);
    const Character& getCharacter(char32_t point);
    float getKerning(const Character& left, const Character& right) const;

    /// Calls `take(glyph, advance, offset, position in the text)` for each glyph, from the left.
    template <class Function>
    bool shape(std::u32string_view text, bool rightToLeft, Function take);

    float toPixel(float x) const;
    Glyph draw(uint32_t id, int outlineSize);

    std::string _key;
    const float _size;
    const int _outlineSize;
    const float _pixelsPerUnit;
    float _ascent = 0, _lineHeight = 0;
    std::vector<Source> _sources;
    std::unordered_map<char32_t, Character> _characters;
    std::unordered_map<uint32_t, Glyph> _glyphs, _outlines;
    GlyphPages _pages;
};

}  // namespace engine
