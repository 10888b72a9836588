// The events of a timeline: callbacks, sounds and vibrations.
#include "drovik/actions/EventActions.h"
#include "drovik/reader/VORNSelectorResolver.h"
#include "drovik/timeline/VORNAnimationManager.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "engine/events/EventDispatcher.h"

namespace drovik {
namespace {

using engine::IntervalAction, engine::Value;

/// Who a callback is for.
enum CallbackTarget { RootNode = 1, Owner = 2, Everybody = 3 };

/// Each keyframe's action at its time. One that has none still takes its time.
template <class ActionOf>
IntervalAction* sequenceOf(VORNSequenceProperty& channel, ActionOf actionOf) {
    std::vector<IntervalAction*> steps;
    float previous = 0;
    for (const auto& keyframe : channel.getKeyframes()) {
        const float wait = keyframe->getTime() - previous;
        if (wait > 0) steps.push_back(engine::Delay::create(wait));
        if (IntervalAction* action = actionOf(keyframe->getValue())) steps.push_back(action);
        previous = keyframe->getTime();
    }
    return engine::Sequence::create(steps);
}

/// Null when the target doesn't know the name. The action holds its target, unless that is a node: a node holds the
/// scene and so the action, and the two would keep each other for as long as the scene is off stage.
IntervalAction* callTo(engine::Ref* target, const std::string& name) {
    auto* resolver = dynamic_cast<VORNSelectorResolver*>(target);
    if (!resolver || name.empty()) return nullptr;
    auto handler = resolver->onResolveVORNCCCallFuncSelector(target, name);
    if (!handler) return nullptr;
    const engine::RefPtr<engine::Ref> held(dynamic_cast<engine::Node*>(target) ? nullptr : target);
    return engine::Call::create([held, link = engine::WeakPtr<engine::Ref>(target), handler, name](engine::Node* node) {
        const engine::RefPtr<engine::Ref> alive(link.get());
        if (!alive) return;
        engine::EventDispatcher::get().dispatchCustomEvent("__CCCallFuncSelector__" + name);
        handler(node);
    });
}

IntervalAction* callToEverybody(const std::string& name) {
    return engine::Call::create([name] {
        std::string data = name;
        engine::EventDispatcher::get().dispatchCustomEvent(
            "VORNAnimationManager_ActionForCallbackChannel_VornWiseEvent", &data);
    });
}

}  // namespace

IntervalAction* VORNAnimationManager::actionForCallbackChannel(VORNSequenceProperty& channel) {
    return sequenceOf(channel, [this](const Value& callback) -> IntervalAction* {
        const std::string name = callback[size_t(0)].asString();
        switch (callback[size_t(1)].asInt()) {
            case RootNode:
                return callTo(getRootNode(), name);
            case Owner:
                return callTo(getOwner(), name);
            case Everybody:
                return callToEverybody(name);
            default:
                return nullptr;
        }
    });
}

IntervalAction* VORNAnimationManager::actionForSoundChannel(VORNSequenceProperty& channel) {
    return sequenceOf(channel, [this](const Value& sound) {
        return actionForSound(sound[size_t(0)].asString(), sound[size_t(1)].asFloat(), sound[size_t(2)].asFloat(),
                              sound[size_t(3)].asFloat());
    });
}

IntervalAction* VORNAnimationManager::actionForSound(const std::string& file, float pitch, float pan, float gain) {
    return VORNSoundEffect::actionWithSoundFile(file, pitch, pan, gain);
}

IntervalAction* VORNAnimationManager::actionForWiseChannel(VORNSequenceProperty& channel) {
    return sequenceOf(channel, [](const Value& event) {
        return VORNWiseEffect::actionWithConfig(event[size_t(0)].asString(), event[size_t(1)].asString(),
                                                event[size_t(2)].asBool(), event[size_t(3)].asList(),
                                                event[size_t(4)].asInt());
    });
}

IntervalAction* VORNAnimationManager::actionForShakeChannel(VORNSequenceProperty& channel) {
    return sequenceOf(channel, [](const Value& numbers) {
        return VORNShakeEffect::create(numbers[size_t(0)].asInt(), numbers[size_t(1)].asInt());
    });
}

IntervalAction* VORNAnimationManager::actionForShake2Channel(VORNSequenceProperty& channel) {
    return sequenceOf(channel, [](const Value& pattern) { return VORNShake2Effect::create(pattern.asString()); });
}

}  // namespace drovik
