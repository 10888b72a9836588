#include "drovik/nodes/EarClipping.h"

#include <algorithm>

using engine::Vec2;

/// Above 0 when the way from a over b to c turns left.
static float turn(Vec2 a, Vec2 b, Vec2 c) {
    return (b - a).cross(c - a);
}

static bool isSame(Vec2 a, Vec2 b) {
    return a.x == b.x && a.y == b.y;
}

/// A corner that can be cut off, with no other inside or on the edge of its triangle.
static bool isEar(const std::vector<Vec2>& polygon, Vec2 a, Vec2 b, Vec2 c) {
    if (turn(a, b, c) < 0) return false;
    return std::ranges::none_of(polygon, [&](Vec2 point) {
        if (isSame(point, a) || isSame(point, b) || isSame(point, c)) return false;
        return turn(point, a, b) >= 0 && turn(point, b, c) >= 0 && turn(point, c, a) >= 0;
    });
}

void clipEars(std::vector<Vec2>& polygon, std::vector<Vec2>& triangles) {
    triangles.clear();
    if (polygon.size() < 3) return;
    while (polygon.size() > 3) {
        const size_t count = polygon.size();
        const auto corner = [&](size_t i) { return polygon[i % count]; };
        size_t ear = 0;
        while (ear < count && !isEar(polygon, corner(ear + count - 1), corner(ear), corner(ear + 1))) ++ear;
        if (ear == count) ear = 0;  // it crosses itself; any cut brings it to an end
        triangles.insert(triangles.end(), {corner(ear + count - 1), corner(ear), corner(ear + 1)});
        polygon.erase(polygon.begin() + long(ear));
    }
    triangles.insert(triangles.end(), polygon.begin(), polygon.end());
}
