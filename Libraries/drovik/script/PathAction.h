#pragma once

#include <string>

#include "drovik/script/QuiverErrorInfo.h"
#include "engine/actions/Action.h"
#include "engine/nodes/Node.h"

namespace drovik {

/// Leads a node along the way of an animation file, from one point of the world to another. Null when the file doesn't
/// load, and with a record of the error for a node without a parent, which has no way to go.
engine::IntervalAction* makePathAction(const engine::Node& node, const std::string& file, engine::Vec2 from,
                                       engine::Vec2 to, bool rotate, QuiverErrorInfo& error);

}  // namespace drovik
