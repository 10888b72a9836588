#pragma once

#include <string_view>

#include "engine/values/Geometry.h"

/// Geometry as property lists write it. What doesn't read is 0.
namespace engine {

Vec2 parsePoint(std::string_view text);  ///< "{x,y}"
Size parseSize(std::string_view text);   ///< "{width,height}"
Rect parseRect(std::string_view text);   ///< "{{x,y},{width,height}}"

}  // namespace engine
