#include "engine/text/GlyphPages.h"

#include <algorithm>

#include "engine/pictures/Image.h"

namespace engine {

namespace {

/// Clear pixels around each glyph, so that neighbours don't bleed into it. They belong to its picture: without them,
/// thin strokes vanish between the pixels of a small window.
constexpr int Gap = 1;

/// Rows of the first page, by which each further one grows until it is square.
constexpr int FirstRows = 4;
constexpr int LettersInRow = 12;

}  // namespace

GlyphPages::GlyphPages(float size) : _width(std::clamp(int(size * LettersInRow), 128, 2048)) {}

bool GlyphPages::findRoom(int width, int height) {
    if (width > _width || height > _width) return false;
    if (_x + width > _width) {
        _x = 0;
        _y += _rowHeight;
        _rowHeight = 0;
    }
    if (_pages.empty() || _y + height > _pages.back()->getPixelsHigh()) {
        const int rows = std::min(FirstRows * (int(_pages.size()) + 1), LettersInRow);
        RefPtr<Texture> page = Texture::create(Image(_width, std::max(_width * rows / LettersInRow, height)));
        if (!page) return false;
        _pages.push_back(std::move(page));
        _x = _y = _rowHeight = 0;
    }
    return true;
}

void GlyphPages::add(Glyph& glyph, const fonts::Letter& letter) {
    const int width = letter.width + 2 * Gap, height = letter.height + 2 * Gap;
    glyph.valid = !letter.coverage.empty() && findRoom(width, height);
    if (!glyph.valid) return;

    std::string pixels;
    for (const uint8_t covered : letter.coverage) pixels.append(4, char(covered));
    _pages.back()->update(
        _x + Gap, _y + Gap,
        Image::fromPixels(letter.width, letter.height, Image::Format::RGBA8888, std::move(pixels), true));
    glyph.page = int(_pages.size()) - 1;
    glyph.rect = {float(_x), float(_y), float(width), float(height)};
    glyph.offsetX -= Gap;
    glyph.offsetY -= Gap;
    _x += width;
    _rowHeight = std::max(_rowHeight, height);
}

Texture* GlyphPages::getPage(int index) const {
    return index >= 0 && size_t(index) < _pages.size() ? _pages[size_t(index)].get() : nullptr;
}

}  // namespace engine
