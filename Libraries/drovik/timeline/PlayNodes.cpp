// What timelines do to the nodes of a scene.
#include "drovik/reader/Geometry.h"
#include "drovik/timeline/VORNAnimationManager.h"
#include "drovik/timeline/VORNNodePropertyHelper.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"

namespace drovik {
namespace {

constexpr int PropertyTag = 101;

using Steps = std::vector<engine::IntervalAction*>;

/// These change at their first keyframe; other steps were there from the start of the timeline.
bool changesAtFirstKeyframe(const std::string& property) {
    return property == "animation" || property == "frame" || property == "string" || property == "bakeAnimation";
}

void addDelay(Steps& steps, float seconds) {
    if (seconds > 0) steps.push_back(engine::Delay::create(seconds));
}

void addUnlessNull(Steps& steps, engine::IntervalAction* action) {
    if (action) steps.push_back(action);
}

}  // namespace

/// Moves all nodes to the start of a timeline, and with `run` on from there. Some properties tell others of their
/// change, who may ask for another timeline or remove the scene; then nothing more happens here.
void VORNAnimationManager::resetAllChildrenAnimtion(int id, float tween, bool run) {
    static const Channels None;
    const unsigned turn = _turn;
    for (const auto& node : getAnimatedNodes()) {
        stopActionsOf(*node);
        const AnimatedNode& entry = *findNode(node.get());
        const auto found = entry.timelines.find(id);
        const Channels& channels = found == entry.timelines.end() ? None : found->second;
        for (const auto& [property, channel] : channels) {
            setFirstFrame(node.get(), *channel, tween);
            if (isOvertaken(turn)) return;
            if (run) runAction(node.get(), *channel, tween);
        }
        for (const auto& [property, value] : entry.baseValues) {
            if (channels.count(property)) continue;
            setAnimatedProperty(property, node.get(), value, getObject(node.get(), property), tween);
            if (isOvertaken(turn)) return;
        }
    }
}

void VORNAnimationManager::setFirstFrame(engine::Node* node, VORNSequenceProperty& channel, float tween) {
    const std::string& property = channel.getName();
    if (channel.getKeyframes().empty())
        return setAnimatedProperty(property, node, getBaseValue(node, property), getObject(node, property), tween);
    const VORNKeyframe& first = *channel.getKeyframes().front();
    setAnimatedProperty(property, node, first.getValue(), first.getObject(), tween);
}

void VORNAnimationManager::setAnimatedProperty(const std::string& property, engine::Node* node,
                                               const engine::Value& value, engine::Ref* object, float tween) {
    if (tween <= 0) return VORNNodePropertyHelper::setAnimatedProperty(*this, property, node, value, object);
    const auto jump = [self = engine::WeakPtr<VORNAnimationManager>(this), property, value,
                       object = engine::RefPtr<engine::Ref>(object)](engine::Node* target) {
        if (self) VORNNodePropertyHelper::setAnimatedProperty(*self.get(), property, target, value, object.get());
    };
    node->runAction(engine::Sequence::create(engine::Delay::create(tween), engine::Call::create(jump)));
}

engine::IntervalAction* VORNAnimationManager::getAction(const VORNKeyframe* start, const VORNKeyframe& end,
                                                        const std::string& property, engine::Node* node) {
    return VORNNodePropertyHelper::getAction(*this, start, end, property, node);
}

void VORNAnimationManager::runAction(engine::Node* node, VORNSequenceProperty& channel, float tween) {
    const engine::Vector<VORNKeyframe>& keyframes = channel.getKeyframes();
    const std::string& property = channel.getName();
    if (keyframes.empty() || (keyframes.size() == 1 && property == "bakeAnimation")) return;

    Steps steps;
    addDelay(steps, keyframes.front()->getTime() + tween);
    const size_t delays = steps.size();
    if (keyframes.size() == 1) addUnlessNull(steps, getAction(keyframes[0].get(), *keyframes[0], property, node));
    for (size_t i = 0; i + 1 < keyframes.size(); ++i) {
        const VORNKeyframe &from = *keyframes[i], &to = *keyframes[i + 1];
        if ((i == 0 && changesAtFirstKeyframe(property)) || property == "videoConfig")
            addUnlessNull(steps, getAction(&from, from, property, node));
        if (engine::IntervalAction* segment = getAction(&from, to, property, node))
            steps.push_back(getEaseAction(segment, from.getEasingType(), from.getEasingOpt()));
    }
    if (steps.size() == delays) return;
    engine::IntervalAction* way = steps.size() == 1 ? steps.front() : engine::Sequence::create(steps);
    engine::Speed* action = engine::Speed::create(way, _speed);
    action->setTag(PropertyTag);
    node->runAction(action);
}

void VORNAnimationManager::updateSpeed(float speed) {
    _speed = speed;
    const std::function<void(engine::Node&)> visit = [&](engine::Node& node) {
        for (const auto& action : node.getRunningActions()) {
            auto* moving = action->getTag() == PropertyTag ? dynamic_cast<engine::Speed*>(action.get()) : nullptr;
            if (moving) moving->setSpeed(speed);
        }
        node.forEachChild(visit);
    };
    if (engine::Node* root = getRootNode()) visit(*root);
}

engine::IntervalAction* VORNAnimationManager::getNodeAniByName(std::string_view name, engine::Node* node,
                                                               engine::Vec2 offset) {
    const AnimatedNode* entry = findNode(node);
    const auto timeline = entry ? entry->timelines.find(getSequenceId(name)) : ChannelsByTimeline::const_iterator();
    if (!entry || timeline == entry->timelines.end()) return nullptr;

    Steps channels;
    for (const auto& [property, channel] : timeline->second) {
        const engine::Vector<VORNKeyframe>& keyframes = channel->getKeyframes();
        if (keyframes.size() < 2) continue;
        Steps steps;
        addDelay(steps, keyframes.front()->getTime());
        for (size_t i = 0; i + 1 < keyframes.size(); ++i) {
            const VORNKeyframe &from = *keyframes[i], &to = *keyframes[i + 1];
            engine::IntervalAction* segment = nullptr;
            if (property != "position") {
                segment = getAction(&from, to, property, node);
            } else if (const auto place = VORNNodePropertyHelper::findPosition(*this, node, to.getValue())) {
                segment = engine::MoveTo::create(to.getTime() - from.getTime(), *place + offset);
            }
            if (segment) steps.push_back(getEaseAction(segment, from.getEasingType(), from.getEasingOpt()));
        }
        addUnlessNull(channels, engine::Sequence::create(steps));
    }
    return engine::Spawn::create(channels);
}

}  // namespace drovik
