#pragma once

#include "ActivityLib/Base/ALBaseConf.h"
#include "engine/actions/Action.h"
#include "engine/values/Geometry.h"

namespace actlib {

/// Seconds for each 100 units of a flight's way.
float flightSeconds(engine::Vec2 from, engine::Vec2 to, float pace);

/// A reward's flight: it pulls back a little, then speeds to its goal. Both places are in its parent's space.
engine::IntervalAction* pullBackFlight(engine::Vec2 from, engine::Vec2 to, float pace);

/// An event's "rewardCollectAnim" with one reward. The place is in the parent's space.
void showWonItem(const ALBaseConf& conf, engine::Node* parent, engine::Vec2 place, const std::string& name,
                 const std::string& count);

}  // namespace actlib
