/*
 * Finds the cells that a polygon touches. The polygon is moved into the grid's coordinates, its
 * bounding box gives a range of lattice places, and each cell in it is tested as a polygon of its
 * own, either whole or as a small core. That test combines corners inside the other shape with
 * crossing edges, so it covers shapes that contain each other as well as shapes that only cut
 * through.
 */
#include "vorn_utils/QCore/grid/RhombusPolygon.h"

#include <algorithm>

#include "vorn_utils/QCore/grid/MapRhombusGrid.h"

namespace vornutils {

using engine::Vec2;
using Polygon = std::vector<Vec2>;

namespace {

bool doCross(Vec2 a, Vec2 b, Vec2 c, Vec2 d) {
    const double abx = b.x - a.x, aby = b.y - a.y, cdx = d.x - c.x, cdy = d.y - c.y, acx = c.x - a.x, acy = c.y - a.y;
    const double denominator = aby * cdx - cdy * abx;
    // Parallel edges do not count here. Where two of them overlap, a corner of one lies on the
    // other, which `doTouch` has already tested.
    if (denominator == 0) return false;
    // These are the places of the crossing along each segment, from 0 to 1. For (0, 0) to (4, 0)
    // and (1, -1) to (1, 1) they are 0.25 and 0.5.
    const double onFirst = (acy * cdx - acx * cdy) / denominator, onSecond = (acy * abx - acx * aby) / denominator;
    return onFirst >= 0 && onFirst <= 1 && onSecond >= 0 && onSecond <= 1;
}

bool doTouch(const Polygon& a, const Polygon& b) {
    const auto holdsAny = [](const Polygon& outer, const Polygon& inner) {
        return std::any_of(inner.begin(), inner.end(), [&](Vec2 point) { return isPointInPolygon(point, outer); });
    };
    if (holdsAny(b, a) || holdsAny(a, b)) return true;
    for (size_t i = 0; i < a.size(); ++i) {
        for (size_t j = 0; j < b.size(); ++j) {
            if (doCross(a[i], a[(i + 1) % a.size()], b[j], b[(j + 1) % b.size()])) return true;
        }
    }
    return false;
}

/// A small octagon around the middle of a cell.
Polygon coreOf(const Polygon& corners) {
    const Vec2 center = (corners[0] + corners[2]) / 2;
    const float width = corners[2].x - corners[0].x, height = corners[1].y - corners[3].y;
    // Relies on the corner order left, top, right, bottom. For a cell of 100 by 50 the core
    // reaches 10 to each side and 5 up and down.
    const float x1 = 0.08f * width, x2 = 0.1f * width, y1 = 0.08f * height, y2 = 0.1f * height;
    Polygon core{{-x1, y2}, {x1, y2}, {x2, y1}, {x2, -y1}, {x1, -y2}, {-x1, -y2}, {-x2, -y1}, {-x2, y1}};
    for (Vec2& point : core) point += center;
    return core;
}

}  // namespace

std::vector<Vec2> getRhombusGridFromPolygon(Vec2 origin, Polygon polygon, const MapRhombusGrid* grid,
                                            bool wholeRhombus) {
    if (polygon.empty()) return {};
    Vec2 lowest = polygon.front() - origin, highest = lowest;
    for (Vec2& point : polygon) {
        point = point - origin;
        lowest = {std::min(lowest.x, point.x), std::min(lowest.y, point.y)};
        highest = {std::max(highest.x, point.x), std::max(highest.y, point.y)};
    }
    const Vec2 first = grid->getGridPosition({std::trunc(lowest.x), std::trunc(lowest.y)});
    const Vec2 last = grid->getGridPosition({std::trunc(highest.x), std::trunc(highest.y)});

    std::vector<Vec2> positions;
    // The range is one place wider on each side, as neighbours of the box's corner cells can be
    // touched too. It is cut off at 0 but not at the far edges of the map, so the result can hold
    // places beyond them.
    for (int i = std::max(0, int(first.x - 1)); float(i) <= last.x + 1; ++i) {
        for (int j = std::max(0, int(first.y - 1)); float(j) <= last.y + 1; ++j) {
            if ((i + j) % 2 == 0) continue;
            const Vec2 position{float(i), float(j)};
            const Polygon corners = grid->getGridPointsAt(position);
            if (doTouch(wholeRhombus ? corners : coreOf(corners), polygon)) positions.push_back(position);
        }
    }
    return positions;
}

bool isPointInPolygon(Vec2 point, const Polygon& polygon) {
    bool isInside = false;
    for (size_t i = 0; i < polygon.size(); ++i) {
        const Vec2 q = polygon[i], r = polygon[(i + polygon.size() - 1) % polygon.size()];
        if (isPointOnLine(point, q, r)) return true;
        // Counts crossings of a ray to the right. An edge must have its ends on different sides of
        // the ray, which counts a shared corner once and keeps the division below from having a
        // zero divisor.
        if ((r.y > point.y) == (q.y > point.y)) continue;
        if (point.x < r.x + (q.x - r.x) * (point.y - r.y) / (q.y - r.y)) isInside = !isInside;
    }
    return isInside;
}

bool isPointOnLine(Vec2 point, Vec2 start, Vec2 end) {
    const auto [left, right] = std::minmax(start.x, end.x);
    const auto [bottom, top] = std::minmax(start.y, end.y);
    // The cross product alone would accept points on the endless line through both ends.
    if (point.x < left || point.x > right || point.y < bottom || point.y > top) return false;
    return std::abs((end - start).cross(point - start)) < 0.00001f;
}

}  // namespace vornutils
