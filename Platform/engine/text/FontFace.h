#pragma once

#include <string>

#include <ft2build.h>
#include FT_FREETYPE_H

namespace engine {

/// A font file that is open, once for all sizes.
class FontFace {
public:
    /// Lives as long as the program. Null, with one log line, when the file is no font.
    static FontFace* open(const std::string& file, int index = 0);

    /// The font file of that name, or else the system's font that comes closest to it. There is always some font.
    static FontFace* openByName(const std::string& name);

    /// One of the system's fonts that has this character, or null.
    static FontFace* openFor(char32_t point);

    FT_Face get() const { return _face; }
    bool has(char32_t point) const { return FT_Get_Char_Index(_face, point) != 0; }

private:
    FontFace() = default;

    std::string _bytes;
    FT_Face _face = nullptr;
};

}  // namespace engine
