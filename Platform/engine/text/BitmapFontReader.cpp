/*
 * Reads the text form of a bitmap font line by line and writes straight into the font it was
 * given. A line's first word decides what is taken from it, and lines of other kinds are passed
 * over. Pages must come before their glyphs, because a glyph is checked against the pages read so
 * far. The answer is empty, or the end of a sentence that BitmapFont::get logs after the font's
 * name.
 */
#include "engine/text/BitmapFontReader.h"

#include <algorithm>
#include <cmath>

#include "base/Numbers.h"
#include "engine/files/Files.h"

namespace engine {

namespace {

/// The text of a field, with quotes taken off. Empty when the line has none of that name.
std::string_view field(std::string_view line, std::string_view name) {
    size_t at = 0;
    while ((at = line.find(name, at)) != line.npos) {
        const size_t end = at + name.size();
        // The space before and the "=" after make sure that the whole name matches: a search for
        // "x" passes over "xoffset=3".
        if (at > 0 && line[at - 1] == ' ' && end < line.size() && line[end] == '=') {
            std::string_view value = line.substr(end + 1);
            if (!value.starts_with('"')) return value.substr(0, value.find(' '));
            value.remove_prefix(1);
            return value.substr(0, value.find('"'));
        }
        at = end;
    }
    return {};
}

float number(std::string_view line, std::string_view name) {
    return float(base::leadingNumber(field(line, name)));
}

uint32_t character(std::string_view line, std::string_view name) {
    return uint32_t(base::leadingInteger(field(line, name)));
}

Vec2 pair(std::string_view text) {
    // Without a comma this gives the last index, so the second number is read from an empty text.
    // For an empty text the subtraction wraps around, and adding 1 below brings it back to 0.
    const size_t comma = std::min(text.find(','), text.size() - 1);
    return {float(base::leadingNumber(text)), float(base::leadingNumber(text.substr(comma + 1)))};
}

}  // namespace

BitmapFontReader::BitmapFontReader(BitmapFont& font, std::string file, Vec2 imageOffset)
    : _font(font), _file(std::move(file)), _imageOffset(imageOffset) {}

std::string BitmapFontReader::read(std::string_view text) {
    while (!text.empty()) {
        const size_t end = std::min(text.find('\n'), text.size());
        std::string_view line = text.substr(0, end);
        if (line.ends_with('\r')) line.remove_suffix(1);
        readLine(line);
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    // Checked after all lines, and before the general test, so that the log can name the page.
    if (!_missingPage.empty()) return "lacks its page \"" + _missingPage + "\"";
    if (_font._pages.empty() || _font._glyphs.empty() || _font._lineHeight <= 0) return "is no bitmap font";
    return "";
}

void BitmapFontReader::readLine(std::string_view line) {
    if (line.starts_with("info ")) {
        _font._face = field(line, "face");
        _font._size = std::abs(number(line, "size"));
        _font._spacing = pair(field(line, "spacing"));
    } else if (line.starts_with("common ")) {
        _font._lineHeight = number(line, "lineHeight");
        _font._base = number(line, "base");
    } else if (line.starts_with("page ")) {
        readPage(field(line, "file"));
    } else if (line.starts_with("char ")) {
        // Cut before "letter", whose value may itself hold a quote or blank and must not be read
        // as fields.
        readGlyph(line.substr(0, line.find(" letter=")));
    } else if (line.starts_with("kerning ")) {
        // Widened to 64 bits, as shifting a 32-bit value by 32 is undefined.
        const uint64_t first = character(line, "first");
        _font._kernings[first << 32 | character(line, "second")] = number(line, "amount");
    }
}

void BitmapFontReader::readPage(std::string_view file) {
    // The page finder goes first, and a file is looked for only when it has no frame. Pages are
    // numbered by the order of their lines, so one that is missing is still added.
    BitmapFont::Page page{BitmapFont::findPage(_file, std::string(file))};
    if (!page.frame) page.file = Files::get().getFullPathBeside(file, _file);
    if (!page.frame && page.file.empty()) _missingPage = file;
    _font._pages.push_back(std::move(page));
}

void BitmapFontReader::readGlyph(std::string_view line) {
    Glyph glyph;
    glyph.rect = {number(line, "x") + _imageOffset.x, number(line, "y") + _imageOffset.y, number(line, "width"),
                  number(line, "height")};
    glyph.offsetX = number(line, "xoffset");
    glyph.offsetY = number(line, "yoffset");
    glyph.advance = int(number(line, "xadvance"));
    glyph.page = int(number(line, "page"));
    glyph.valid = glyph.page >= 0 && size_t(glyph.page) < _font._pages.size();
    // A glyph on an unknown page is left out, so getGlyph treats it as lacking.
    if (!glyph.valid) return;
    if (const SpriteFrame* frame = _font._pages[size_t(glyph.page)].frame.get()) follow(glyph, *frame);
    _font._glyphs[character(line, "id")] = glyph;
}

void BitmapFontReader::follow(Glyph& glyph, const SpriteFrame& frame) {
    const Rect& there = frame.getRect();
    const Size whole = frame.getOriginalSize();
    // How much was trimmed off the left and top. The frame's offset is from centre to centre with
    // y upwards, hence the minus. A whole of 100 by 100, a rest of 80 by 60 and an offset of (5,
    // -10) give (15, 30).
    const Vec2 trimmed((whole.width - there.size.width) / 2 + frame.getOffset().x,
                       (whole.height - there.size.height) / 2 - frame.getOffset().y);
    // The glyph's place in the trimmed picture, then cut to its edges. Continuing the example, a
    // glyph of 20 by 20 at (10, 40) lands at (-5, 10); its left 5 pixels are gone, so it becomes
    // 15 wide and offsetX grows by 5 to keep the rest in place.
    const Vec2 wanted = glyph.rect.origin - trimmed;
    const float left = std::max(wanted.x, 0.f), top = std::max(wanted.y, 0.f);
    const float right = std::min(wanted.x + glyph.rect.size.width, there.size.width);
    const float bottom = std::min(wanted.y + glyph.rect.size.height, there.size.height);

    glyph.offsetX += left - wanted.x;
    glyph.offsetY += top - wanted.y;
    // A glyph wholly inside the trimmed border gets a side of 0, not a negative one.
    glyph.rect.size = {std::max(right - left, 0.f), std::max(bottom - top, 0.f)};
    glyph.rotated = frame.isRotated();
    // In a turned frame x runs from the picture's bottom edge and y from its left. In the example
    // that adds (60 - 30, 0), against (0, 10) unturned. The size stays in unturned terms.
    glyph.rect.origin = there.origin + (glyph.rotated ? Vec2(there.size.height - bottom, left) : Vec2(left, top));
}

}  // namespace engine
