/*
 * Keeps a picture as texture, rectangle, offset and original size, and draws it as one quad or,
 * with mirror images, as several. Frames, files and textures all end in takeTexture and takeRect,
 * which store the parts, fit the blend to the texture and set the content size. Changes to look or
 * size only mark the quad dirty, and getQuad works it out when it is next asked for. An enabled
 * material may replace program and blend just before drawing.
 */
#include "engine/sprites/Sprite.h"

#include "engine/drawing/Renderer.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureArea.h"
#include "engine/pictures/TextureCache.h"
#include "engine/stage/Director.h"
#include "engine/values/Switches.h"

namespace engine {

Sprite* Sprite::create() {
    return engine::create<Sprite>();
}

Sprite* Sprite::create(std::string_view file) {
    return createWithTexture(TextureCache::get().addImage(file));
}

Sprite* Sprite::createWithTexture(Texture* texture) {
    return texture ? createWithTexture(texture, Rect({}, texture->getContentSize())) : nullptr;
}

Sprite* Sprite::createWithTexture(Texture* texture, const Rect& rect, bool rotated) {
    Sprite* sprite = texture ? create() : nullptr;
    if (!sprite) return nullptr;
    // The order matters: the first texture sets the rectangle to the whole picture, which would
    // overwrite one set before.
    sprite->setTexture(texture);
    sprite->setTextureRect(rect, rotated);
    return sprite;
}

Sprite* Sprite::createWithSpriteFrame(SpriteFrame* frame) {
    Sprite* sprite = frame ? create() : nullptr;
    if (sprite) sprite->setSpriteFrame(frame);
    return sprite;
}

Sprite* Sprite::createWithSpriteFrameName(std::string_view name) {
    return createWithSpriteFrame(SpriteFrameCache::get().getFrame(name));
}

Sprite::Sprite() {
    _anchorPoint = {0.5f, 0.5f};
}

bool Sprite::init() {
    return Node::init();
}

std::string Sprite::getDescription() const {
    return "<Sprite | Tag = " + std::to_string(getTag()) + ">";
}

// ---- Picture

void Sprite::setSpriteFrame(std::string_view name) {
    SpriteFrameCache& frames = SpriteFrameCache::get();
    SpriteFrame* frame = frames.getFrame(name);
    if (!frame && switches.addSinglePicturesToFrameCache) {
        frame = SpriteFrame::create(name);
        frames.addFrame(frame, name);
    }
    setSpriteFrame(frame);
}

void Sprite::setSpriteFrame(SpriteFrame* frame) {
    if (!frame) return;
    _frame = frame;
    // Uses the take methods because the public setters for texture and rectangle drop the frame
    // just stored.
    takeTexture(frame->getTexture());
    takeRect(frame->getRect(), frame->isRotated(), frame->getOffset(), frame->getOriginalSize());
    if (_material) _material->setParamsTexture(frame);
}

// Without a stored frame, each call makes a new one from the present parts and does not keep it.
SpriteFrame* Sprite::getSpriteFrame() const {
    if (_frame) return _frame.get();
    return _texture ? SpriteFrame::create(_texture.get(), _rect, _rotated, _offset, _originalSize) : nullptr;
}

void Sprite::setTexture(Texture* texture) {
    // Has to be read before takeTexture replaces the texture. Later textures keep the rectangle,
    // so it should fit them as well.
    const bool first = !_texture;
    takeTexture(texture);
    _frame.reset();
    if (first && texture) setTextureRect(Rect({}, texture->getContentSize()));
}

void Sprite::setTexture(std::string_view file) {
    Texture* texture = TextureCache::get().addImage(file);
    if (!texture) return;
    takeTexture(texture);
    setTextureRect(Rect({}, texture->getContentSize()));
}

Texture* Sprite::getTexture() const {
    return _texture.get();
}

void Sprite::setTextureRect(const Rect& rect, bool rotated) {
    setTextureRect(rect, rotated, {}, rect.size);
}

void Sprite::setTextureRect(const Rect& rect, bool rotated, Vec2 offset, const Size& originalSize) {
    _frame.reset();
    takeRect(rect, rotated, offset, originalSize);
}

void Sprite::takeTexture(Texture* texture) {
    _texture = texture;
    const bool premultiplied = !texture || texture->hasPremultipliedAlpha();
    // Switches only between the two standard blends, and only when the present one is the wrong
    // one of the pair. Any other blend, such as an additive one, survives a change of texture. No
    // texture counts as premultiplied.
    if (_blend == (premultiplied ? BlendFunc::Straight : BlendFunc::Premultiplied))
        setBlendFunc(premultiplied ? BlendFunc::Premultiplied : BlendFunc::Straight);
}

void Sprite::takeRect(const Rect& rect, bool rotated, Vec2 offset, const Size& originalSize) {
    _rect = rect;
    _rotated = rotated;
    _offset = offset;
    _originalSize = originalSize;
    takeNaturalSize();
}

// Replaces the content size, so a stretch set earlier is lost with a new rectangle or a changed
// mirror side.
void Sprite::takeNaturalSize() {
    _quadDirty = true;
    setContentSize({_originalSize.width * float(_mirror.columns()), _originalSize.height * float(_mirror.rows())});
}

// ---- Look

void Sprite::setFlippedX(bool flipped) {
    _flippedX = flipped;
    _quadDirty = true;
}

void Sprite::setFlippedY(bool flipped) {
    _flippedY = flipped;
    _quadDirty = true;
}

void Sprite::setCopyFlipXDir(int direction) {
    if (Mirror::set(_mirror.x, direction)) takeNaturalSize();
}

void Sprite::setCopyFlipYDir(int direction) {
    if (Mirror::set(_mirror.y, direction)) takeNaturalSize();
}

void Sprite::setBlendFunc(BlendFunc blend) {
    _blend = blend;
    _quadDirty = true;
}

void Sprite::setContentSize(const Size& size) {
    Node::setContentSize(size);
    _quadDirty = true;
}

void Sprite::updateDisplayedOpacity(uint8_t parentOpacity) {
    Node::updateDisplayedOpacity(parentOpacity);
    _quadDirty = true;
}

void Sprite::updateDisplayedColor(Color3B parentColor) {
    Node::updateDisplayedColor(parentColor);
    _quadDirty = true;
}

// ---- Material

void Sprite::setCustomMaterial(std::string_view path) {
    setCustomMaterial(Material::make(path));
}

void Sprite::setCustomMaterial(Material* material) {
    _material = material;
    // getSpriteFrame may make a frame here, so that the material gets its texture even when the
    // sprite was given a bare one.
    SpriteFrame* frame = material ? getSpriteFrame() : nullptr;
    if (frame) material->setParamsTexture(frame);
}

void Sprite::applyMaterial() {
    if (!_material || !_materialEnabled) {
        // The exchange also empties _ownProgram, so no reference to the old program is left
        // behind.
        if (_materialApplied) _program = std::exchange(_ownProgram, nullptr);
        _materialApplied = false;
        return;
    }
    const float dt = Director::get().getDeltaTime();
    for (const Material::Technique& technique : _material->getTechniques()) {
        for (const Material::Pass& pass : technique.passes) {
            if (pass.state) {
                // Saves the own program only when the material first takes over. On later draws
                // _program already belongs to the material and would overwrite the saved one.
                if (!_materialApplied) _ownProgram = _program;
                _materialApplied = true;
                // One program is drawn with, so the last pass that has a state wins.
                _program = pass.state;
                if (_material->useBlendFunc()) setBlendFunc(_material->getBlendFunc());
            }
            _material->updateUniformTime(dt);
        }
    }
}

// ---- Drawing

Size Sprite::getPictureSize() const {
    return {_contentSize.width / float(_mirror.columns()), _contentSize.height / float(_mirror.rows())};
}

// Const, yet it may refresh the quad, which is why quad and flag are mutable.
const Quad& Sprite::getQuad() const {
    if (_quadDirty) updateQuad();
    return _quad;
}

void Sprite::updateQuad() const {
    _quadDirty = false;
    const Color4B color = toVertexColor(_displayedColor, _displayedOpacity, _blend);
    for (Vertex* corner : {&_quad.topLeft, &_quad.bottomLeft, &_quad.topRight, &_quad.bottomRight})
        corner->color = color;

    // What was trimmed off leaves a margin, which a flip carries to the other side.
    const Size size = getPictureSize();
    float left = 0, bottom = 0, right = size.width, top = size.height;
    // Without a texture the quad fills the whole size. The check on the original size also keeps
    // the divisions below from dividing by zero.
    if (_texture && _originalSize.width > 0 && _originalSize.height > 0) {
        const float scaleX = size.width / _originalSize.width, scaleY = size.height / _originalSize.height;
        const Vec2 offset(_flippedX ? -_offset.x : _offset.x, _flippedY ? -_offset.y : _offset.y);
        // With an original width of 100, a rectangle of 60, offset 10 and a content width of 200,
        // the scale is 2 and the picture covers 60 to 180. Flipped, the offset is -10 and it
        // covers 20 to 140, the exact mirror image.
        left = ((_originalSize.width - _rect.size.width) / 2 + offset.x) * scaleX;
        bottom = ((_originalSize.height - _rect.size.height) / 2 + offset.y) * scaleY;
        right = left + _rect.size.width * scaleX;
        top = bottom + _rect.size.height * scaleY;
    }
    _quad.topLeft.position = {left, top, 0};
    _quad.bottomLeft.position = {left, bottom, 0};
    _quad.topRight.position = {right, top, 0};
    _quad.bottomRight.position = {right, bottom, 0};

    if (!_texture) return;
    const TextureArea area(*_texture, _rect, _rotated);
    const auto show = [&](Vertex& corner, bool x, bool y) {
        // `x` is true for the right edge and `y` for the bottom one. A flip swaps the texture
        // edges and leaves the corner positions alone.
        const Vec2 place = area.at(x != _flippedX, y != _flippedY);
        corner.u = place.x;
        corner.v = place.y;
    };
    show(_quad.topLeft, false, false);
    show(_quad.bottomLeft, false, true);
    show(_quad.topRight, true, false);
    show(_quad.bottomRight, true, true);
}

void Sprite::draw(Renderer& renderer, const Mat4& transform, uint32_t) {
    // An enabled material is drawn even at opacity 0, as its program may not depend on the vertex
    // colour.
    if (_displayedOpacity == 0 && !_materialEnabled) return;
    if (!renderer.isVisible(transform, _contentSize)) return;
    // Also runs when the material is gone but its program is still in place, so that the own
    // program comes back.
    if (_material || _materialApplied) applyMaterial();

    // Built after applyMaterial, which can change both program and blend. The quad is fetched
    // later still, because a new blend makes its colours dirty.
    const Paint paint{_texture.get(), _blend, _program.get()};
    if (_mirror.columns() * _mirror.rows() == 1) {
        renderer.addQuads(getGlobalZOrder(), transform, paint, {&getQuad(), 1});
        return;
    }
    Quad copies[Mirror::MostCopies];
    // Mirroring works within the size of a single picture, not the content size, which already
    // includes the copies.
    const size_t count = _mirror.copy(getQuad(), getPictureSize(), copies);
    renderer.addQuads(getGlobalZOrder(), transform, paint, {copies, count});
}

}  // namespace engine
