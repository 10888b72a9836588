/*
 * Shares loaded bitmap fonts through one table and answers questions about glyphs, kerning and
 * widths from them. A font enters the table only after BitmapFontReader has filled it without a
 * fault, so a failed one is tried anew at the next request. Measuring and placing use the same
 * step for each character, which keeps their widths in agreement.
 */
#include "engine/text/BitmapFont.h"

#include "base/Log.h"
#include "engine/files/Files.h"
#include "engine/pictures/TextureCache.h"
#include "engine/text/BitmapFontReader.h"

namespace engine {

namespace {

auto& fonts() {
    // Never deleted, so the fonts aren't torn down among the static objects at the program's end.
    static auto& fonts = *new std::unordered_map<std::string, RefPtr<BitmapFont>>;
    return fonts;
}

auto& pageFinder() {
    static auto& finder = *new BitmapFont::PageFinder;
    return finder;
}

std::string keyOf(const std::string& path, Vec2 offset) {
    // The offset belongs to the key because the reader adds it to the glyphs' rectangles.
    return path + "|" + std::to_string(offset.x) + "|" + std::to_string(offset.y);
}

}  // namespace

BitmapFont* BitmapFont::get(const std::string& file, Vec2 imageOffset) {
    if (BitmapFont* there = find(file, imageOffset)) return there;
    const std::string path = Files::get().getFullPath(file);
    const auto text = Files::get().readBytes(path);
    const auto font = make<BitmapFont>();
    const std::string fault = text ? BitmapFontReader(*font, path, imageOffset).read(*text) : "is missing";
    if (!fault.empty()) {
        base::log::warning("text", "The font \"%s\" %s", file.c_str(), fault.c_str());
        return nullptr;
    }
    fonts()[keyOf(path, imageOffset)] = font;
    return font.get();
}

BitmapFont* BitmapFont::find(const std::string& file, Vec2 imageOffset) {
    const auto found = fonts().find(keyOf(Files::get().getFullPath(file), imageOffset));
    return found == fonts().end() ? nullptr : found->second.get();
}

bool BitmapFont::forget(const std::string& file, Vec2 imageOffset) {
    return fonts().erase(keyOf(Files::get().getFullPath(file), imageOffset)) > 0;
}

void BitmapFont::forgetAll() {
    fonts().clear();
}

void BitmapFont::setPageFinder(PageFinder finder) {
    pageFinder() = std::move(finder);
}

SpriteFrame* BitmapFont::findPage(const std::string& fontFile, const std::string& page) {
    return pageFinder() ? pageFinder()(fontFile, page) : nullptr;
}

const Glyph& BitmapFont::getGlyph(uint32_t point) {
    static const Glyph none;
    const auto found = _glyphs.find(point);
    return found == _glyphs.end() ? none : found->second;
}

float BitmapFont::getKerning(char32_t left, char32_t right) const {
    if (_kernings.empty()) return 0;
    // The left character fills the upper 32 bits and the right one the lower, just as the reader
    // packs them.
    const auto found = _kernings.find(uint64_t(left) << 32 | right);
    return found == _kernings.end() ? 0 : found->second;
}

Texture* BitmapFont::getPage(int index) {
    if (index < 0 || size_t(index) >= _pages.size()) return nullptr;
    Page& page = _pages[size_t(index)];
    if (page.frame) return page.frame->getTexture();
    // A page from a file is loaded when first asked for and then kept.
    if (!page.texture) page.texture = TextureCache::get().addImage(page.file);
    return page.texture.get();
}

float BitmapFont::getStep(char32_t before, char32_t point) {
    const Glyph& glyph = getGlyph(point);
    return glyph.valid ? float(glyph.advance) + getKerning(before, point) : 0;
}

void BitmapFont::measure(std::u32string_view text, std::vector<float>& widths) {
    char32_t before = 0;
    // exchange passes on the previous character while storing this one. The widths are appended to
    // what the list already holds.
    for (const char32_t point : text) widths.push_back(getStep(std::exchange(before, point), point));
}

float BitmapFont::place(std::u32string_view line, bool, std::vector<PlacedGlyph>& glyphs) {
    float pen = 0;
    char32_t before = 0;
    for (const char32_t point : line) {
        // Must come before getStep, which moves `before` on. With advances of 20 and 18 and a
        // kerning of -3, the glyphs stand at 0 and 17 and the line is 35 wide.
        glyphs.push_back({point, {pen + getKerning(before, point), 0}});
        pen += getStep(std::exchange(before, point), point);
    }
    return pen;
}

}  // namespace engine
