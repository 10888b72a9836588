/*
 * Sends a sprite along a designed curve from one world position to another and reports its
 * arrival. playFlyAnim turns positions and scales from world into layer terms, and _runFlyAction
 * starts the motion plus a fallback timer on the same sprite.
 */
#include "deruvo/views/board/effects/EffectPlayer.h"

#include "deruvo/data/Outside.h"
#include "deruvo/views/Sprites.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"

namespace Vellora {

using engine::Node, engine::RefPtr, engine::Vec2;

namespace {

constexpr float UsualDuration = 0.3f;
constexpr float Patience = 0.35f;  // until a flight that doesn't end is ended

}  // namespace

EffectPlayer* EffectPlayer::create() {
    return engine::create<EffectPlayer>();
}

bool EffectPlayer::init() {
    // May be null without making init fail; playFlyAnim then ends each flight at once.
    _flyCurve = drovik::DrovikAnim::createFromAnimFile("Lirasto_棋盘模块_主元素_飞行速度曲线");
    return true;
}

void EffectPlayer::playFlyAnim(int, Vec2 from, Vec2 to, const std::string& picture, float startScale, float endScale,
                               const Done& done, bool playSound) {
    const bool canFly = _flyElementNode && _flyCurve;
    if (canFly && playSound) Outside::get().playSound("Gem_othregion_place_single");
    Node* sprite = canFly ? createSpriteByName(picture) : nullptr;
    if (!sprite) {
        if (done) done();
        return;
    }
    Node& layer = *_flyElementNode.get();
    // The first matrix entry is the layer's horizontal scale as long as it isn't rotated. On a
    // layer at 0.5, a wanted scale of 1 becomes 2. Values near 0 count as 1 to avoid a huge
    // quotient.
    const float worldScale = layer.getNodeToWorldTransform()[0][0];
    const float layerScale = worldScale > 0.001f ? worldScale : 1;
    sprite->setScale(startScale / layerScale);
    sprite->setPosition(layer.convertToNodeSpace(from));
    layer.addChild(sprite);
    _runFlyAction(*sprite, sprite->getPosition(), layer.convertToNodeSpace(to), endScale / layerScale, done);
    if (playSound) Outside::get().playSound("Gem_store_place");
}

void EffectPlayer::_runFlyAction(Node& sprite, Vec2 from, Vec2 to, float scale, const Done& done) {
    // All flights share this one curve, so its end points must be set right before getAction.
    _flyCurve->startPoint = from;
    _flyCurve->endPoint = to;
    const float duration = _flyCurve->duration > 0 ? _flyCurve->duration : UsualDuration;

    // Whichever comes first ends the other, since both go with the sprite.
    const auto finish = [&sprite, done] {
        // Leaving the parent could destroy the sprite while its own callback is still running;
        // this reference keeps it alive until the end.
        const RefPtr<Node> held = &sprite;
        sprite.removeFromParent();
        if (done) done();
    };
    sprite.runAction(engine::Sequence::create(
        engine::Spawn::create(_flyCurve->getAction(false), engine::ScaleTo::create(duration, scale)),
        engine::Call::create(finish)));
    // With the usual duration this comes after 0.3 + 0.35 = 0.65 seconds.
    sprite.scheduleOnce([finish](float) { finish(); }, "fly_complete_fallback", duration + Patience);
}

void EffectPlayer::cancelAllFlyAnimations() {
    if (_flyElementNode) _flyElementNode->removeAllChildren();
}

}  // namespace Vellora
