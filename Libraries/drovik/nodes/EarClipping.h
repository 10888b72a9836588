#pragma once

#include <vector>

#include "engine/values/Geometry.h"

/// Cuts a polygon into triangles, three points each, which take the place of what `triangles` held. The corners run
/// counter-clockwise and are used up. Fewer than three give no triangle; a polygon that crosses itself gives some.
void clipEars(std::vector<engine::Vec2>& polygon, std::vector<engine::Vec2>& triangles);
