#pragma once

#include <string_view>

#include "engine/values/Geometry.h"

/// Places and sizes as scene files measure them, turned into points.
namespace drovik {

/// From which corner of the parent a position is measured.
enum class PositionReferenceCorner : int { BottomLeft = 0, TopLeft = 1, TopRight = 2, BottomRight = 3 };

enum class PositionUnit : int { Points = 0, ScaledPoints = 1, Percent = 2 };

/// The last two are the parent's size less so many points.
enum class SizeUnit : int { Points = 0, ScaledPoints = 1, Percent = 2, InsetPoints = 3, InsetScaledPoints = 4 };

/// Unknown corners change nothing, unknown units give 0. All points grow by the resolution scale, scaled ones by
/// `factor` too.
engine::Vec2 getAbsolutePosition(float factor, engine::Vec2 position, PositionReferenceCorner corner,
                                 PositionUnit xUnit, PositionUnit yUnit, const engine::Size& container);
engine::Size getAbsoluteSize(float factor, const engine::Size& size, SizeUnit widthUnit, SizeUnit heightUnit,
                             const engine::Size& container);

/// The older form, in which one number stands for corner and unit.
enum class PositionType : int {
    BottomLeft = 0,
    TopLeft = 1,
    TopRight = 2,
    BottomRight = 3,
    Percent = 4,       ///< Cut to whole points.
    ScaledPoints = 5,  ///< They grow by the resolution scale.
};
engine::Vec2 getAbsolutePosition(engine::Vec2 position, PositionType type, const engine::Size& container,
                                 std::string_view property = {});

/// How much larger this device's points are than those of scene files. 1 at first.
float getResolutionScale();
void setResolutionScale(float scale);

}  // namespace drovik
