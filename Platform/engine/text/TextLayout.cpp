/*
 * Turns a text into lines of placed glyphs in two passes. The first measures the whole text once
 * and cuts each paragraph where its widths pass the limit; the second has the font place each line
 * and then moves its glyphs to their alignment. Lines hold positions in the caller's text and
 * ranges in the shared glyph list, so both passes must keep the order of the text.
 */
#include "engine/text/TextLayout.h"

#include <algorithm>

#include "engine/text/Characters.h"

namespace engine {

namespace {

/// Closing marks stay with what they close, opening ones with what they open.
constexpr std::u32string_view NeverFirst =
    U"、。，．・：；？！゛゜ー’”）〕］｝〉》」』】…ぁぃぅぇぉっゃゅょァィゥェォッャュョ!),.:;?]}";
constexpr std::u32string_view NeverLast = U"‘“（〔［｛〈《「『【([{";

// A run of blanks can be left only at its end, so the blanks stay with the line before. Without a
// blank, one side must be CJK and neither mark rule may forbid it.
bool canBreakBetween(char32_t before, char32_t after) {
    if (isBlank(before)) return !isBlank(after);
    if (!isCjk(before) && !isCjk(after)) return false;
    return !isBlank(after) && NeverFirst.find(after) == NeverFirst.npos && NeverLast.find(before) == NeverLast.npos;
}

float shareOf(float room, int alignment) {
    return room * float(alignment) / 2;
}

}  // namespace

void TextLayout::clear() {
    _lines.clear();
    _glyphs.clear();
    _size = {};
}

void TextLayout::layOut(Font& font, std::u32string_view text, const TextStyle& style, const Change& shape,
                        const Change& arrange) {
    clear();
    if (text.empty()) return;
    // The font measures in its own size, so the limit is divided by the scale instead of scaling
    // every width. 0 means no wrapping, and then no widths are measured.
    const float limit = style.wrap ? style.dimensions.width / style.scale : 0;
    if (limit > 0) {
        _widths.clear();
        _line = text;
        // Must keep the number of letters, since the widths are read by positions in the original
        // text.
        shape(_line);
        font.measure(_line, _widths);
    }
    // The "<=" gives a text that ends in a line break its empty last line: "a\n" makes two.
    for (size_t begin = 0; begin <= text.size();) {
        const size_t end = std::min(text.find(U'\n', begin), text.size());
        const size_t first = _lines.size();
        breakParagraph(text, begin, end, limit);
        const bool rightToLeft = runsRightToLeft(text.substr(begin, end - begin));
        for (size_t i = first; i < _lines.size(); ++i) _lines[i].rightToLeft = rightToLeft;
        begin = end + 1;
    }

    float widest = 0;
    for (Line& line : _lines) {
        _line = text.substr(line.begin, line.end - line.begin);
        arrange(_line);
        line.firstGlyph = _glyphs.size();
        line.width = font.place(_line, line.rightToLeft, _glyphs) * style.scale;
        widest = std::max(widest, line.width);
    }
    const float lineStep = font.getLineHeight() * style.scale + style.lineSpacing;
    const float height = lineStep * float(_lines.size()) - style.lineSpacing;
    _size = {style.dimensions.width > 0 ? style.dimensions.width : widest,
             style.dimensions.height > 0 ? style.dimensions.height : height};
    align(style, lineStep, height);
}

void TextLayout::breakParagraph(std::u32string_view text, size_t begin, size_t end, float limit) {
    size_t lastChance = begin;
    float width = 0;
    for (size_t i = begin; limit > 0 && i < end; ++i) {
        if (i > begin && canBreakBetween(text[i - 1], text[i])) lastChance = i;
        width += _widths[i];
        // A first letter wider than the limit stays, so each line takes at least one. Blanks may
        // hang over the edge.
        if (width <= limit + 0.01f || i == begin || isBlank(text[i])) continue;

        // With a limit of 30 and letters of 10, "ab cd" overflows at "c": the line ends before the
        // blank, and counting starts anew at "c".
        const size_t next = lastChance > begin ? lastChance : i;
        size_t last = next;
        while (last > begin && isBlank(text[last - 1])) --last;
        _lines.push_back({begin, last});
        begin = lastChance = next;
        width = 0;
        i = next - 1;
    }
    _lines.push_back({begin, end});
}

void TextLayout::align(const TextStyle& style, float lineStep, float height) {
    // With y upwards, 40 of text centred in 100 starts at 100 − 30 = 70.
    float top = _size.height - shareOf(_size.height - height, int(style.vertical));
    for (size_t i = 0; i < _lines.size(); ++i) {
        const float left = shareOf(_size.width - _lines[i].width, int(style.horizontal));
        const size_t end = i + 1 < _lines.size() ? _lines[i + 1].firstGlyph : _glyphs.size();
        for (size_t glyph = _lines[i].firstGlyph; glyph < end; ++glyph) {
            _glyphs[glyph].pen = Vec2(left, top) + _glyphs[glyph].pen * style.scale;
        }
        top -= lineStep;
    }
}

}  // namespace engine
