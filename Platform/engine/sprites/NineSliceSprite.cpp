/*
 * Builds a stretched picture from up to nine quads per copy. Each axis is cut in three on its own
 * by `cut`, and updateQuads combines the pieces of both axes, looks up their places in the texture
 * and adds mirror images. The setters only store values and mark the quads dirty; draw rebuilds
 * them when needed and otherwise sends the kept ones again. A size set from outside wins over the
 * natural size of the frame from then on.
 */
#include "engine/sprites/NineSliceSprite.h"

#include <algorithm>
#include <array>

#include "engine/drawing/Renderer.h"
#include "engine/pictures/TextureArea.h"
#include "engine/pictures/TextureCache.h"

namespace engine {

namespace {

/// A piece of one axis: from where on the picture to where on the screen.
struct Piece {
    float from, fromEnd, to, toEnd;
};

/// Cuts an axis of the untrimmed picture in three, of which only the middle stretches, and drops what was trimmed off.
std::array<Piece, 3> cut(float length, float low, float high, float target, float trimStart, float trimEnd) {
    // Corners that do not fit are shrunk together. Two of 30 on a target of 40 get the factor 2/3
    // and become 20 each, which leaves nothing for the middle.
    const float corners = low + high, shrink = corners > target && corners > 0 ? target / corners : 1;
    const float from[] = {0, low, length - high, length};
    const float to[] = {0, low * shrink, target - high * shrink, target};

    std::array<Piece, 3> pieces;
    for (size_t i = 0; i < 3; ++i) {
        Piece& piece = pieces[i];
        // Clamping to the trimmed range leaves a piece that was wholly trimmed off with equal
        // ends, so it gets no width on the screen either.
        piece.from = std::clamp(from[i], trimStart, trimEnd);
        piece.fromEnd = std::clamp(from[i + 1], trimStart, trimEnd);
        const float size = from[i + 1] - from[i];
        // Insets of 50 and 50 on a length of 100 leave a middle of size 0. Handling it here also
        // avoids dividing by zero below.
        if (size <= 0) {  // a single line of the picture fills the piece
            piece.to = to[i];
            piece.toEnd = to[i + 1];
            continue;
        }
        // A length of 100 with insets of 20 on a target of 200 stretches the middle from 60 to
        // 160, while the corners keep the factor 1. If the first 5 were trimmed off, the first
        // piece starts at 5 on the screen too.
        const float stretch = (to[i + 1] - to[i]) / size;
        piece.to = to[i] + (piece.from - from[i]) * stretch;
        piece.toEnd = to[i] + (piece.fromEnd - from[i]) * stretch;
    }
    return pieces;
}

}  // namespace

NineSliceSprite* NineSliceSprite::create() {
    return engine::create<NineSliceSprite>();
}

NineSliceSprite* NineSliceSprite::createWithSpriteFrame(SpriteFrame* frame) {
    NineSliceSprite* sprite = frame ? create() : nullptr;
    if (sprite) sprite->setSpriteFrame(frame);
    return sprite;
}

NineSliceSprite* NineSliceSprite::create(std::string_view file) {
    return createWithSpriteFrame(SpriteFrame::create(file));
}

NineSliceSprite::NineSliceSprite() {
    _anchorPoint = {0.5f, 0.5f};
}

void NineSliceSprite::setSpriteFrame(SpriteFrame* frame) {
    _frame = frame;
    takeNaturalSize();
}

Size NineSliceSprite::getOriginalSize() const {
    return _frame ? _frame->getOriginalSize() : Size();
}

void NineSliceSprite::takeNaturalSize() {
    // Comes before the early return, because a new frame or mirror side needs new quads even when
    // the size stays.
    _dirty = true;
    if (_sizeSet || !_frame) return;
    const Size size = getOriginalSize();
    // Calls the base class, since the own setContentSize would record this as a size set from
    // outside and later frames could no longer bring theirs.
    Node::setContentSize({size.width * float(_mirror.columns()), size.height * float(_mirror.rows())});
}

// The first inset set switches all four sides from thirds to the stored values, so sides not yet
// set count as 0.
void NineSliceSprite::setInset(float& inset, float value) {
    inset = value;
    _insetsSet = _dirty = true;
}

void NineSliceSprite::setInsetLeft(float inset) {
    setInset(_left, inset);
}

void NineSliceSprite::setInsetTop(float inset) {
    setInset(_top, inset);
}

void NineSliceSprite::setInsetRight(float inset) {
    setInset(_right, inset);
}

void NineSliceSprite::setInsetBottom(float inset) {
    setInset(_bottom, inset);
}

void NineSliceSprite::setPreferredSize(const Size& size) {
    setContentSize(size);
}

void NineSliceSprite::setContentSize(const Size& size) {
    Node::setContentSize(size);
    _sizeSet = _dirty = true;
}

// The vertex colours are worked out for a certain blend, so they have to be made anew.
void NineSliceSprite::setBlendFunc(BlendFunc blend) {
    _blend = blend;
    _dirty = true;
}

void NineSliceSprite::setCopyFlipXDir(int direction) {
    if (Mirror::set(_mirror.x, direction)) takeNaturalSize();
}

void NineSliceSprite::setCopyFlipYDir(int direction) {
    if (Mirror::set(_mirror.y, direction)) takeNaturalSize();
}

void NineSliceSprite::updateDisplayedOpacity(uint8_t parentOpacity) {
    Node::updateDisplayedOpacity(parentOpacity);
    _dirty = true;
}

void NineSliceSprite::updateDisplayedColor(Color3B parentColor) {
    Node::updateDisplayedColor(parentColor);
    _dirty = true;
}

// Needs a frame with a texture, which draw checks before calling.
void NineSliceSprite::updateQuads() {
    _dirty = false;
    _quads.clear();
    const Size original = getOriginalSize(), shown = _frame->getRect().size;
    // The room for one copy: a content width of 200 with a mirror image beside the picture leaves
    // 100 for each.
    const Size target(_contentSize.width / float(_mirror.columns()), _contentSize.height / float(_mirror.rows()));
    const Vec2 offset = _frame->getOffset();
    // The offset is measured between the centres of the untrimmed and the trimmed picture. An
    // original width of 100, 60 of it shown, with offset 10 gives 20 + 10 = 30, so the shown part
    // covers 30 to 90.
    const float trimLeft = (original.width - shown.width) / 2 + offset.x;
    const float trimBottom = (original.height - shown.height) / 2 + offset.y;
    const float thirdX = original.width / 3, thirdY = original.height / 3;
    const auto columns = cut(original.width, _insetsSet ? _left : thirdX, _insetsSet ? _right : thirdX, target.width,
                             trimLeft, trimLeft + shown.width);
    const auto rows = cut(original.height, _insetsSet ? _bottom : thirdY, _insetsSet ? _top : thirdY, target.height,
                          trimBottom, trimBottom + shown.height);

    const TextureArea area(*_frame->getTexture(), _frame->getRect(), _frame->isRotated());
    const Color4B color = toVertexColor(_displayedColor, _displayedOpacity, _blend);
    const auto corner = [&](float x, float y, float fromX, float fromY) {
        // Rows are counted from the bottom but the texture area from the top, hence the 1 minus.
        const Vec2 place = area.at((fromX - trimLeft) / shown.width, 1 - (fromY - trimBottom) / shown.height);
        return Vertex{{x, y, 0}, color, place.x, place.y};
    };
    for (const Piece& row : rows) {
        for (const Piece& column : columns) {
            // Skips pieces without any extent, such as a middle squeezed out by the corners or a
            // part that was trimmed off.
            if (column.toEnd <= column.to || row.toEnd <= row.to) continue;
            const Quad part{corner(column.to, row.toEnd, column.from, row.fromEnd),
                            corner(column.to, row.to, column.from, row.from),
                            corner(column.toEnd, row.toEnd, column.fromEnd, row.fromEnd),
                            corner(column.toEnd, row.to, column.fromEnd, row.from)};
            Quad copies[Mirror::MostCopies];
            const size_t count = _mirror.copy(part, target, copies);
            _quads.insert(_quads.end(), copies, copies + count);
        }
    }
}

void NineSliceSprite::draw(Renderer& renderer, const Mat4& transform, uint32_t) {
    if (!_frame || !_frame->getTexture() || _displayedOpacity == 0) return;
    if (!renderer.isVisible(transform, _contentSize)) return;
    if (_dirty) updateQuads();
    renderer.addQuads(getGlobalZOrder(), transform, {_frame->getTexture(), _blend}, _quads);
}

}  // namespace engine
