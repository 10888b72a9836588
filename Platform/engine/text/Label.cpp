/*
 * Lays out a text and draws it as textured quads, doing the work as late as it can. Setters that
 * touch the layout store a value and mark the content, or the font as well; getContentSize then
 * runs layOut, which finds the font if needed, breaks the lines and sets the size. Drawing asks
 * for that size first, then updateQuads rebuilds the quads if the layout or a vertex colour has
 * changed, and each run of quads on one page goes to the renderer in one call.
 */
#include "engine/text/Label.h"

#include <span>

#include "base/Utf8.h"
#include "engine/drawing/Renderer.h"
#include "engine/pictures/TextureArea.h"
#include "engine/text/BitmapFont.h"
#include "engine/text/OutlineFont.h"

namespace engine {

Label* Label::create() {
    return engine::create<Label>();
}

Label* Label::createWithBMFont(const std::string& file, const std::string& text) {
    Label* label = create();
    label->setBMFontFilePath(file);
    label->setString(text);
    return label;
}

Label* Label::createWithTTF(const TtfConfig& config, const std::string& text) {
    Label* label = create();
    label->setTTFConfig(config);
    label->setString(text);
    return label;
}

Label* Label::createWithSystemFont(const std::string& text, const std::string& font, float size) {
    Label* label = create();
    label->setSystemFontName(font);
    label->setSystemFontSize(size);
    label->setString(text);
    return label;
}

Label::Label() {
    setAnchorPoint({0.5f, 0.5f});
}

Label::~Label() = default;

void Label::setString(const std::string& text) {
    if (text == _string) return;
    _string = text;
    // _string is taken even if the text is no UTF-8, so getString may differ from what is shown.
    if (auto points = base::toCodePoints(text)) _points = std::move(*points);
    markContentDirty();
}

void Label::markContentDirty() {
    _contentDirty = true;
    markTransformDirty();
}

void Label::markFontDirty() {
    _fontDirty = true;
    markContentDirty();
}

// ---- Font

bool Label::setBMFontFilePath(const std::string& file, Vec2 imageOffset, float size) {
    if (!BitmapFont::get(file, imageOffset)) return false;
    _kind = Kind::BitmapFont;
    _bmFontFile = file;
    _imageOffset = imageOffset;
    _bmFontSize = size;
    markFontDirty();
    return true;
}

void Label::setBMFontSize(float size) {
    _bmFontSize = size;
    // The font stays the same, as this size only changes the scale in layOut. A system font's size
    // marks the font instead, because an OutlineFont is made for one size.
    markContentDirty();
}

bool Label::setTTFConfig(const TtfConfig& config) {
    _kind = Kind::Ttf;
    // Replaces the outline size too, so one set earlier with enableOutline is lost unless config
    // holds it.
    _ttf = config;
    markFontDirty();
    return true;
}

void Label::setSystemFontName(const std::string& name) {
    _kind = Kind::SystemFont;
    _systemFont = name;
    markFontDirty();
}

void Label::setSystemFontSize(float size) {
    _systemFontSize = size;
    markFontDirty();
}

RefPtr<Font> Label::findFont() const {
    if (_kind == Kind::BitmapFont) return BitmapFont::get(_bmFontFile, _imageOffset);
    if (_kind == Kind::Ttf && !_ttf.fontFilePath.empty()) {
        return OutlineFont::get(_ttf.fontFilePath, _ttf.fontSize, _ttf.outlineSize);
    }
    return OutlineFont::get(_systemFont, _systemFontSize, _ttf.outlineSize);
}

// ---- Look

void Label::setTextColor(Color4B color) {
    // Marks nothing, since updateQuads compares the vertex colours itself.
    _textColor = color;
}

void Label::enableOutline(Color4B color, int size) {
    _outlineColor = color;
    if (size == _ttf.outlineSize) return;
    _ttf.outlineSize = size;
    markFontDirty();
}

void Label::disableOutline() {
    enableOutline(_outlineColor, 0);
}

void Label::setBlendFunc(BlendFunc blend) {
    _blend = blend;
}

// ---- Layout

void Label::setDimensions(float width, float height) {
    _style.dimensions = {width, height};
    markContentDirty();
}

void Label::setHorizontalAlignment(HorizontalAlignment alignment) {
    _style.horizontal = alignment;
    markContentDirty();
}

void Label::setVerticalAlignment(VerticalAlignment alignment) {
    _style.vertical = alignment;
    markContentDirty();
}

void Label::enableWrap(bool enabled) {
    _style.wrap = enabled;
    markContentDirty();
}

void Label::setLineSpacing(float spacing) {
    _style.lineSpacing = spacing;
    markContentDirty();
}

int Label::getStringNumLines() const {
    // Asked only for its side effect: it lays out the text if something has changed.
    getContentSize();
    return int(_layout.getLineCount());
}

const Size& Label::getContentSize() const {
    // Setters only mark; the first question pays for all of them.
    if (_contentDirty) const_cast<Label*>(this)->layOut();
    return _contentSize;
}

void Label::layOut() {
    // Cleared first, so that a call of getContentSize from in here doesn't start over.
    _contentDirty = false;
    _quadsDirty = true;
    if (std::exchange(_fontDirty, false)) _font = findFont();
    if (_font) {
        // The cast holds because findFont gives a BitmapFont for this kind. Whoever changes _kind
        // must therefore mark the font dirty.
        const auto* bitmaps = _kind == Kind::BitmapFont ? static_cast<BitmapFont*>(_font.get()) : nullptr;
        // A wanted size of 30 in a font of size 20 gives 1.5. If either size is 0, the scale is 1.
        _style.scale = bitmaps && _bmFontSize > 0 && bitmaps->getSize() > 0 ? _bmFontSize / bitmaps->getSize() : 1;
        const auto shape = [&](std::u32string& text) {
            if (bitmaps) shapeForMeasuring(text);
        };
        const auto arrange = [&](std::u32string& line) {
            if (bitmaps) arrangeLine(line);
        };
        _layout.layOut(*_font, _points, _style, shape, arrange);
    } else {
        _layout.clear();
    }
    setContentSize(_layout.getSize());
}

// ---- Drawing

Color4B Label::toVertex(Color4B color) const {
    // Rounds to the nearest: 200 times 127 is 25400, and with 127 added, divided by 255, it gives
    // 100 rather than 99.
    const auto times = [](int a, int b) { return uint8_t((a * b + 127) / 255); };
    const Color3B tinted{times(color.r, _displayedColor.r), times(color.g, _displayedColor.g),
                         times(color.b, _displayedColor.b)};
    return toVertexColor(tinted, times(color.a, _displayedOpacity), _blend);
}

void Label::draw(Renderer& renderer, const Mat4& transform, uint32_t) {
    if (_displayedOpacity == 0 || !renderer.isVisible(transform, getContentSize())) return;
    updateQuads();
    for (const Run& run : _runs) {
        const std::span quads(_quads.data() + run.begin, run.end - run.begin);
        renderer.addQuads(getGlobalZOrder(), transform, {_font->getPage(run.page), _blend}, quads);
    }
}

void Label::updateQuads() {
    const Color4B text = toVertex(_kind == Kind::BitmapFont ? Color4B() : _textColor),
                  outline = toVertex(_outlineColor);
    if (!_quadsDirty && text == _drawnText && outline == _drawnOutline) return;
    _quadsDirty = false;
    _drawnText = text;
    _drawnOutline = outline;

    _quads.clear();
    _runs.clear();
    // Outlines come first, so that no letter is covered by its neighbour's outline.
    addQuads(&Font::getOutline, outline);
    addQuads(&Font::getGlyph, text);
}

void Label::addQuads(const Glyph& (Font::*find)(uint32_t), Color4B color) {
    // Page by page, so that each is drawn at once.
    for (int page = 0, last = 0; page <= last; ++page) {
        for (const PlacedGlyph& placed : _layout.getGlyphs()) {
            const Glyph& glyph = (_font.get()->*find)(placed.id);
            last = std::max(last, glyph.page);
            if (glyph.page == page) addQuad(glyph, placed.pen, color);
        }
    }
}

void Label::addQuad(const Glyph& glyph, Vec2 pen, Color4B color) {
    const Texture* texture = glyph.valid ? _font->getPage(glyph.page) : nullptr;
    if (!texture) return;
    // From pixels of the picture to units of the label: with 2 pixels per unit and a style scale
    // of 1, an offset of 3 becomes 1.5. Offsets point down while y grows upwards, hence the minus
    // for top and bottom.
    const float scale = _style.scale / _font->getPixelsPerUnit();
    const float left = pen.x + glyph.offsetX * scale, right = left + glyph.rect.size.width * scale;
    const float top = pen.y - glyph.offsetY * scale, bottom = top - glyph.rect.size.height * scale;
    const TextureArea area(*texture, glyph.rect, glyph.rotated);
    const auto corner = [&](float x, float y, float u, float v) {
        const Vec2 place = area.at(u, v);
        return Vertex{{x, y, 0}, color, place.x, place.y};
    };
    // Glyphs on pages 0, 0 and 1 make the runs 0 to 2 and 2 to 3, where the end is one past the
    // last quad.
    if (_runs.empty() || _runs.back().page != glyph.page) _runs.push_back({glyph.page, _quads.size(), _quads.size()});
    _quads.push_back(
        {corner(left, top, 0, 0), corner(left, bottom, 0, 1), corner(right, top, 1, 0), corner(right, bottom, 1, 1)});
    ++_runs.back().end;
}

}  // namespace engine
