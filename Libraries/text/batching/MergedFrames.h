#pragma once

#include <set>
#include <string>

#include "engine/nodes/Node.h"

namespace mtp {

/// Lets a sprite, progress bar or particle system show the picture of the same name on one of these sheets, or on any
/// when none is named. Without such a picture it keeps its own. Size, insets and blending stay. False for other nodes
/// and for pictures without a name.
bool showMergedFrame(engine::Node* node, const std::set<std::string>& sheets);

}  // namespace mtp
