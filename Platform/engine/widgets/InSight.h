#pragma once

#include "engine/values/Geometry.h"

namespace engine {

class Node;

/// Whether a place of the world shows the node: neither it nor a parent is hidden, and no list around it ends before.
/// A touch that begins elsewhere isn't meant for the node. Pictures that cut others out hide nothing from fingers.
bool isInSight(const Node& node, Vec2 worldPlace);

}  // namespace engine
