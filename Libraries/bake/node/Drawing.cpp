// How a baked node looks.
#include "bake/models/VornMixAnimationBakeModel.h"
#include "bake/node/CommandBuff.h"
#include "bake/node/VornBakeNode.h"
#include "base/Log.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"

using engine::Color4B;
using engine::Mat4;
using engine::Renderer;
using engine::Texture;
using engine::Vec2;

namespace {

constexpr std::string_view SpeechSlot = "slot_duihua";

const VornSkinInfo NoSkin;

template <class Map>
const typename Map::mapped_type* findIn(const Map& map, const std::string& key) {
    const auto found = map.empty() ? map.end() : map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

void replace(engine::RefPtr<Texture>& held, Texture* texture) {
    // Without this, setting the same texture again would remove it from the cache while it's still
    // in use.
    if (held == texture) return;
    if (held) engine::TextureCache::get().removeTexture(held.get());
    held = texture;
}

}  // namespace

// ---- Looks

void VornBakeNode::setTexture(Texture* texture) {
    replace(_texture, texture);
}

engine::Color4F VornBakeNode::getBakeColor(const std::string& slot) const {
    const engine::Color4F* tint = findIn(_colorMap, slot);
    // A slot without a tint gets this answer, but shade leaves its colour alone instead of
    // blacking it out.
    return tint ? *tint : engine::Color4F{0, 0, 0, 0};
}

void VornBakeNode::changeSlotTex(const std::string& slot, const VornSkinInfo& skin) {
    _skinMap[slot] = skin;
    // The coordinates in the vertices are from the old look, and getTriangles would keep them for
    // a slot with a single list.
    for (BKAE_FRAME_PLAY& play : _framePlayBySlot)
        if (play.playSlotName == slot) play.uvReady = false;
}

void VornBakeNode::addBigTexMap(const std::string& name, Texture* texture) {
    base::log::debug("bake", "addBigTexMap %s", name.c_str());
    replace(_bigTexMap[name], texture);
}

void VornBakeNode::removeBigTexMap(const std::string& name) {
    base::log::debug("bake", "removeBigTexMap %s", name.c_str());
    if (auto entry = _bigTexMap.extract(name)) replace(entry.mapped(), nullptr);
}

// ---- Drawing

/// What all slots of one picture share.
struct VornBakeNode::Drawing {
    Renderer& renderer;
    const Mat4& transform;
    uint32_t flags;
    bake::Moment moment;
    // Null outside a fade. Otherwise it supplies positions and colours, while texture, coordinates
    // and indices still come from the slot.
    VornMixAnimationBakeModel* fade;
    Vec2 offset;
};

void VornBakeNode::draw(Renderer& renderer, const Mat4& transform, uint32_t flags) {
    if (_selfDraw) drawSelfFunc(renderer, transform, flags);
}

void VornBakeNode::drawSelfFunc(Renderer& renderer, const Mat4& transform, uint32_t flags) {
    // A listener called during the update or by an attached node may drop the last reference to
    // this node.
    const engine::RefPtr<VornBakeNode> alive(this);
    // The flag is only cleared once there is an animation, so the first update waits for one.
    if (_currentAnimation && std::exchange(_needsFirstUpdate, false)) updateSelfFunc(0, false);
    if (getFade())
        drawMixBake(renderer, transform, flags);
    else
        drawBake(renderer, transform, flags);
}

void VornBakeNode::drawBake(Renderer& renderer, const Mat4& transform, uint32_t flags) {
    if (!animationIsInscreen() || getFade()) return;
    // An order holds from the frame after its own.
    const int32_t orderFrame = _shown.fraction == 0 ? _shown.frame + 1 : _shown.frame;
    drawSlots({renderer, transform, flags, _shown, nullptr, followFather()}, orderFrame);
}

/// The first frame of the next animation, with the places and colours of the fade.
void VornBakeNode::drawMixBake(Renderer& renderer, const Mat4& transform, uint32_t flags) {
    if (auto* fade = getFade()) drawSlots({renderer, transform, flags, {}, fade, followFather()}, 1);
}

void VornBakeNode::drawSlots(const Drawing& drawing, int32_t orderFrame) {
    const engine::RefPtr<VornAnimationBakeModel> current = _currentAnimation;
    const VornAnimationBakeModel& animation = *getSlotOwner();
    if (animation.getSlotCount() < 1) return;

    // The search below goes on from the last cursor, so a frame earlier than the last one, as
    // after a jump back, has to start over from the first order.
    if (orderFrame < std::exchange(_cursorFrame, orderFrame)) _drawOrderCursor = 0;
    // Repeats until a call leaves the cursor where it was: from 0 to 1 and then 1 again takes two
    // calls.
    for (int32_t before = -1; std::exchange(before, _drawOrderCursor) != _drawOrderCursor;)
        animation.getSlotByDrawOrder(0, orderFrame, _drawOrderCursor);

    for (const int32_t index : animation.getDrawOrderAt(_drawOrderCursor)) {
        const VornSlotBakeModel& slot = *animation.getSlotByIndex(index);
        // Comes before the slot's own checks, so an attached node is drawn even on frames that
        // skip the slot.
        if (_framePlayBySlot[size_t(index)].hasAttachNode) {
            if (VornBakeNode* attached = _attachNodes.at(slot.getSlotName()).get())
                attached->drawSelfFunc(drawing.renderer, drawing.transform, drawing.flags);
            if (_currentAnimation != current) return;  // its listener has started something else here
        }
        if (slot.slotShoudBeDrawSlot()) drawSlot(drawing, slot, _framePlayBySlot[size_t(index)]);
    }
}

void VornBakeNode::drawSlot(const Drawing& drawing, const VornSlotBakeModel& slot, BKAE_FRAME_PLAY& play) {
    const auto [frame, fraction] = drawing.moment;
    if (slot.getFrameSkip(frame)) return slot.setFrameSkip(frame, play);
    const std::string& name = slot.getSlotName();
    if (name == SpeechSlot) _speechPos = drawing.offset;
    const VornSkinInfo* skin = findIn(_skinMap, name);
    // A skin's picture comes first, then the node's own texture, then the slot's.
    Texture* texture = _texture && !skin ? _texture.get() : findTexture(slot, frame, skin);
    if (!texture) return;

    if (updateCalUV) play.uvReady = false;
    // Each slot has its own stretch of the shared array, where what getTriangles doesn't rewrite
    // lasts until the next picture.
    engine::Vertex* vertices = _vertArrays.data() + play.vertIndex;
    slot.getTriangles(frame, play, drawing.offset, fraction, vertices, true, skin ? *skin : NoSkin);
    // playColor stays without tint and opacity, so these start afresh each time instead of piling
    // up.
    Color4B color = play.playColor;
    if (drawing.fade) {
        const auto mixed =
            drawing.fade->getTriangles(slot.getSlotIndex(), std::min(_framePosition, float(_totalFrames)))
                .getVertices();
        for (size_t i = 0; i < mixed.size(); ++i) {
            // The fade's places replace those getTriangles wrote, so the offset has to be added
            // again.
            vertices[i].position = mixed[i].position + engine::Vec3(drawing.offset.x, drawing.offset.y, 0);
            color = mixed[i].color;
        }
    }
    if (!_colorMap.empty() || _displayedOpacity != 255) color = shade(color, name);
    // All vertices of a slot share one colour, so the first tells whether they need writing.
    if (play.triangles.vertCount && vertices->color != color)
        for (engine::Vertex& vertex : play.triangles.getVertices()) vertex.color = color;

    const auto queue = [&](const Mat4& transform) {
        CommandBuff::getInstance()->addCommand(drawing.renderer, _globalZ, texture, nullptr, slot.getBlendFunc(frame),
                                               play.triangles, transform, drawing.flags);
    };
    // The mirroring acts before the node's transform, so the picture turns about the node's own x
    // = 0, offset included.
    if (_flipX)
        queue(glm::scale(drawing.transform, engine::Vec3(-1, 1, 1)));
    else
        queue(drawing.transform);
}

Texture* VornBakeNode::findTexture(const VornSlotBakeModel& slot, int frame, const VornSkinInfo* skin) {
    if (const auto* picture = skin ? engine::SpriteFrameCache::get().getFrame(skin->frameName) : nullptr)
        return picture->getTexture();
    Texture* texture = _texture ? _texture.get() : slot.getTexture(frame);
    // The exchange only runs when a texture is missing, and the flag it sets keeps the error from
    // being repeated with every frame.
    if (!texture && !std::exchange(_toldOfTexture, true))
        base::log::error("bake", "\"%s\": the slot \"%s\" has no texture", _bakeFileKey.c_str(),
                         slot.getSlotName().c_str());
    return texture;
}

/// With the slot's tint and the node's opacity.
Color4B VornBakeNode::shade(Color4B color, const std::string& slot) const {
    if (const engine::Color4F* tint = findIn(_colorMap, slot)) {
        const auto part = [](float share, float of) {
            return uint8_t(bake::toWhole(std::clamp(share, 0.0f, 1.0f) * of));
        };
        // The tint replaces the three colours but scales the alpha: with 0.5 an alpha of 200
        // becomes 100.
        color = {part(tint->r, 255), part(tint->g, 255), part(tint->b, 255), part(tint->a, color.a)};
    }
    if (_displayedOpacity == 255) return color;
    // All four channels are dimmed, not just alpha: at opacity 128, a value of 200 becomes 100.
    const auto dimmed = [this](uint8_t value) { return uint8_t(value * _displayedOpacity / 255); };
    return {dimmed(color.r), dimmed(color.g), dimmed(color.b), dimmed(color.a)};
}

void VornBakeNode::mergeTwoVert(engine::Vertex* a, const engine::Vertex* b, int count, Vec2 offset) const {
    // The first pair decides for all, and the count is checked before it's read.
    const bool blendsColor = count > 0 && a[0].color != b[0].color;
    for (int i = 0; i < count; ++i) {
        // With a at 10, b at 20, a fraction of 0.25 and an offset of 3, the result is 15.5.
        a[i].position.x += offset.x + (b[i].position.x - a[i].position.x) * _frameFraction;
        a[i].position.y += offset.y + (b[i].position.y - a[i].position.y) * _frameFraction;
        if (blendsColor) a[i].color = bake::blend(a[i].color, b[i].color, _frameFraction);
    }
}
