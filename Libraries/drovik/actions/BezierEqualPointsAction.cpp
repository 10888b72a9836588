#include "drovik/actions/BezierEqualPointsAction.h"

#include <cmath>

#include "engine/nodes/Node.h"

namespace drovik {

BezierEqualPointsAction* BezierEqualPointsAction::create(float duration, std::vector<engine::Vec2> points,
                                                         bool rotate) {
    return engine::create<BezierEqualPointsAction>(&BezierEqualPointsAction::initWithDuration, duration,
                                                   std::move(points), rotate);
}

bool BezierEqualPointsAction::initWithDuration(float duration, std::vector<engine::Vec2> points, bool rotate) {
    _points = std::move(points);
    _rotate = rotate;
    return IntervalAction::initWithDuration(duration);
}

void BezierEqualPointsAction::update(float t) {
    if (_points.empty()) return;
    const int last = int(_points.size()) - 1;
    const float way = float(last) * t;
    const int part = std::clamp(int(way), 0, last);
    const engine::Vec2 from = _points[part], to = _points[std::min(part + 1, last)];
    const engine::Vec2 place = from.lerp(to, std::max(way - float(part), 0.f));
    getTarget()->setPosition(place);
    if (_rotate) turnTowards(place, to);
}

/// The short way round.
void BezierEqualPointsAction::turnTowards(engine::Vec2 from, engine::Vec2 to) {
    engine::Node& node = *getTarget();
    const engine::Node* parent = node.getParent();
    if (!parent) return;
    const engine::Vec2 way = parent->convertToWorldSpace(to) - parent->convertToWorldSpace(from);
    if (way == engine::Vec2()) return;
    const float now = node.getRotation(), wanted = -engine::toDegrees(way.angle());
    node.setRotation(now + std::fmod(wanted - now + 180, 360.f) - 180);
}

}  // namespace drovik
