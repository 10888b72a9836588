/*
 * Measures, places and draws text from scalable fonts, with one size and outline per object.
 * Callers share an open font through get. Both measure and place try shape first, for scripts
 * whose letters affect each other, and else go character by character with kerning. The ids that
 * place hands out join the number of a source, which is one font face, with the glyph's index in
 * it; getGlyph and getOutline take them apart again and draw each picture once.
 */
#include "engine/text/OutlineFont.h"

#include <algorithm>
#include <cmath>

#include FT_SIZES_H
#include <raqm.h>

#include "engine/files/Files.h"
#include "engine/stage/Director.h"
#include "engine/stage/View.h"
#include "engine/text/Characters.h"
#include "fonts/Letter.h"

namespace engine {

namespace {

using fonts::LoadFlags;

constexpr uint32_t NumberMask = 0xFFFFFF;

auto& openFonts() {
    static auto& fonts = *new std::unordered_map<std::string, OutlineFont*>;
    return fonts;
}

/// A file of that name, or else one of the system's fonts.
fonts::Face* openFace(const std::string& name) {
    const std::string file = Files::get().getFullPath(name);
    fonts::Face* face = file.empty() ? nullptr : fonts::Face::open(file, Files::get().readText(file));
    return face ? face : fonts::Face::findByName(name);
}

/// Twice as fine as the window: letters seldom fall onto whole pixels, and stay sharp this way wherever they are.
float findPixelsPerUnit(float largestLetter) {
    const View* view = Director::get().getView();
    // A size of 512 with an outline of 64 makes 640 units, so at most 1024 / 640 = 1.6 pixels go
    // to a unit, even where the window asks for 2.
    return std::min(2 * (view ? view->getScaleX() : 1), GlyphPages::LargestLetter / largestLetter);
}

float fromFixed(FT_Pos value) {
    return float(value) / 64;
}

float roundUpToEven(float value) {
    return std::ceil(value / 2) * 2;
}

}  // namespace

RefPtr<OutlineFont> OutlineFont::get(const std::string& name, float size, int outlineSize) {
    // A size that is NaN or infinite turns into 0 and then into 1.
    size = std::clamp(std::isfinite(size) ? size : 0, 1.f, 512.f);
    outlineSize = std::clamp(outlineSize, 0, 64);
    const float pixelsPerUnit = findPixelsPerUnit(size + 2 * float(outlineSize));
    std::string key = name;
    // The pixels per unit are part of the key, so a window of another scale gets a font with new
    // pictures.
    for (const float part : {size, float(outlineSize), pixelsPerUnit}) key += "|" + std::to_string(part);
    if (const auto there = openFonts().find(key); there != openFonts().end()) return there->second;

    fonts::Face* face = openFace(name);
    if (!face) return nullptr;
    auto font = RefPtr<OutlineFont>::adopt(new OutlineFont(face, size, outlineSize, pixelsPerUnit));
    // A plain pointer that keeps nothing alive. The destructor removes it by _key, or else get
    // would hand out a font that is gone.
    openFonts()[key] = font.get();
    font->_key = std::move(key);
    return font;
}

OutlineFont::OutlineFont(fonts::Face* face, float size, int outlineSize, float pixelsPerUnit)
    : _size(size),
      _outlineSize(outlineSize),
      _pixelsPerUnit(pixelsPerUnit),
      _pages((size + 2 * float(outlineSize)) * pixelsPerUnit) {
    addSource(face);
    const FT_Size_Metrics& metrics = _sources[0].size->metrics;
    _ascent = std::ceil(fromFixed(metrics.ascender)) + float(outlineSize);
    _lineHeight = roundUpToEven(_ascent - fromFixed(metrics.descender) + float(outlineSize));
}

OutlineFont::~OutlineFont() {
    for (const Source& source : _sources) FT_Done_Size(source.size);
    openFonts().erase(_key);
}

// ---- Sources

uint32_t OutlineFont::addSource(fonts::Face* face) {
    Source source{face, nullptr};
    FT_New_Size(face->get(), &source.size);
    // FT_Set_Char_Size changes the face's active size, so the new one must be active first. At 72
    // dots per inch a point is a pixel, so the metrics come out in units.
    FT_Activate_Size(source.size);
    FT_Set_Char_Size(face->get(), 0, FT_F26Dot6(std::lround(_size * 64)), 72, 72);
    _sources.push_back(source);
    return uint32_t(_sources.size()) - 1;
}

uint32_t OutlineFont::findSource(char32_t point) {
    for (uint32_t i = 0; i < _sources.size(); ++i) {
        if (_sources[i].face->has(point)) return i;
    }
    fonts::Face* face = point < ' ' ? nullptr : fonts::Face::findFor(point);
    // Source numbers must fit into the upper 8 bits of an id. Where no font is found or the list
    // is full, source 0 stands in with its glyph for missing characters.
    return face && _sources.size() < 255 ? addSource(face) : 0;
}

const OutlineFont::Character& OutlineFont::getCharacter(char32_t point) {
    const auto [place, isNew] = _characters.try_emplace(point);
    Character& character = place->second;
    if (!isNew || (point < ' ' && point != '\t')) return character;

    const uint32_t number = findSource(point == '\t' ? ' ' : point);
    // Taken only after findSource, which may add to _sources and so move its elements.
    const Source& source = _sources[number];
    const uint32_t glyph = FT_Get_Char_Index(source.face->get(), point == '\t' ? ' ' : point);
    // Glyph 36 of source 2 becomes 0x02000024.
    character.id = number << 24 | (glyph & NumberMask);
    FT_Activate_Size(source.size);
    if (FT_Load_Glyph(source.face->get(), glyph, LoadFlags) == 0) {
        character.advance = fromFixed(source.face->get()->glyph->advance.x) * (point == '\t' ? 4 : 1);
    }
    return character;
}

float OutlineFont::getKerning(const Character& left, const Character& right) const {
    const Source& source = _sources[left.id >> 24];
    // A glyph's index means nothing in another font, so there is no kerning between sources.
    if (left.id >> 24 != right.id >> 24 || !FT_HAS_KERNING(source.face->get())) return 0;
    FT_Vector distance{0, 0};
    FT_Activate_Size(source.size);
    FT_Get_Kerning(source.face->get(), left.id & NumberMask, right.id & NumberMask, FT_KERNING_UNFITTED, &distance);
    return fromFixed(distance.x);
}

// ---- Lines

template <class Function>
bool OutlineFont::shape(std::u32string_view text, bool rightToLeft, Function take) {
    // An empty text ends here as well, so text[0] below exists.
    if (std::none_of(text.begin(), text.end(), needsShaping)) return false;
    const std::unique_ptr<raqm_t, decltype(&raqm_destroy)> shaper(raqm_create(), raqm_destroy);
    if (!shaper || !raqm_set_text(shaper.get(), reinterpret_cast<const uint32_t*>(text.data()), text.size()))
        return false;

    // Neighbours stay in one font where they can, so that they join.
    uint32_t source = findSource(text[0]);
    for (size_t i = 0; i < text.size(); ++i) {
        if (!_sources[source].face->has(text[i])) source = findSource(text[i]);
        FT_Activate_Size(_sources[source].size);
        raqm_set_freetype_face_range(shaper.get(), _sources[source].face->get(), i, 1);
    }
    const raqm_direction_t direction = rightToLeft ? RAQM_DIRECTION_RTL : RAQM_DIRECTION_LTR;
    raqm_set_freetype_load_flags(shaper.get(), LoadFlags);
    // Nothing has been taken up to here, so after false the caller can go on by single characters
    // without undoing anything.
    if (!raqm_set_par_direction(shaper.get(), direction) || !raqm_layout(shaper.get())) return false;

    size_t count = 0;
    const raqm_glyph_t* glyphs = raqm_get_glyphs(shaper.get(), &count);
    for (const raqm_glyph_t* glyph = glyphs; glyph != glyphs + count; ++glyph) {
        const auto from = std::find_if(_sources.begin(), _sources.end(),
                                       [glyph](const Source& source) { return source.face->get() == glyph->ftface; });
        const uint32_t id = uint32_t(from - _sources.begin()) << 24 | (glyph->index & NumberMask);
        take(id, fromFixed(glyph->x_advance), Vec2(fromFixed(glyph->x_offset), fromFixed(glyph->y_offset)),
             glyph->cluster);
    }
    return true;
}

void OutlineFont::measure(std::u32string_view text, std::vector<float>& widths) {
    const size_t start = widths.size();
    widths.resize(start + text.size());
    float* const width = widths.data() + start;
    // The position is that of the glyph's cluster in the text. If two letters join into one glyph,
    // its whole advance goes there and the other letter stays at 0.
    if (shape(text, false, [=](uint32_t, float advance, Vec2, uint32_t position) { width[position] += advance; }))
        return;

    const Character* before = nullptr;
    for (size_t i = 0; i < text.size(); ++i) {
        const Character& character = getCharacter(text[i]);
        // The kerning counts towards the right one of a pair, and place adds it at the same point.
        width[i] = character.advance + (before ? getKerning(*before, character) : 0);
        before = &character;
    }
}

float OutlineFont::toPixel(float x) const {
    // With 2 pixels per unit, 3.3 becomes 7 / 2 = 3.5. Only a glyph's place is rounded, not the
    // running pen, so errors don't add up.
    return std::round(x * _pixelsPerUnit) / _pixelsPerUnit;
}

float OutlineFont::place(std::u32string_view line, bool rightToLeft, std::vector<PlacedGlyph>& glyphs) {
    float pen = float(_outlineSize);
    const bool shaped = shape(line, rightToLeft, [&](uint32_t id, float advance, Vec2 offset, uint32_t) {
        glyphs.push_back({id, {toPixel(pen + offset.x), offset.y}});
        pen += advance;
    });
    const Character* before = nullptr;
    for (size_t i = 0; !shaped && i < line.size(); ++i) {
        const Character& character = getCharacter(line[i]);
        if (before) pen += getKerning(*before, character);
        glyphs.push_back({character.id, {toPixel(pen), 0}});
        pen += character.advance;
        before = &character;
    }
    // The outline needs room on both sides: with an outline of 2 and advances of 10 and 9 kerned
    // by -0.5, the pen ends at 20.5 and the line is 24 wide.
    return roundUpToEven(pen + float(_outlineSize));
}

// ---- Pictures

const Glyph& OutlineFont::getGlyph(uint32_t id) {
    const auto [place, isNew] = _glyphs.try_emplace(id);
    if (isNew) place->second = draw(id, 0);
    return place->second;
}

const Glyph& OutlineFont::getOutline(uint32_t id) {
    const auto [place, isNew] = _outlines.try_emplace(id);
    if (isNew && _outlineSize > 0) place->second = draw(id, _outlineSize);
    return place->second;
}

Glyph OutlineFont::draw(uint32_t id, int outlineSize) {
    const Source& source = _sources[id >> 24];
    FT_Activate_Size(source.size);
    const fonts::Letter letter = fonts::draw(*source.face, id & NumberMask, outlineSize, _pixelsPerUnit);
    Glyph result;
    result.offsetX = float(letter.left);
    // The offsets must be set before add, which moves them by the clear edge. With an ascent of
    // 13, 2 pixels per unit and a letter top of 20, the picture starts 26 - 20 = 6 pixels down,
    // before that edge.
    result.offsetY = std::round(_ascent * _pixelsPerUnit) - float(letter.top);
    _pages.add(result, letter);
    return result;
}

}  // namespace engine
