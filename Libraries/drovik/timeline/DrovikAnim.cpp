/*
 * Loads a timeline for a single node and builds actions from it that lead between two points the
 * caller may choose. Loading keeps the keyframes by property and takes the two points from the
 * first and last position keyframe. Points set before loading are overwritten; those set
 * afterwards count from the next request for an action. Each request joins a property's eased
 * segments into a sequence and runs the properties side by side. The stored keyframes stay as they
 * are, so one object can give many actions with different points.
 */
#include "drovik/timeline/DrovikAnim.h"

#include <cmath>

#include "base/Log.h"
#include "drovik/actions/BezierEqualPointsAction.h"
#include "drovik/loaders/NodeLoaderLibrary.h"
#include "drovik/reader/VORNReader.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"

namespace drovik {
namespace {

using engine::IntervalAction, engine::Vec2;

// Tolerance for comparing keyframe times with 0 and with the duration.
constexpr float InstantSeconds = 0.000001f;

/// Files of this kind have whole numbers.
Vec2 pointOf(const VORNKeyframe& keyframe) {
    const engine::Value& value = keyframe.getValue();
    return {float(value[size_t(0)].asInt()), float(value[size_t(1)].asInt())};
}

engine::RefPtr<VORNKeyframe> makeKeyframe(const engine::Value& value, float time) {
    const auto keyframe = engine::make<VORNKeyframe>();
    keyframe->setValue(value);
    keyframe->setTime(time);
    // Type 1 is linear: getEaseAction hands such a segment back unwrapped and reads no options.
    keyframe->setEasingType(1);
    return keyframe;
}

/// From a way that leads from one point to another to one between two others, by turning and stretching.
class Mapping {
public:
    Mapping(Vec2 fileStart, Vec2 fileEnd, Vec2 start, Vec2 end) : _fileStart(fileStart), _start(start) {
        const Vec2 before = fileEnd - fileStart, after = end - start;
        // Equal ends give no direction, and the division below would be by zero. `_x` stays zero,
        // so every point lands on the start.
        if (before == Vec2()) return;
        const float scale = after.length() / before.length(), angle = after.angle() - before.angle();
        _x = Vec2(std::cos(angle), std::sin(angle)) * scale;
    }
    // Multiplies the way by `_x` as complex numbers. If (0, 0) to (10, 0) becomes (5, 5) to (5,
    // 25), the scale is 2, the angle 90 degrees and `_x` (0, 2): the point (5, 1) goes to (5 - 2,
    // 5 + 10) = (3, 15).
    Vec2 operator()(Vec2 point) const {
        const Vec2 way = point - _fileStart;
        return _start + Vec2(way.x * _x.x - way.y * _x.y, way.x * _x.y + way.y * _x.x);
    }

private:
    Vec2 _fileStart, _start;
    Vec2 _x;  ///< Where a step to the right leads.
};

}  // namespace

DrovikAnim* DrovikAnim::createFromAnimFile(const std::string& file) {
    return engine::create<DrovikAnim>(&DrovikAnim::init, file);
}

bool DrovikAnim::init(const std::string& name) {
    const std::string file = VORNReader::deletePathExtension(name) + ".vornanim";
    const auto reader = engine::make<VORNReader>(NodeLoaderLibrary::newDefaultNodeLoaderLibrary());
    engine::Node* root = reader->readNodeGraphFromFile(file);

    VORNAnimationManager& player = *reader->getAnimationManager();
    const auto nodes = player.getAnimatedNodes();
    if (root && player.getSequences().size() == 1 && nodes.size() == 1) {
        duration = player.getSequences().front()->getDuration();
        const auto& timelines = player.getTimelinesOf(nodes.front().get());
        if (timelines.size() == 1)
            for (const auto& [property, channel] : timelines.begin()->second)
                takeKeyframes(property, channel->getKeyframes(), player.getBaseValue(nodes.front().get(), property));
    }
    // A file refused above has left `_properties` empty, so it fails here as well.
    const auto position = _properties.find("position");
    if (position == _properties.end()) {
        base::log::error("scene", "\"%s\" holds no single timeline that moves a single node", file.c_str());
        return false;
    }
    startPoint = pointOf(*position->second.front());
    endPoint = pointOf(*position->second.back());
    return true;
}

/// From the first moment to the last.
void DrovikAnim::takeKeyframes(const std::string& property, Keyframes keyframes, const engine::Value& base) {
    if (keyframes.empty() || property == "displayFrame") return;
    if (keyframes.front()->getTime() < InstantSeconds)
        keyframes.insert(keyframes.begin(), makeKeyframe(base.isNull() ? keyframes.front()->getValue() : base, 0));
    // Holds the last value until the end. With a duration of 2 and the last keyframe at 1.5, this
    // adds a segment of 0.5 seconds.
    if (std::abs(keyframes.back()->getTime() - duration) > InstantSeconds)
        keyframes.push_back(makeKeyframe(keyframes.back()->getValue(), duration));
    _properties[property] = std::move(keyframes);
}

IntervalAction* DrovikAnim::getAction(bool rotate) const {
    const auto player = engine::make<VORNAnimationManager>();
    std::vector<IntervalAction*> properties;
    for (const auto& [property, keyframes] : _properties) {
        std::vector<IntervalAction*> steps;
        // `i + 1 < size` also holds for an empty list, where `size - 1` would wrap around.
        for (size_t i = 0; i + 1 < keyframes.size(); ++i) {
            IntervalAction* segment = getSegment(property, i, keyframes, *player, rotate);
            // A segment takes its easing from the keyframe it starts at.
            const VORNKeyframe& from = *keyframes[i];
            if (segment)
                steps.push_back(
                    VORNAnimationManager::getEaseAction(segment, from.getEasingType(), from.getEasingOpt()));
        }
        if (!steps.empty()) properties.push_back(engine::Sequence::create(steps));
    }
    return engine::Spawn::create(properties);
}

IntervalAction* DrovikAnim::getSegment(const std::string& property, size_t index, const Keyframes& keyframes,
                                       VORNAnimationManager& player, bool rotate) const {
    const VORNKeyframe &from = *keyframes[index], &to = *keyframes[index + 1];
    if (property == "position") return move(index, keyframes, rotate);
    if (property != "scale") return player.getAction(&from, to, property, nullptr);
    const Vec2 scale = pointOf(to);
    return engine::ScaleTo::create(to.getTime() - from.getTime(), scale.x, scale.y);
}

IntervalAction* DrovikAnim::move(size_t index, const Keyframes& keyframes, bool rotate) const {
    const VORNKeyframe &from = *keyframes[index], &to = *keyframes[index + 1];
    const float seconds = to.getTime() - from.getTime();
    // The first segment ends at `startPoint`, whatever its keyframes say.
    if (index == 0) return engine::MoveTo::create(seconds, startPoint);

    // Maps by the ends of the whole way, not of this segment, so that all segments share one turn
    // and scale and still meet.
    const Mapping mapped(pointOf(*keyframes.front()), pointOf(*keyframes.back()), startPoint, endPoint);
    if (from.getEqualPoints().empty()) return engine::MoveTo::create(seconds, mapped(pointOf(to)));
    std::vector<Vec2> way;
    for (const Vec2 point : from.getEqualPoints()) way.push_back(mapped(point));
    return BezierEqualPointsAction::create(seconds, std::move(way), rotate);
}

}  // namespace drovik
