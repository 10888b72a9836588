#include "text/batching/MergedFrames.h"

#include "engine/particles/ParticleNode.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/sprites/Sprite.h"
#include "engine/widgets/ProgressTimer.h"
#include "scene_format/NodeInterfaces.h"

namespace mtp {
namespace {

/// The name of the sprite's frame. Single pictures are merged under their files' names. "" for a part of a picture.
std::string nameOf(const engine::Sprite& sprite) {
    const engine::SpriteFrame* frame = sprite.getSpriteFrame();
    if (!frame || !frame->getSheet().empty()) return frame ? frame->getName() : "";
    const engine::Texture* texture = frame->getTexture();
    if (frame->isRotated() || frame->getRect() != engine::Rect({}, texture->getContentSize())) return "";
    return texture->getPath().substr(texture->getPath().rfind('/') + 1);
}

bool showMergedFrame(engine::Sprite& sprite, const std::set<std::string>& sheets) {
    const std::string name = nameOf(sprite);
    if (name.empty()) return false;
    engine::SpriteFrame* frame = sheets.empty() ? nullptr : engine::SpriteFrameCache::get().getFrame(name, sheets);
    if (!frame || frame == sprite.getSpriteFrame()) return true;
    const engine::BlendFunc blend = sprite.getBlendFunc();
    const engine::Size size = sprite.getContentSize();
    sprite.setSpriteFrame(frame);
    if (sprite.getContentSize() != size) sprite.setContentSize(size);
    sprite.setBlendFunc(blend);
    return true;
}

template <class Particles>
bool resetParticles(Particles& particles, const std::set<std::string>& sheets) {
    auto* blended = dynamic_cast<engine::Blended*>(&particles);
    const engine::BlendFunc blend = blended ? blended->getBlendFunc() : engine::BlendFunc();
    if (!sheets.empty()) particles.resetTextureByKeyInfo(sheets);
    if (blended) blended->setBlendFunc(blend);
    return true;
}

}  // namespace

bool showMergedFrame(engine::Node* node, const std::set<std::string>& sheets) {
    if (auto* sprite = dynamic_cast<engine::Sprite*>(node)) return showMergedFrame(*sprite, sheets);
    if (auto* bar = dynamic_cast<engine::ProgressTimer*>(node)) {
        if (!bar->getSprite() || !showMergedFrame(*bar->getSprite(), sheets)) return false;
        bar->resetBySpriteFrame();
        return true;
    }
    if (auto* particles = dynamic_cast<SheetPictureHolder*>(node)) return resetParticles(*particles, sheets);
    if (auto* particles = dynamic_cast<engine::ParticleNode*>(node)) return resetParticles(*particles, sheets);
    return false;
}

}  // namespace mtp
