/*
 * Turns positions and sizes of scene files into points inside a container. Each axis first goes
 * through its own unit, then a position is mirrored from its reference corner to the bottom left
 * one. The resolution scale is shared by the whole file and read at the moment of each call, so
 * results computed earlier keep the old scale when it changes.
 */
#include "drovik/reader/Geometry.h"

namespace drovik {
namespace {

float resolutionScale = 1;

float toPoints(float value, PositionUnit unit, float factor, float container) {
    switch (unit) {
        case PositionUnit::Points:
            return value * resolutionScale;
        case PositionUnit::ScaledPoints:
            return value * factor * resolutionScale;
        // Relative to the container, so neither scale nor factor enters: 50 of 640 gives 320 at
        // any scale.
        case PositionUnit::Percent:
            return value * container / 100;
    }
    return 0;
}

float toPoints(float value, SizeUnit unit, float factor, float container) {
    switch (unit) {
        case SizeUnit::Points:
            return value * resolutionScale;
        case SizeUnit::ScaledPoints:
            return value * resolutionScale * factor;
        case SizeUnit::Percent:
            return value * container / 100;
        // With a container of 640, a value of 20 and a scale of 2 this gives 600.
        case SizeUnit::InsetPoints:
            return container - value * resolutionScale;
        case SizeUnit::InsetScaledPoints:
            return container - value * resolutionScale * factor;
    }
    return 0;
}

engine::Vec2 fromCorner(engine::Vec2 point, PositionReferenceCorner corner, const engine::Size& container) {
    switch (corner) {
        case PositionReferenceCorner::BottomLeft:
            break;
        case PositionReferenceCorner::TopLeft:
            return {point.x, container.height - point.y};
        // The point {10, 20} from the top right of a 480 by 320 container becomes {470, 300}.
        case PositionReferenceCorner::TopRight:
            return {container.width - point.x, container.height - point.y};
        case PositionReferenceCorner::BottomRight:
            return {container.width - point.x, point.y};
    }
    return point;
}

}  // namespace

engine::Vec2 getAbsolutePosition(float factor, engine::Vec2 position, PositionReferenceCorner corner,
                                 PositionUnit xUnit, PositionUnit yUnit, const engine::Size& container) {
    const engine::Vec2 point(toPoints(position.x, xUnit, factor, container.width),
                             toPoints(position.y, yUnit, factor, container.height));
    return fromCorner(point, corner, container);
}

engine::Size getAbsoluteSize(float factor, const engine::Size& size, SizeUnit widthUnit, SizeUnit heightUnit,
                             const engine::Size& container) {
    return {toPoints(size.width, widthUnit, factor, container.width),
            toPoints(size.height, heightUnit, factor, container.height)};
}

engine::Vec2 getAbsolutePosition(engine::Vec2 position, PositionType type, const engine::Size& container,
                                 std::string_view) {
    switch (type) {
        case PositionType::BottomLeft:
        case PositionType::TopLeft:
        case PositionType::TopRight:
        case PositionType::BottomRight:
            // The cast holds because the four corners have the same numbers in both enums; keep
            // them so. These points are taken as they are, without the resolution scale.
            return fromCorner(position, PositionReferenceCorner(type), container);
        case PositionType::Percent:
            // Cut towards zero: 25 percent of 333 is 83.25 and gives 83, and -83.25 would give
            // -83.
            return {std::trunc(container.width * position.x / 100), std::trunc(container.height * position.y / 100)};
        case PositionType::ScaledPoints:
            return position * resolutionScale;
    }
    return {};
}

float getResolutionScale() {
    return resolutionScale;
}

void setResolutionScale(float scale) {
    resolutionScale = scale;
}

}  // namespace drovik
