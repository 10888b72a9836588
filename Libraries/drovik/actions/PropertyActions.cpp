#include "drovik/actions/PropertyActions.h"

#include "drovik/nodes/PolygonClippingNode.h"
#include "drovik/nodes/WDFrameActionSprite.h"
#include "drovik/timeline/VORNAnimationManager.h"
#include "engine/widgets/MediaPlayer.h"
#include "scene_format/NodeInterfaces.h"
#include "text/TakesText.h"

namespace drovik {

void VORNSetSpriteFrame::update(float) {
    if (auto* sprite = targetAs<engine::Sprite>()) sprite->setSpriteFrame(_data.get());
}

void VORNAnimation::update(float) {
    VORNAnimationManager* player = VORNAnimationManager::fromNode(getTarget());
    if (!player) return;
    if (_data == -1 || _data == -2) _data = player->getAutoPlaySequenceId();
    if (_data == -1)
        player->refreshStatusOnFirstFream(-1, 0);
    else
        player->runAnimations(_data, 0);
}

void VORNLabelString::update(float) {
    if (auto* label = targetAs<TakesText>()) label->setLocalizationString(_data);
}

void VornBakeAnimationInstantAction::update(float) {
    auto* player = targetAs<BakeAnimationPlayer>();
    if (player && !_data.animationName.empty()) player->playAnimation(_data.animationName, _data.loop, 1);
}

void MediaActionInstant::update(float) {
    auto* player = targetAs<engine::MediaPlayer>();
    if (!player) return;
    player->setFileName(_data.fileName);
    player->setKeepAspectRatioEnabled(_data.keepAspectRatio);
    player->setLooping(_data.loop);
    player->play();
}

VORNFrameIndexTo* VORNFrameIndexTo::create(float duration, int from, int to) {
    return engine::create<VORNFrameIndexTo>(&VORNFrameIndexTo::initWithDuration, duration, from, to);
}

bool VORNFrameIndexTo::initWithDuration(float duration, int from, int to) {
    _from = from;
    _to = to;
    return IntervalAction::initWithDuration(duration);
}

void VORNFrameIndexTo::update(float t) {
    if (auto* sprite = dynamic_cast<WDFrameActionSprite*>(getTarget()))
        sprite->setFrameIndex(int(float(_from) + float(_to - _from) * t));
}

VORNPolygonVertsAction* VORNPolygonVertsAction::create(float duration, std::vector<engine::Vec2> from,
                                                       std::vector<engine::Vec2> to) {
    return engine::create<VORNPolygonVertsAction>(&VORNPolygonVertsAction::initWithDuration, duration, std::move(from),
                                                  std::move(to));
}

bool VORNPolygonVertsAction::initWithDuration(float duration, std::vector<engine::Vec2> from,
                                              std::vector<engine::Vec2> to) {
    _from = std::move(from);
    _to = std::move(to);
    while (_to.size() < _from.size()) _to.push_back(_from[_to.size()]);
    return IntervalAction::initWithDuration(duration);
}

void VORNPolygonVertsAction::update(float t) {
    auto* node = dynamic_cast<PolygonClippingNode*>(getTarget());
    if (!node) return;
    _now.clear();
    for (size_t i = 0; i < _from.size(); ++i) _now.push_back(_from[i].lerp(_to[i], t));
    node->setPolygonVerts(_now);
}

VORNEaseInstant* VORNEaseInstant::create(engine::IntervalAction* inner) {
    return engine::create<VORNEaseInstant>(&VORNEaseInstant::initWithAction, inner);
}

engine::Action* VORNEaseInstant::reverse() const {
    return create(dynamic_cast<engine::IntervalAction*>(getInnerAction()->reverse()));
}

}  // namespace drovik
