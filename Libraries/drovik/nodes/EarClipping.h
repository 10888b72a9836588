#pragma once

#include <vector>

#include "engine/values/Geometry.h"

/// Cuts a polygon into triangles, three points each. Its corners run counter-clockwise. Fewer than three give none;
/// one that crosses itself gives some.
std::vector<engine::Vec2> clipEars(std::vector<engine::Vec2> polygon);
