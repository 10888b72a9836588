#include "Accents.h"

#include <algorithm>
#include <cmath>
#include <string_view>

using fonts::Letter;

namespace {

constexpr struct Accent {
    char32_t sign;
    float scale;  ///< Some signs are made to stand alone, and are too large above a letter.
    bool isBelow;
    std::u32string_view letters, bases;
} Accents[] = {
    {U'`', 1, false, U"àèìòùÀÈÌÒÙ", U"aeıouAEIOU"},     {U'´', 1, false, U"áéíóúÁÉÍÓÚ", U"aeıouAEIOU"},
    {U'^', 0.75f, false, U"âêîôûÂÊÎÔÛ", U"aeıouAEIOU"}, {U'¨', 1, false, U"äëïöüÄËÏÖÜ", U"aeıouAEIOU"},
    {U'~', 0.75f, false, U"ãñõÃÑÕ", U"anoANO"},         {U'¸', 1, true, U"çÇ", U"cC"},
};

Letter draw(const fonts::Face& face, char32_t point, int outline, float scale = 1) {
    return fonts::draw(face, FT_Get_Char_Index(face.get(), point), int(std::lround(float(outline) / scale)), scale);
}

Letter unite(const Letter& a, const Letter& b) {
    Letter both{.left = std::min(a.left, b.left), .top = std::max(a.top, b.top)};
    both.width = std::max(a.left + a.width, b.left + b.width) - both.left;
    both.height = both.top - std::min(a.top - a.height, b.top - b.height);
    both.coverage.resize(size_t(both.width * both.height));
    for (const Letter* part : {&a, &b}) {
        for (int i = 0; i < part->width * part->height; ++i) {
            const int column = part->left - both.left + i % part->width, row = both.top - part->top + i / part->width;
            uint8_t& pixel = both.coverage[size_t(row * both.width + column)];
            pixel = std::max(pixel, part->coverage[size_t(i)]);
        }
    }
    return both;
}

}  // namespace

std::optional<Accented> composeAccented(const fonts::Face& face, char32_t point, int outline) {
    for (const Accent& accent : Accents) {
        const size_t index = accent.letters.find(point);
        if (index == accent.letters.npos || !face.has(accent.bases[index]) || !face.has(accent.sign)) continue;
        const Letter base = draw(face, accent.bases[index], outline);
        Letter sign = draw(face, accent.sign, outline, accent.scale);
        const int gap = face.get()->size->metrics.y_ppem / 14, overlap = 2 * outline + 1;
        sign.left = base.left + (base.width - sign.width) / 2;
        sign.top = accent.isBelow ? base.top - base.height + overlap + 1 : base.top + sign.height + gap - overlap;
        return Accented{accent.bases[index], unite(base, sign)};
    }
    return std::nullopt;
}
