#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/values/Geometry.h"
#include "engine/values/Ref.h"

namespace engine {

class SpriteFrame;
class Texture;

/// One character of a font and where its picture stands.
struct Glyph {
    Rect rect;                       ///< On its page, from the top left.
    float offsetX = 0, offsetY = 0;  ///< From the pen and the line's top to the picture's top left corner.
    int page = 0;
    bool valid = false;
    float advance = 0;
    bool rotated = false;  ///< Stands clockwise on its page; `rect` has the upright size.
};

/// A font of ready pictures, from a ".fnt" file with its pages.
class BitmapFont : public Ref {
public:
    /// The same object for the same file and offset. Null, with a log line, when it can't be read.
    static BitmapFont* get(const std::string& file, Vec2 imageOffset = {});

    /// What `get` holds for a file and offset, without loading. Null when it holds none.
    static BitmapFont* find(const std::string& file, Vec2 imageOffset = {});
    /// Forgets a font, which goes with its last label. False when there was none.
    static bool release(const std::string& file, Vec2 imageOffset = {});
    static void releaseAll();

    /// Asked for each page's picture before the file is loaded. The frame may be trimmed and turned.
    using PageFinder = std::function<SpriteFrame*(const std::string& fontFile, const std::string& page)>;
    static void setPageFinder(PageFinder finder);

    const std::string& getFace() const { return _face; }
    float getSize() const { return _size; }
    Vec2 getSpacing() const { return _spacing; }
    float getLineHeight() const { return _lineHeight; }
    float getBase() const { return _base; }
    Texture* getPage(int index) const;

    /// Not valid when the font lacks it.
    const Glyph& getGlyph(char32_t point) const;
    float getKerning(char32_t left, char32_t right) const;

private:
    friend class BitmapFontReader;

    std::string _face;
    float _size = 0, _lineHeight = 0, _base = 0;
    Vec2 _spacing;
    std::vector<RefPtr<Texture>> _pages;
    std::unordered_map<char32_t, Glyph> _glyphs;
    std::unordered_map<uint64_t, float> _kernings;
};

}  // namespace engine
