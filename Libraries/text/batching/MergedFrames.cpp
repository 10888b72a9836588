/*
 * Swaps the picture that a node shows for the frame of the same name on merged sheets.
 * showMergedFrame() finds out by casts what kind of node it has and hands it on to resetSprite()
 * or resetParticles(), which keep the blending as it was. The name to look for comes from
 * nameOf(), so a loose picture and its merged copy meet under the file's name.
 */
#include "text/batching/MergedFrames.h"

#include "engine/particles/ParticleNode.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/sprites/NineSliceSprite.h"
#include "engine/sprites/Sprite.h"
#include "engine/widgets/ProgressTimer.h"
#include "scene_format/NodeInterfaces.h"

namespace mtp {
namespace {

/// The name of a frame. Single pictures are merged under their files' names. "" for a part of a picture.
std::string nameOf(const engine::SpriteFrame* frame) {
    if (!frame || !frame->getSheet().empty()) return frame ? frame->getName() : "";
    const engine::Texture* texture = frame->getTexture();
    // Only an unturned frame over the whole texture stands for its file. "ui/coin.png" gives
    // "coin.png"; without a slash, rfind() returns npos, npos + 1 is 0, and the whole path is the
    // name.
    if (frame->isRotated() || frame->getRect() != engine::Rect({}, texture->getContentSize())) return "";
    return texture->getPath().substr(texture->getPath().rfind('/') + 1);
}

template <class Sprite>
bool resetSprite(Sprite& sprite, const std::set<std::string>& sheets) {
    const std::string name = nameOf(sprite.getSpriteFrame());
    if (name.empty()) return false;
    engine::SpriteFrame* frame = engine::SpriteFrameCache::get().getFrame(name, sheets);
    // Still true when nothing is swapped: false is kept for pictures without a name.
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
    particles.resetTextureByKeyInfo(sheets);
    if (blended) blended->setBlendFunc(blend);
    return true;
}

}  // namespace

bool showMergedFrame(engine::Node* node, const std::set<std::string>& sheets) {
    if (auto* sprite = dynamic_cast<engine::Sprite*>(node)) return resetSprite(*sprite, sheets);
    if (auto* sprite = dynamic_cast<engine::NineSliceSprite*>(node)) return resetSprite(*sprite, sheets);
    if (auto* bar = dynamic_cast<engine::ProgressTimer*>(node)) {
        if (!bar->getSprite() || !resetSprite(*bar->getSprite(), sheets)) return false;
        // The bar is reset after its inner sprite, as it has to take over the frame set there.
        bar->resetBySpriteFrame();
        return true;
    }
    if (auto* particles = dynamic_cast<SheetPictureHolder*>(node)) return resetParticles(*particles, sheets);
    if (auto* particles = dynamic_cast<engine::ParticleNode*>(node)) return resetParticles(*particles, sheets);
    return false;
}

}  // namespace mtp
