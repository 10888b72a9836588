/*
 * Moves and scales gems frame by frame from its own list, without the engine's actions. playLift
 * and playDrop record the gem's present position and scale as the start of an entry, and update
 * advances the entries until they reach their end. Both drop the gem's older entry first, which
 * keeps the list to one entry per gem.
 */
#include "deruvo/views/board/GemAnimHelper.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "drovik/timeline/DrovikAnim.h"

namespace Vellora {

using engine::Node, engine::Vec2;

GemAnimHelper* GemAnimHelper::create() {
    return engine::create<GemAnimHelper>();
}

bool GemAnimHelper::init() {
    if (!Node::init()) return false;
    _loadAnimParams();
    scheduleUpdate();
    return true;
}

void GemAnimHelper::_loadAnimParams() {
    const auto readDuration = [](const char* file, float& duration) {
        const auto* curve = drovik::DrovikAnim::createFromAnimFile(file);
        // A missing file or a duration of 0 keeps the default, so the duration stays above 0 and
        // advance can divide by it.
        if (curve && curve->duration > 0) duration = curve->duration;
    };
    readDuration("Lirasto_棋盘模块_主元素_反馈抬起速度曲线", _lift.duration);
    readDuration("Lirasto_棋盘模块_主元素_反馈落下速度曲线", _drop.duration);
}

// Slow at first: with power 2, half the time gives 0.25 of the way. easeOut mirrors it and gives
// 0.75.
float GemAnimHelper::easeIn(float t, float power) {
    return std::pow(t, power);
}

float GemAnimHelper::easeOut(float t, float power) {
    return 1 - std::pow(1 - t, power);
}

void GemAnimHelper::playLift(Node* node, Done done) {
    if (!node) return;
    stopAll(node);
    const Vec2 position = node->getPosition();
    const float scale = node->getScale();
    // The target is relative to the present state: with the default values, a gem at scale 0.5
    // rises by 20 and grows to 0.55.
    _anims.push_back({node, easeIn, _lift.duration, _lift.power, position, position + Vec2(0, _lift.height), scale,
                      scale * _lift.scale, std::move(done)});
}

void GemAnimHelper::playDrop(Node* node, float scale, Done done) {
    if (!node) return;
    stopAll(node);
    const Vec2 position = node->getPosition();
    _anims.push_back({node, easeOut, _drop.duration, _drop.power, position, position - Vec2(0, _drop.height),
                      node->getScale(), scale, std::move(done)});
}

void GemAnimHelper::playPartialComplete(Node*, const Done& done) {
    if (done) done();
}

void GemAnimHelper::stopAll(const Node* node) {
    std::erase_if(_anims, [node](const AnimEntry& anim) { return anim.node == node; });
}

void GemAnimHelper::resetGem(Node* node, float scale, Vec2 position) {
    if (!node) return;
    stopAll(node);
    node->setScale(scale);
    node->setPosition(position);
}

// Told by the easing function, which playLift alone passes on. The entry goes when the motion
// ends, so the answer is true only during the rise.
bool GemAnimHelper::isLifted(const Node* node) const {
    return std::any_of(_anims.begin(), _anims.end(),
                       [node](const AnimEntry& anim) { return anim.node == node && anim.ease == easeIn; });
}

bool GemAnimHelper::AnimEntry::advance(float dt) {
    elapsed += dt;
    // Capped at 1, so a long frame lands exactly on the end values instead of beyond them.
    const float t = std::min(elapsed / duration, 1.0f);
    const float way = ease(t, power);
    node->setPosition(startPosition.lerp(endPosition, way));
    node->setScale(startScale + (endScale - startScale) * way);
    return t >= 1;
}

void GemAnimHelper::update(float dt) {
    std::vector<Done> ended;
    // The whole list is taken out and whatever still runs is put back, so nothing is erased from
    // the vector being walked.
    for (AnimEntry& anim : std::exchange(_anims, {})) {
        if (!anim.node->getParent()) continue;
        if (!anim.advance(dt))
            _anims.push_back(std::move(anim));
        else if (anim.done)
            ended.push_back(std::move(anim.done));
    }
    // They may start or stop other motions.
    for (const Done& done : ended) done();
}

}  // namespace Vellora
