#pragma once

#include <vector>

#include "engine/actions/Action.h"
#include "engine/values/Geometry.h"

namespace drovik {

/// Leads a node through points in its parent's space, each part of the way in the same time. With points in equal
/// distances it moves at constant speed. Without points it stays.
class BezierEqualPointsAction : public engine::IntervalAction {
public:
    /// With `rotate` the node turns to where it goes.
    static BezierEqualPointsAction* create(float duration, std::vector<engine::Vec2> points, bool rotate);
    bool initWithDuration(float duration, std::vector<engine::Vec2> points, bool rotate);
    engine::Action* clone() const override { return create(getDuration(), _points, _rotate); }
    void update(float t) override;

private:
    void turnTowards(engine::Vec2 from, engine::Vec2 to);

    std::vector<engine::Vec2> _points;
    bool _rotate = false;
};

}  // namespace drovik
