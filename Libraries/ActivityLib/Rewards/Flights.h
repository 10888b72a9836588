#pragma once

#include "engine/actions/Action.h"
#include "engine/values/Geometry.h"

namespace actlib {

/// Seconds for each 100 units of a flight's way.
float flightSeconds(engine::Vec2 from, engine::Vec2 to, float pace);

/// A reward's flight: it pulls back a little, then speeds to its goal. Both places are in its parent's space.
engine::IntervalAction* pullBackFlight(engine::Vec2 from, engine::Vec2 to, float pace);

}  // namespace actlib
