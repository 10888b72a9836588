/*
 * Reads, writes and blends the node properties that actions change, and holds the actions that
 * need more than a fixed end. The get and set pairs are thin adapters around a node's accessors.
 * In the actions, create stores the parameters and startWithTarget takes what depends on the node,
 * so an action made early still starts from what the node is like when it runs. update then
 * computes the value for a moment t.
 */
#include "engine/actions/Changes.h"

#include <algorithm>

#include "engine/widgets/ProgressTimer.h"

namespace engine {

namespace {

/// An easing may pass both ends; a byte can't.
uint8_t blendBytes(uint8_t from, uint8_t to, float t) {
    // The difference is an int and may be negative: 200 to 100 at 0.5 gives 150. From 0 to 250 at
    // 1.2 would be 300 and is held at 255. The cast drops the fraction.
    return uint8_t(std::clamp(float(from) + float(to - from) * t, 0.f, 255.f));
}

}  // namespace

Vec2 PositionOf::get(const Node& node) {
    return node.getPosition();
}
void PositionOf::set(Node& node, Vec2 value) {
    node.setPosition(value);
}

Vec2 ScaleOf::get(const Node& node) {
    return {node.getScaleX(), node.getScaleY()};
}
void ScaleOf::set(Node& node, Vec2 value) {
    node.setScale(value.x, value.y);
}

Vec2 SkewOf::get(const Node& node) {
    return {node.getSkewX(), node.getSkewY()};
}
void SkewOf::set(Node& node, Vec2 value) {
    node.setSkewX(value.x);
    node.setSkewY(value.y);
}

float RotationOf::get(const Node& node) {
    return node.getRotation();
}
void RotationOf::set(Node& node, float value) {
    node.setRotation(value);
}

uint8_t OpacityOf::get(const Node& node) {
    return node.getOpacity();
}
void OpacityOf::set(Node& node, uint8_t value) {
    node.setOpacity(value);
}
uint8_t OpacityOf::blend(uint8_t from, uint8_t to, float t) {
    return blendBytes(from, to, t);
}

Color3B ColorOf::get(const Node& node) {
    return node.getColor();
}
void ColorOf::set(Node& node, Color3B value) {
    node.setColor(value);
}
// Each channel is held within its range on its own, so passing the ends can shift the hue.
Color3B ColorOf::blend(Color3B from, Color3B to, float t) {
    return {blendBytes(from.r, to.r, t), blendBytes(from.g, to.g, t), blendBytes(from.b, to.b, t)};
}

float PercentageOf::get(const Node& node) {
    const auto* shown = dynamic_cast<const ProgressTimer*>(&node);
    // Any other kind of node counts as 0 percent, and set leaves it alone.
    return shown ? shown->getPercentage() : 0;
}
void PercentageOf::set(Node& node, float value) {
    if (auto* shown = dynamic_cast<ProgressTimer*>(&node)) shown->setPercentage(value);
}

ScaleBy* ScaleBy::create(float duration, float x, float y) {
    ScaleBy* action = engine::create<ScaleBy>(&IntervalAction::initWithDuration, duration);
    action->_factor = {x, y};
    return action;
}

void ScaleBy::startWithTarget(Node* target) {
    ChangeTo::startWithTarget(target);
    // Needs the start scale, so it follows the base call: a scale of 2 with the factor 1.5 ends at
    // 3.
    _to = {_from.x * _factor.x, _from.y * _factor.y};
}

RotateBy* RotateBy::create(float duration, float degrees) {
    RotateBy* action = engine::create<RotateBy>(&IntervalAction::initWithDuration, duration);
    action->_degrees = degrees;
    return action;
}

void RotateBy::startWithTarget(Node* target) {
    ChangeTo::startWithTarget(target);
    // Added without wrapping: 350 degrees plus 20 ends at 370, so the node turns onward and not
    // back to 10.
    _to = _from + _degrees;
}

ProgressFromTo* ProgressFromTo::create(float duration, float from, float to) {
    ProgressFromTo* action = engine::create<ProgressFromTo>(&ProgressTo::initWithDuration, duration, to);
    action->_start = from;
    return action;
}

void ProgressFromTo::startWithTarget(Node* target) {
    ChangeTo::startWithTarget(target);
    // Replaces the start with the given one, so it must come after the base call.
    _from = _start;
}

BezierTo* BezierTo::create(float duration, const BezierConfig& curve) {
    BezierTo* action = engine::create<BezierTo>(&BezierTo::initWithDuration, duration);
    action->_curve = curve;
    return action;
}

void BezierTo::startWithTarget(Node* target) {
    IntervalAction::startWithTarget(target);
    // The curve's first point is where the node stands at the start; the other three come from
    // _curve.
    _from = target->getPosition();
}

void BezierTo::update(float t) {
    // s and t weigh the four points of a cubic curve. The weights add up to 1: at 0.5 they are
    // 1/8, 3/8, 3/8 and 1/8. The points of _curve count as positions, not as offsets from the
    // start.
    const float s = 1 - t;
    getTarget()->setPosition(_from * (s * s * s) + _curve.controlPoints[0] * (3 * s * s * t) +
                             _curve.controlPoints[1] * (3 * s * t * t) + _curve.endPosition * (t * t * t));
}

Tween* Tween::create(float duration, std::string_view key, float from, float to) {
    Tween* action = engine::create<Tween>(&Tween::initWithDuration, duration);
    action->_key = key;
    action->_from = from;
    action->_to = to;
    return action;
}

void Tween::startWithTarget(Node* target) {
    IntervalAction::startWithTarget(target);
    // Null for a node that is no TweenDelegate; update then does nothing, though the action still
    // takes its full time.
    _delegate = dynamic_cast<TweenDelegate*>(target);
}

void Tween::update(float t) {
    // Not held within the ends: from 0 to 10, a t of 1.5 hands the delegate 15.
    if (_delegate) _delegate->updateTweenAction(_from + (_to - _from) * t, _key);
}

}  // namespace engine
