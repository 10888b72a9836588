/*
 * Lays out the letters of a smaller bitmap font, copies them from the old pages onto one new page
 * and writes the font's text. A layout step turns the plan into rows and a page size; placeLetters
 * walks those rows and offers each letter to a callback, which brings it over or refuses it. The
 * accepted letters, with their new places, then go into the text. Layout and placement must agree
 * on spacing, since nothing checks that a letter fits the new page.
 */
#include "text/batching/fonts/FontPage.h"

#include <algorithm>
#include <cmath>

#include "base/Texts.h"
#include "base/Utf8.h"
#include "text/batching/fonts/VornFontTool.h"

namespace mtp {
namespace {

using base::format;
using engine::Glyph;
using engine::Image;

/// A letter that lies turned on the old page stands upright on the new one. False when it reaches beyond the page.
bool copyLetter(const Image& page, const Glyph& glyph, Image& target, int x, int y) {
    // The rect keeps the upright size even for a turned letter, so its sides are exchanged to find
    // its extent on the old page: 30 by 10 covers 10 by 30 there.
    const int left = int(glyph.rect.minX()), top = int(glyph.rect.minY());
    const int width = int(glyph.rect.size.width), height = int(glyph.rect.size.height);
    const int right = left + (glyph.rotated ? height : width), bottom = top + (glyph.rotated ? width : height);
    if (!page || left < 0 || top < 0 || right > page.getWidth() || bottom > page.getHeight()) return false;
    for (int row = 0; row < height; ++row) {
        for (int column = 0; column < width; ++column) {
            // A turned letter was stored clockwise, so its upright top row runs down the rightmost
            // column. With a height of 2, row 0 is read from column left + 1 and row 1 from column
            // left.
            const uint8_t* source = glyph.rotated ? page.getPixel(left + height - 1 - row, top + column)
                                                  : page.getPixel(left + column, top + row);
            uint8_t* pixel = target.getPixel(x + column, y + row);
            std::copy_n(source, page.getBytesPerPixel(), pixel);
            // An old page without alpha has none to copy, so the letter's pixels are made opaque
            // here.
            if (!page.hasAlpha()) pixel[3] = 255;
        }
    }
    return true;
}

}  // namespace

size_t VornFontTool::getMinLineWidthIndex(const std::vector<float>& widths) {
    return size_t(std::ranges::min_element(widths) - widths.begin());
}

CharMapResult VornFontTool::generateCharacterMapMinimum(const FontPlan& font) {
    // Rounded up, so 5 letters get 3 rows. Each letter goes to the row that is shortest so far:
    // widths 10, 6, 5 and 4 in two rows end as 10 + 4 and 6 + 5.
    const auto count = size_t(std::ceil(std::sqrt(double(font.letters.size()))));
    CharMapResult result{std::vector<std::vector<uint32_t>>(count)};
    std::vector<float> widths(count, 0.f);
    int tallest = 0;
    for (const auto& [point, glyph] : font.letters) {
        const size_t shortest = getMinLineWidthIndex(widths);
        result.lines[shortest].push_back(point);
        widths[shortest] += glyph.rect.size.width;
        tallest = std::max(tallest, int(std::ceil(glyph.rect.size.height)));
    }
    // Each letter brings the gap on its left, and the last one ends at the page's edge: two
    // letters 10 and 4 wide with a spacing of 2 need 18.
    for (size_t i = 0; i < count; ++i)
        result.width =
            std::max(result.width, int(widths[i]) + font.spacingX * int(std::max<size_t>(result.lines[i].size(), 1)));
    result.height = font.spacingY * int(count + 1) + tallest * int(count);
    return result;
}

CharMapResult VornFontTool::generateCharacterMap(const FontPlan& font) {
    const auto perLine = size_t(std::ceil(std::sqrt(double(font.letters.size()))));
    CharMapResult result;
    int width = 0, tallest = 0;
    for (const auto& [point, glyph] : font.letters) {
        // A new row begins when the last one is full: 5 letters make rows of 3 and 2.
        if (result.lines.empty() || result.lines.back().size() == perLine) {
            result.lines.emplace_back();
            width = 0;
        }
        result.lines.back().push_back(point);
        result.width = std::max(result.width, width += glyph.advance + font.spacingX);
        tallest = std::max(tallest, int(std::ceil(glyph.rect.size.height)));
    }
    const int lines = int(result.lines.size());
    result.height = font.spacingY * (lines + 1) + tallest * lines;
    return result;
}

Letters placeLetters(const FontPlan& font, const CharMapResult& layout, const PutLetter& put) {
    Letters placed;
    int y = font.spacingY;
    for (const std::vector<uint32_t>& line : layout.lines) {
        int x = font.spacingX;
        for (const uint32_t point : line) {
            Glyph glyph = font.letters.at(point);
            // The callback needs the old rect and rotation, so both are replaced only afterwards.
            if (!put(glyph, x, y)) continue;
            glyph.rect.origin = {float(x), float(y)};
            glyph.rotated = false;
            placed[point] = glyph;
            x += int(glyph.rect.size.width) + font.spacingX;
        }
        // Undoes the height formula of both layouts: 3 rows with spacing 2 and a tallest letter of
        // 20 make a height of 68, and (68 - 2) / 3 gives back the step of 22.
        y += (layout.height - font.spacingY) / int(layout.lines.size());
    }
    return placed;
}

Image drawPage(const FontPlan& font, const CharMapResult& layout, Letters& newLetters) {
    Image page(layout.width, layout.height);
    if (!page) return page;
    std::map<int, Image> oldPages;
    for (const auto& [index, file] : font.pages) oldPages[index] = Image::fromFile(file);
    newLetters = placeLetters(
        font, layout, [&](const Glyph& old, int x, int y) { return copyLetter(oldPages[old.page], old, page, x, y); });
    return page;
}

std::string VornFontTool::generateFNTContent(const FontPlan& font, const CharMapResult& layout,
                                             const std::string& pageFile, const Letters& newLetters) {
    std::string text = "info face=\"" + (font.face.empty() ? "Generated" : font.face) + "\"";
    text += format(
        " size=%g bold=1 italic=0 charset=\"\" unicode=0 stretchH=100 smooth=1 aa=1 padding=0,0,0,0"
        " spacing=%d,%d\n",
        font.size, font.spacingX, font.spacingY);
    text += format("common lineHeight=%g base=%g scaleW=%d scaleH=%d pages=1 packed=0\n", font.lineHeight, font.base,
                   layout.width, layout.height);
    text += "page id=0 file=\"" + pageFile + "\"\n";
    text += format("chars count=%zu\n", font.letters.size());
    for (const auto& [point, glyph] : newLetters) {
        const engine::Rect& rect = glyph.rect;
        text +=
            format("char id=%u x=%d y=%d width=%d height=%d xoffset=%d yoffset=%d xadvance=%d page=0 chnl=0 letter=\"",
                   point, int(rect.minX()), int(rect.minY()), int(rect.size.width), int(rect.size.height),
                   int(glyph.offsetX), int(glyph.offsetY), glyph.advance);
        base::appendUtf8(text, point);
        text += "\"\n";
    }
    return text + "kernings count=0\n";
}

}  // namespace mtp
