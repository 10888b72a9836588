#include "drovik/nodes/EarClipping.h"

#include <algorithm>

using engine::Vec2;

static bool isSame(Vec2 a, Vec2 b) {
    return a.x == b.x && a.y == b.y;
}

bool isEmbeddedTriangle(const std::vector<Vec2>& points, Vec2 a, Vec2 b, Vec2 c) {
    return std::ranges::none_of(points, [&](Vec2 point) {
        if (isSame(point, a) || isSame(point, b) || isSame(point, c)) return false;
        return isPositiveTriangle(point, a, b) && isPositiveTriangle(point, b, c) && isPositiveTriangle(point, c, a);
    });
}

static bool isEar(const std::vector<Vec2>& polygon, Vec2 a, Vec2 b, Vec2 c) {
    return isPositiveTriangle(a, b, c) && isEmbeddedTriangle(polygon, a, b, c);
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
