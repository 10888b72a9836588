#pragma once

#include <string>

#include "engine/actions/Action.h"
#include "engine/values/Color.h"
#include "engine/values/Geometry.h"

/// Actions that lead one property of a node from where it is at their start to a given value, straight.
namespace engine {

/// `Property` has a type `Value` and static functions `get(Node&)`, `set(Node&, Value)` and `blend(from, to, t)`.
template <class Property>
class ChangeTo : public IntervalAction {
public:
    using Value = typename Property::Value;

    static ChangeTo* create(float duration, Value to) {
        return engine::create<ChangeTo>(&ChangeTo::initWithDuration, duration, to);
    }
    bool initWithDuration(float duration, Value to) {
        _to = to;
        return IntervalAction::initWithDuration(duration);
    }

    Action* clone() const override { return create(getDuration(), _to); }
    void startWithTarget(Node* target) override {
        IntervalAction::startWithTarget(target);
        _from = Property::get(*target);
    }
    void update(float t) override { Property::set(*getTarget(), Property::blend(_from, _to, t)); }

protected:
    Value _from{}, _to{};
};

struct PositionOf {
    using Value = Vec2;
    static Vec2 get(const Node& node);
    static void set(Node& node, Vec2 value);
    static Vec2 blend(Vec2 from, Vec2 to, float t) { return from.lerp(to, t); }
};
struct ScaleOf : PositionOf {
    static Vec2 get(const Node& node);
    static void set(Node& node, Vec2 value);
};
/// Skew x and y, in degrees.
struct SkewOf : PositionOf {
    static Vec2 get(const Node& node);
    static void set(Node& node, Vec2 value);
};
/// Degrees; no short way is taken.
struct RotationOf {
    using Value = float;
    static float get(const Node& node);
    static void set(Node& node, float value);
    static float blend(float from, float to, float t) { return from + (to - from) * t; }
};
struct OpacityOf {
    using Value = uint8_t;
    static uint8_t get(const Node& node);
    static void set(Node& node, uint8_t value);
    static uint8_t blend(uint8_t from, uint8_t to, float t);
};
struct ColorOf {
    using Value = Color3B;
    static Color3B get(const Node& node);
    static void set(Node& node, Color3B value);
    static Color3B blend(Color3B from, Color3B to, float t);
};
/// Of a progress timer; other nodes are left alone.
struct PercentageOf : RotationOf {
    static float get(const Node& node);
    static void set(Node& node, float value);
};

using MoveTo = ChangeTo<PositionOf>;
using RotateTo = ChangeTo<RotationOf>;
using ProgressTo = ChangeTo<PercentageOf>;
using FadeTo = ChangeTo<OpacityOf>;

class FadeOut : public FadeTo {
public:
    static FadeTo* create(float duration) { return FadeTo::create(duration, 0); }
};

class TintTo : public ChangeTo<ColorOf> {
public:
    using ChangeTo::create;
    static ChangeTo* create(float duration, uint8_t r, uint8_t g, uint8_t b) { return create(duration, {r, g, b}); }
};

class SkewTo : public ChangeTo<SkewOf> {
public:
    static ChangeTo* create(float duration, float x, float y) { return ChangeTo::create(duration, {x, y}); }
};

class ScaleTo : public ChangeTo<ScaleOf> {
public:
    static ChangeTo* create(float duration, float scale) { return create(duration, scale, scale); }
    static ChangeTo* create(float duration, float x, float y) { return ChangeTo::create(duration, {x, y}); }
};

/// Multiplies the scale that the node has at the start.
class ScaleBy : public ChangeTo<ScaleOf> {
public:
    static ScaleBy* create(float duration, float factor) { return create(duration, factor, factor); }
    static ScaleBy* create(float duration, float x, float y);
    Action* clone() const override { return create(getDuration(), _factor.x, _factor.y); }
    void startWithTarget(Node* target) override;

private:
    Vec2 _factor;
};

/// Turns on from where the node stands at the start.
class RotateBy : public ChangeTo<RotationOf> {
public:
    static RotateBy* create(float duration, float degrees);
    Action* clone() const override { return create(getDuration(), _degrees); }
    void startWithTarget(Node* target) override;

private:
    float _degrees = 0;
};

class ProgressFromTo : public ProgressTo {
public:
    static ProgressFromTo* create(float duration, float from, float to);
    Action* clone() const override { return create(getDuration(), _start, _to); }
    void startWithTarget(Node* target) override;

private:
    float _start = 0;
};

/// A curve in the parent's space. The first two control points count.
struct BezierConfig {
    Vec2 endPosition;
    int controlPointCount = 2;
    Vec2 controlPoints[3];
};

class BezierTo : public IntervalAction {
public:
    static BezierTo* create(float duration, const BezierConfig& curve);
    Action* clone() const override { return create(getDuration(), _curve); }
    void startWithTarget(Node* target) override;
    void update(float t) override;

private:
    BezierConfig _curve;
    Vec2 _from;
};

/// A node that takes the values of a `Tween`.
class TweenDelegate {
public:
    virtual ~TweenDelegate() = default;
    virtual void updateTweenAction(float value, const std::string& key) = 0;
};

/// Leads a number from one value to another and tells it to its node.
class Tween : public IntervalAction {
public:
    static Tween* create(float duration, std::string_view key, float from, float to);
    Action* clone() const override { return create(getDuration(), _key, _from, _to); }
    void startWithTarget(Node* target) override;
    void update(float t) override;

private:
    std::string _key;
    float _from = 0, _to = 0;
    TweenDelegate* _delegate = nullptr;
};

}  // namespace engine
