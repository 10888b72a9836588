#pragma once

#include <vector>

#include "engine/values/Geometry.h"

namespace vornutils {

class MapRhombusGrid;

/// The cells that a polygon on the map touches, column by column. With `wholeRhombus` a cell counts as soon as any of
/// it is touched, else only near its centre. `origin` is where the grid's own (0, 0) lies.
std::vector<engine::Vec2> getRhombusGridFromPolygon(engine::Vec2 origin, std::vector<engine::Vec2> polygon,
                                                    const MapRhombusGrid* grid, bool wholeRhombus);

/// Edges count as inside.
bool isPointInPolygon(engine::Vec2 point, const std::vector<engine::Vec2>& polygon);
bool isPointOnLine(engine::Vec2 point, engine::Vec2 start, engine::Vec2 end);

}  // namespace vornutils
