#include "scenes/writing/TimelineWriter.h"

#include "scenes/notation/Motion.h"
#include "scenes/notation/Units.h"

namespace scenes {
namespace {

using namespace drovik::VORNNodeProperty;
using Words = std::vector<Word>;

constexpr size_t PointsOfCurve = 49;

/// What a node has when nobody says anything else.
std::string_view usualValue(std::string_view property) {
    constexpr std::pair<std::string_view, std::string_view> Usual[] = {
        {"position", "0,0"}, {"scale", "1"},     {"skew", "0,0"},    {"rotation", "0"},  {"rotationX", "0"},
        {"rotationY", "0"},  {"opacity", "255"}, {"visible", "yes"}, {"enabled", "yes"}, {"color", "#FFFFFF"}};
    for (const auto& [name, value] : Usual)
        if (name == property) return value;
    return {};
}

/// The words between ";", the first ones left out.
std::vector<Words> splitKeyframes(const Words& words, size_t first) {
    std::vector<Words> keyframes(1);
    for (size_t i = first; i < words.size(); ++i) {
        if (words[i] == ";")
            keyframes.emplace_back();
        else
            keyframes.back().push_back(words[i]);
    }
    if (keyframes.back().empty()) keyframes.pop_back();
    float last = 0;
    for (const Words& keyframe : keyframes) {
        if (keyframe.size() < 2) fail("a keyframe is a time and a value");
        const float time = readNumber(keyframe[0].text);
        if (time < last) fail("keyframes stand in the order of their times");
        last = time;
    }
    if (keyframes.empty()) fail("there is no keyframe");
    return keyframes;
}

engine::Vec2 toPoint(const DrovikInfo::Vec2& point) {
    return {point.x(), point.y()};
}

/// The curve that each keyframe's line names after "via" leads to the next keyframe.
void writeCurves(const std::vector<Words>& keyframes, const DrovikInfo::Position& base, ValueReader& values,
                 DrovikInfo::SequenceProperty& channel) {
    for (size_t i = 0; i < keyframes.size(); ++i) {
        const Words& words = keyframes[i];
        if (words.size() < 3 || !(words[words.size() - 3] == "via")) continue;
        if (i + 1 == keyframes.size()) fail("the last keyframe leads nowhere");
        DrovikInfo::Vec2 control1, control2;
        values.readPlace(words[words.size() - 2].text, base, control1);
        values.readPlace(words[words.size() - 1].text, base, control2);
        DrovikInfo::Keyframe& keyframe = *channel.mutable_keyframes(i);
        for (const engine::Vec2 point :
             equalPoints(toPoint(keyframe.value().vec2()), toPoint(control1), toPoint(control2),
                         toPoint(channel.keyframes(i + 1).value().vec2()), PointsOfCurve)) {
            DrovikInfo::Vec2& stored = *keyframe.add_equalpoints();
            stored.set_x(point.x);
            stored.set_y(point.y);
        }
    }
}

}  // namespace

void TimelineWriter::write(const TimelineText& text, DrovikInfo::Sequences& timeline) {
    atLine(text.line, [&] {
        timeline.set_duration(text.duration);
        timeline.set_name(_values.index(text.name));
        timeline.set_sequenceid(text.id);
        const TimelineText* next = _scene.findTimeline(text.next);
        if (!next && !text.next.empty()) fail("there is no timeline \"" + text.next + "\"");
        timeline.set_chainedsequenceid(next ? next->id : -1);
    });
    for (const Line& line : text.channels) {
        atLine(line.number, [&] {
            const Words words = splitWords(line.text, ";");
            if (words.size() < 3) fail("a channel is a node, a property and keyframes");
            if (findNumber(words[1].text)) {
                if (!writeEvents(words[0].text, splitKeyframes(words, 1), timeline))
                    fail("\"" + words[0].text + "\" is no event; there are call, sound, event, vibrate and pattern");
            } else {
                writeChannel(splitKeyframes(words, 2), words[0].text, words[1].text, text.id);
            }
        });
    }
}

bool TimelineWriter::writeEvents(const std::string& channel, const std::vector<Words>& keyframes,
                                 DrovikInfo::Sequences& timeline) {
    for (const Words& words : keyframes) {
        const float time = readNumber(words[0].text);
        const std::string& value = words[1].text;
        if (channel == "call") {
            const auto [target, name] = splitEntry(value, ':');
            DrovikInfo::CallbackKeyframe& keyframe = *timeline.add_callbackkeyframes();
            keyframe.set_time(time);
            keyframe.set_targettype(static_cast<int>(readTarget(target)));
            keyframe.set_name(_values.index(name));
        } else if (channel == "sound") {
            DrovikInfo::SoundKeyframe& keyframe = *timeline.add_soundkeyframes();
            keyframe.set_time(time);
            keyframe.set_soundfile(_values.index(value));
        } else if (channel == "event") {
            DrovikInfo::Wise event;
            _values.readWise(value, event);
            DrovikInfo::WiseKeyframe& keyframe = *timeline.add_wisekeyframes();
            keyframe.set_time(time);
            keyframe.set_bnk_file_name(event.bnkfile());
            keyframe.set_event_name(event.eventname());
            keyframe.set_isforce(event.isforce());
            if (words.size() > 2) keyframe.set_volumeoffset(readInteger(words[2].text) - 100);
            for (const DrovikInfo::WiseParam& parameter : event.params()) {
                DrovikInfo::WiseKeyframeParam& stored = *keyframe.add_params();
                stored.set_key(parameter.key());
                stored.set_value(parameter.value());
            }
        } else if (channel == "vibrate") {
            const std::vector<float> pair = readNumbers(value, 2);
            DrovikInfo::ShakeKeyframe& keyframe = *timeline.add_shakekeyframes();
            keyframe.set_time(time);
            keyframe.set_vibrateparam1(static_cast<int>(pair[0]));
            keyframe.set_vibrateparam2(static_cast<int>(pair[1]));
        } else if (channel == "pattern") {
            DrovikInfo::Shake2Keyframe& keyframe = *timeline.add_shake2keyframes();
            keyframe.set_time(time);
            keyframe.set_vibrationsequence(_values.index(value));
        } else {
            return false;
        }
    }
    return true;
}

void TimelineWriter::writeChannel(const std::vector<Words>& keyframes, const std::string& nodeName,
                                  const std::string& propertyName, int timeline) {
    const NodeWriter::Written& node = _nodes.find(nodeName);
    const scene_format::SceneProperty* property = scene_format::findTimelineProperty(*node.type, propertyName);
    if (!property) fail("no timeline can animate \"" + propertyName + "\" of a " + std::string(node.type->name));
    const DrovikInfo::Property* base = needBase(node, *property, keyframes[0][1].text);

    DrovikInfo::SequencePropertyMap* channels = nullptr;
    for (DrovikInfo::SequencePropertyMap& there : *node.node->mutable_animatedproperties())
        if (there.sequenceid() == timeline) channels = &there;
    if (!channels) {
        channels = node.node->add_animatedproperties();
        channels->set_sequenceid(timeline);
    }
    const int name = _values.index(propertyName);
    for (const DrovikInfo::SequenceProperty& there : channels->properties())
        if (there.name() == name) fail("\"" + nodeName + " " + propertyName + "\" stands there already");

    DrovikInfo::SequenceProperty& channel = *channels->add_properties();
    channel.set_type(property->type);
    channel.set_name(name);
    for (const Words& words : keyframes) writeKeyframe(words, node, *property, base, *channel.add_keyframes());
    channel.mutable_keyframes()->rbegin()->clear_easing();
    if (property->type == Position) writeCurves(keyframes, base->value().position(), _values, channel);
}

/// TIME VALUE [EASING] [via x,y x,y]
void TimelineWriter::writeKeyframe(const Words& words, const NodeWriter::Written& node,
                                   const scene_format::SceneProperty& property, const DrovikInfo::Property* base,
                                   DrovikInfo::Keyframe& keyframe) {
    keyframe.set_time(readNumber(words[0].text));
    const std::string& value = words[1].text;
    if (property.type == Position) {
        _values.readPlace(value, base->value().position(), *keyframe.mutable_value()->mutable_vec2());
    } else if (property.name == "animation") {
        keyframe.mutable_value()->set_intvalue(subTimeline(*node.text, value));
    } else {
        _values.read(property, value, *keyframe.mutable_value());
    }

    const bool hasEasing = words.size() > 2 && !(words[2] == "via");
    *keyframe.mutable_easing() = readEasing(hasEasing ? words[2].text : "linear");
    const size_t expected = hasEasing ? 3 : 2;
    const bool hasCurve = words.size() == expected + 3 && words[expected] == "via" && property.type == Position;
    if (words.size() != expected && !hasCurve) fail("behind a keyframe's easing comes nothing but \"via x,y x,y\"");
}

/// What a timeline animates also stands among the node's own properties: it goes back to that value.
const DrovikInfo::Property* TimelineWriter::needBase(const NodeWriter::Written& node,
                                                     const scene_format::SceneProperty& property,
                                                     const std::string& firstValue) {
    const int name = _values.index(std::string(property.name));
    if (const DrovikInfo::Property* there = NodeWriter::findProperty(*node.node, name)) return there;
    if (property.type == TimelineInteger) return nullptr;
    DrovikInfo::Property& added = *node.node->add_properties();
    added.set_name(name);
    added.set_type(property.type);
    const std::string_view usual = usualValue(property.name);
    _values.read(property, usual.empty() ? firstValue : std::string(usual), *added.mutable_value());
    return &added;
}

int TimelineWriter::subTimeline(const NodeText& node, const std::string& name) {
    if (findNumber(name)) return readInteger(name);
    const PropertyText* file = node.find("vornFile");
    const SceneText* scene = file ? _values.content().findScene(file->value.substr(0, file->value.find('.'))) : nullptr;
    const TimelineText* timeline = scene ? scene->findTimeline(name) : nullptr;
    if (!timeline) fail("the sub-scene has no timeline \"" + name + "\"");
    return timeline->id;
}

}  // namespace scenes
