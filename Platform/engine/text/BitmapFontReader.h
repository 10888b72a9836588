#pragma once

#include <string>
#include <string_view>

#include "engine/text/BitmapFont.h"

namespace engine {

/// Reads ".fnt" files: lines of a keyword and fields such as `id=65`. The last field of a character, `letter="…"`, may
/// hold quotes and blanks as they are.
class BitmapFontReader {
public:
    BitmapFontReader(BitmapFont& font, std::string file, Vec2 imageOffset);

    /// Empty, or what is wrong.
    std::string read(std::string_view text);

private:
    void readLine(std::string_view line);
    void readPage(std::string_view file);
    void readGlyph(std::string_view line);

    /// Moves a glyph to where the page's picture stands now, without what was trimmed off.
    static void follow(Glyph& glyph, const SpriteFrame& frame);

    BitmapFont& _font;
    std::string _file;
    Vec2 _imageOffset;
    std::string _missingPage;
};

}  // namespace engine
