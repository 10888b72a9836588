#pragma once

#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/pictures/SpriteFrame.h"
#include "engine/text/Font.h"

namespace engine {

/// A font of ready pictures, from a ".fnt" file with its pages. Its characters are its glyphs' ids.
class BitmapFont : public Font {
public:
    /// One object for each file and offset. Null, with a log line, when it can't be read.
    static BitmapFont* get(const std::string& file, Vec2 imageOffset = {});

    /// What `get` holds for a file and offset, without loading. Null when it holds none. A count of 1 says that no
    /// label uses it.
    static BitmapFont* find(const std::string& file, Vec2 imageOffset = {});
    /// Forgets a font, which goes with its last label. False when there was none.
    static bool forget(const std::string& file, Vec2 imageOffset = {});
    static void forgetAll();

    /// Asked for each page's picture before a file is looked for. The frame may be trimmed and turned.
    using PageFinder = std::function<SpriteFrame*(const std::string& fontFile, const std::string& page)>;
    static void setPageFinder(PageFinder finder);

    const std::string& getFace() const { return _face; }
    float getSize() const { return _size; }
    Vec2 getSpacing() const { return _spacing; }
    float getLineHeight() const override { return _lineHeight; }
    float getBase() const { return _base; }

    /// Not valid when the font lacks the character.
    const Glyph& getGlyph(uint32_t point) override;
    float getKerning(char32_t left, char32_t right) const;
    Texture* getPage(int index) override;

    void measure(std::u32string_view text, std::vector<float>& widths) override;
    float place(std::u32string_view line, bool rightToLeft, std::vector<PlacedGlyph>& glyphs) override;

private:
    friend class BitmapFontReader;

    /// From a frame, or from a file when somebody wants to see it.
    struct Page {
        RefPtr<SpriteFrame> frame;
        std::string file;
        RefPtr<Texture> texture;
    };

    /// What the page finder answers, or null.
    static SpriteFrame* findPage(const std::string& fontFile, const std::string& page);

    /// The advance of a character after another, or 0 when the font lacks it.
    float getStep(char32_t before, char32_t point);

    std::string _face;
    float _size = 0, _lineHeight = 0, _base = 0;
    Vec2 _spacing;
    std::vector<Page> _pages;
    std::unordered_map<uint32_t, Glyph> _glyphs;
    std::unordered_map<uint64_t, float> _kernings;
};

}  // namespace engine
