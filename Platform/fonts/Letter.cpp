#include "fonts/Letter.h"

#include <algorithm>

#include FT_GLYPH_H
#include FT_STROKER_H

namespace fonts {

namespace {

void widen(FT_Glyph& shape, int outlineSize) {
    FT_Stroker stroker = nullptr;
    if (FT_Stroker_New(shape->library, &stroker) != 0) return;
    FT_Stroker_Set(stroker, outlineSize * 64, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph_StrokeBorder(&shape, stroker, false, true);
    FT_Stroker_Done(stroker);
}

void enlarge(FT_Glyph shape, float scale) {
    const auto factor = FT_Fixed(scale * 0x10000);
    FT_Matrix matrix{factor, 0, 0, factor};
    FT_Glyph_Transform(shape, &matrix, nullptr);
}

}  // namespace

Letter draw(const Face& face, uint32_t glyph, int outlineSize, float scale) {
    Letter letter;
    FT_Glyph shape = nullptr;
    if (FT_Load_Glyph(face.get(), glyph, LoadFlags) != 0 || FT_Get_Glyph(face.get()->glyph, &shape) != 0) return letter;
    if (outlineSize > 0) widen(shape, outlineSize);
    if (scale != 1) enlarge(shape, scale);
    if (FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(shape);
        const FT_Bitmap& bitmap = drawn->bitmap;
        letter = {int(bitmap.width), int(bitmap.rows), drawn->left, drawn->top, {}};
        letter.coverage.resize(size_t(bitmap.width) * bitmap.rows);
        for (unsigned y = 0; y < bitmap.rows; ++y) {
            std::copy_n(bitmap.buffer + int(y) * bitmap.pitch, bitmap.width, letter.coverage.data() + y * bitmap.width);
        }
    }
    FT_Done_Glyph(shape);
    return letter;
}

}  // namespace fonts
