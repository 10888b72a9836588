#pragma once

#include <vector>

#include "engine/values/Geometry.h"

/// Cuts a polygon into triangles, three points each, which take the place of what `triangles` held. The corners run
/// counter-clockwise and are used up. Fewer than three give no triangle; a polygon that crosses itself gives some.
void clipEars(std::vector<engine::Vec2>& polygon, std::vector<engine::Vec2>& triangles);

// A corner is cut off where both of these hold for it and its neighbours.

/// Whether the triangle runs counter-clockwise. One without area counts as if it did.
inline bool isPositiveTriangle(engine::Vec2 a, engine::Vec2 b, engine::Vec2 c) {
    return (b - a).cross(c - a) >= 0;
}
/// Whether none of the points but its own corners lies inside such a triangle or on its edge.
bool isEmbeddedTriangle(const std::vector<engine::Vec2>& points, engine::Vec2 a, engine::Vec2 b, engine::Vec2 c);
