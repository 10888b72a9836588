#pragma once

#include <string_view>
#include <vector>

#include "engine/values/Geometry.h"
#include "scene_format/VornFile.pb.h"

/// How something moves between two keyframes.
namespace scenes {

/// "linear", "back-out", "ease-in:2.5", "curve:0.2,0,0.4,1"
DrovikInfo::Easing readEasing(std::string_view text);

/// Points at equal distances along the curve from `start` to `end` that bends towards the two control points.
std::vector<engine::Vec2> equalPoints(engine::Vec2 start, engine::Vec2 control1, engine::Vec2 control2,
                                      engine::Vec2 end, size_t count);

}  // namespace scenes
