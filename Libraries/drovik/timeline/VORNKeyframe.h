#pragma once

#include <array>
#include <string>

#include "engine/values/Containers.h"
#include "engine/values/Geometry.h"
#include "engine/values/Value.h"

namespace drovik {

/// A value at a moment of a timeline, and how it goes on from there.
class VORNKeyframe : public engine::Ref {
public:
    using EasingType = int;  ///< 0 instant, 1 linear, up to 35, a curve by time.
    using EasingOptions = std::array<float, 4>;

    /// Its shape depends on the property or event that it belongs to.
    const engine::Value& getValue() const { return _value; }
    void setValue(engine::Value value) { _value = std::move(value); }

    /// The picture of a "displayFrame".
    engine::Ref* getObject() const { return _object.get(); }
    void setObject(engine::Ref* object) { _object = object; }

    /// Seconds from the start of the timeline.
    float getTime() const { return _time; }
    void setTime(float seconds) { _time = seconds; }

    EasingType getEasingType() const { return _easingType; }
    void setEasingType(EasingType type) { _easingType = type; }
    const EasingOptions& getEasingOpt() const { return _easingOptions; }
    void setEasingOpt(const EasingOptions& options) { _easingOptions = options; }

    /// The way of a "position" to the next keyframe, in steps of equal length. Empty for a straight one.
    const std::vector<engine::Vec2>& getEqualPoints() const { return _equalPoints; }
    void setEqualPoints(std::vector<engine::Vec2> points) { _equalPoints = std::move(points); }

private:
    engine::Value _value;
    engine::RefPtr<engine::Ref> _object;
    float _time = 0;
    EasingType _easingType = 0;
    EasingOptions _easingOptions{};
    std::vector<engine::Vec2> _equalPoints;
};

/// The keyframes of one property, or of one kind of event, in the order of their times.
class VORNSequenceProperty : public engine::Ref {
public:
    virtual bool init() { return true; }

    /// Empty for events.
    const std::string& getName() const { return _name; }
    void setName(std::string name) { _name = std::move(name); }
    int getType() const { return _type; }
    void setType(int type) { _type = type; }
    engine::Vector<VORNKeyframe>& getKeyframes() { return _keyframes; }

private:
    std::string _name;
    int _type = 0;
    engine::Vector<VORNKeyframe> _keyframes;
};

}  // namespace drovik
