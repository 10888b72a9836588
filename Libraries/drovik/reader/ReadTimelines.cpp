/*
 * Turns the timelines of a scene file into what the animation manager plays. One part reads the
 * sequences with their channels of events, such as callbacks, sounds and shakes, which belong to
 * the scene as a whole. The other reads the animated properties of a single node, while it is
 * being built, into channels of keyframes keyed by sequence id and property name. Both parts end
 * in the animation manager, where the sequence id ties them together.
 */
#include "drovik/reader/VORNReader.h"
#include "drovik/timeline/VORNNodePropertyHelper.h"
#include "scene_format/PropertyType.h"

// GCC 12 takes the unused alternatives of a moved variant for uninitialised values.
#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"

namespace drovik {
namespace {

using engine::Value;

/// One channel of events, or null when there are none.
template <class Messages, class ValueOf>
engine::RefPtr<VORNSequenceProperty> readEvents(const Messages& messages, ValueOf valueOf) {
    // Null rather than an empty channel, and the sequence is handed that null.
    if (messages.empty()) return nullptr;
    const auto channel = engine::make<VORNSequenceProperty>();
    for (const auto& message : messages) {
        const auto keyframe = engine::make<VORNKeyframe>();
        // Keyframes stay in the order of the file; nothing here sorts them by time.
        keyframe->setTime(message.time());
        keyframe->setValue(valueOf(message));
        channel->getKeyframes().push_back(keyframe);
    }
    return channel;
}

Value valueOf(const DrovikInfo::WiseKeyframe& event) {
    Value::List parameters;
    for (const DrovikInfo::WiseKeyframeParam& parameter : event.params())
        parameters.emplace_back(Value::List{parameter.key(), parameter.value()});
    // The order is fixed: bank, event, force flag, list of key and value pairs, volume. The file
    // stores the volume as an offset from 100, so 0 becomes 100 and -20 becomes 80.
    return Value::List{event.bnk_file_name(), event.event_name(), event.isforce(), std::move(parameters),
                       event.volumeoffset() + 100};
}

/// Rates and periods have one number, a curve of its own has four, all others have none.
VORNKeyframe::EasingOptions optionsOf(const DrovikInfo::Easing& easing) {
    // Types 2 to 7 give one number, 35 gives x1, y1, x2 and y2 in this order, and a type such as 8
    // gives nothing.
    constexpr int FirstWithNumber = 2, LastWithNumber = 7, Curve = 35;
    if (easing.type() >= FirstWithNumber && easing.type() <= LastWithNumber)
        return {easing.opt().easing1fopt().value()};
    if (easing.type() != Curve) return {};
    const DrovikInfo::Easing4fOpt& curve = easing.opt().easing4fopt();
    return {curve.x1(), curve.y1(), curve.x2(), curve.y2()};
}

}  // namespace

void VORNReader::readSequences() {
    _hasLoaded = true;
    // These events hold an index in place of their text, so it is looked up before it goes into a
    // value.
    const auto text = [this](int index) { return Value(readCachedString(index)); };
    for (const DrovikInfo::Sequences& message : _scene->sequences()) {
        const auto sequence = engine::make<VORNSequence>();
        sequence->setDuration(message.duration());
        sequence->setName(readCachedString(message.name()));
        sequence->setSequenceId(message.sequenceid());
        sequence->setChainedSequenceId(message.chainedsequenceid());
        sequence->setCallbackChannel(readEvents(message.callbackkeyframes(), [&](const auto& event) {
                                         return Value::List{text(event.name()), event.targettype()};
                                     }).get());
        sequence->setSoundChannel(
            readEvents(message.soundkeyframes(), [&](const auto& event) {
                return Value::List{text(event.soundfile()), event.playparam1(), event.playparam2(), event.playparam3()};
            }).get());
        sequence->setWiseChannel(readEvents(message.wisekeyframes(), valueOf).get());
        sequence->setShakeChannel(readEvents(message.shakekeyframes(), [](const auto& event) {
                                      return Value::List{event.vibrateparam1(), event.vibrateparam2()};
                                  }).get());
        // The value here is the bare text, not a list as in the other channels.
        sequence->setShake2Channel(readEvents(message.shake2keyframes(), [&](const auto& event) {
                                       return text(event.vibrationsequence());
                                   }).get());
        _animationManager->getSequences().push_back(sequence);
    }
    _animationManager->setAutoPlaySequenceId(_scene->autoplaysequenceid());
}

void VORNReader::readAnimatedProperties(engine::Node* node, const DrovikInfo::Node& message) {
    // Cleared even for a node without timelines, or the names of the node read before it would
    // stay.
    _animatedProperties.clear();
    if (message.animatedproperties().empty()) return;
    VORNAnimationManager::ChannelsByTimeline timelines;
    for (const DrovikInfo::SequencePropertyMap& timeline : message.animatedproperties()) {
        VORNAnimationManager::Channels channels;
        for (const DrovikInfo::SequenceProperty& property : timeline.properties()) {
            const auto channel = readChannel(property);
            _animatedProperties.insert(channel->getName());
            // A property that comes twice in one timeline keeps its last channel. Across timelines
            // its name enters the set once: a position animated in sequences 0 and 1 gives one
            // name but two channels.
            channels[channel->getName()] = channel;
        }
        timelines[timeline.sequenceid()] = std::move(channels);
    }
    _animationManager->addNode(node, std::move(timelines));
}

engine::RefPtr<VORNSequenceProperty> VORNReader::readChannel(const DrovikInfo::SequenceProperty& message) {
    const auto channel = engine::make<VORNSequenceProperty>();
    channel->setName(readCachedString(message.name()));
    channel->setType(message.type());
    for (const DrovikInfo::Keyframe& each : message.keyframes()) {
        const auto keyframe = readKeyframe(message.type(), each);
        channel->getKeyframes().push_back(keyframe);
        // Only when batching does the manager also collect the keyframes that change a picture.
        if (_isBatch && message.type() == VORNNodeProperty::SpriteFrame)
            _animationManager->addDisplayFrameKeykframe(keyframe.get());
    }
    return channel;
}

engine::RefPtr<VORNKeyframe> VORNReader::readKeyframe(int type, const DrovikInfo::Keyframe& message) {
    const auto keyframe = engine::make<VORNKeyframe>();
    std::vector<engine::Vec2> points;
    for (const DrovikInfo::Vec2& point : message.equalpoints()) points.emplace_back(point.x(), point.y());
    keyframe->setEqualPoints(std::move(points));
    keyframe->setTime(message.time());
    keyframe->setEasingType(message.easing().type());
    keyframe->setEasingOpt(optionsOf(message.easing()));
    if (type == VORNNodeProperty::SpriteFrame) {
        const DrovikInfo::SpriteFrame& frame = message.value().spriteframe();
        // The picture is looked up while reading and kept as the keyframe's object, besides the
        // value that is set below.
        keyframe->setObject(
            getSpriteFrameByName(readCachedString(frame.framename()), readCachedString(frame.spritesheet()), true));
    }
    Value value;
    // The helper writes its result into `value`, which is then moved into the keyframe.
    VORNNodePropertyHelper::assignProtobufToCCValue(*this, type, message.value(), value, false);
    keyframe->setValue(std::move(value));
    return keyframe;
}

}  // namespace drovik
