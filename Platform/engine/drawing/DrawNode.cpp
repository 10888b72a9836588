/*
 * Turns lines and polygons into coloured triangles, collected in one vertex and one index list
 * until they are cleared, and hands both lists to the renderer on each draw. Outlines and the soft
 * edges of solid shapes are bands: parallel rims along the points, joined by triangles, whose
 * outer rims have no strength and so fade out.
 */
#include "engine/drawing/DrawNode.h"

#include <algorithm>

#include "engine/drawing/Renderer.h"

namespace engine {

namespace {

/// Longest reach of a sharp corner, in line widths.
constexpr float LongestMiter = 4;

/// Edges fade over so many units, since nothing else smooths them.
constexpr float Fade = 1;

/// Where two directions meet, the way to the left that keeps a distance of 1 from both lines. A point that is repeated
/// leaves one of them without length.
Vec2 toLeft(Vec2 before, Vec2 after) {
    if (after == Vec2()) after = before;
    const Vec2 left(-before.y, before.x), nextLeft(-after.y, after.x);
    // Going right and then up, the lefts (0, 1) and (-1, 0) have a slope of 0.71 to their middle,
    // which gives (-1, 1). On a full turn back there is no usable middle, and the left of the next
    // line serves.
    const Vec2 middle = (left + nextLeft).normalized();
    const float slope = middle.dot(nextLeft);
    return slope > 0 ? middle * std::min(1 / slope, LongestMiter) : nextLeft;
}

/// Twice the area, above 0 when the points run counter-clockwise.
float doubleArea(std::span<const Vec2> points) {
    float area = 0;
    for (size_t i = 0; i < points.size(); ++i) area += points[i].cross(points[(i + 1) % points.size()]);
    return area;
}

}  // namespace

DrawNode* DrawNode::create() {
    return engine::create<DrawNode>();
}

bool DrawNode::hasRoom(size_t points) const {
    // A line takes 4 vertices a point, a solid polygon 3: one for the fan and two for the rim. The
    // limit keeps every index within 16 bits.
    constexpr size_t MostForEach = 4;
    return _vertices.size() + points * MostForEach <= 0xFFFF;
}

uint16_t DrawNode::addCorner(Vec2 place, const Color4F& color, float strength) {
    // A source factor of 1 does not weigh the colour by alpha, so that is done here, with the
    // blend function that holds while drawing.
    const float alpha = color.a * strength, factor = _blend.src == 1 ? alpha : 1;
    const auto byte = [](float value) { return uint8_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
    Vertex& vertex = _vertices.emplace_back();
    vertex.position = {place.x, place.y, 0};
    vertex.color = {byte(color.r * factor), byte(color.g * factor), byte(color.b * factor), byte(alpha)};
    return uint16_t(_vertices.size() - 1);
}

void DrawNode::addBand(std::span<const Vec2> points, bool closed, std::span<const Rim> rims, const Color4F& color) {
    const size_t count = points.size();
    const auto direction = [&](size_t from) {
        return (points[(from + 1) % count] - points[from % count]).normalized();
    };
    const size_t first = _vertices.size(), width = rims.size();
    for (size_t i = 0; i < count; ++i) {
        // An open line has no neighbour beyond its ends, so each end takes the direction of its
        // only segment.
        const Vec2 after = closed || i + 1 < count ? direction(i) : direction(i - 1);
        const Vec2 before = closed || i > 0 ? direction(i + count - 1) : after;
        const Vec2 left = toLeft(before, after);
        for (const Rim& rim : rims) addCorner(points[i] + left * rim.distance, color, rim.strength);
    }
    for (size_t i = 0; i < (closed ? count : count - 1); ++i) {
        // In a closed triangle with 4 rims, the vertices of the last point start at 8 and are
        // joined to those from 0 on.
        const size_t here = first + i * width, next = first + (i + 1) % count * width;
        for (size_t rim = 0; rim + 1 < width; ++rim) {
            for (const size_t corner : {here, here + 1, next, next, here + 1, next + 1})
                _indices.push_back(uint16_t(corner + rim));
        }
    }
}

void DrawNode::drawLine(Vec2 from, Vec2 to, const Color4F& color) {
    const Vec2 points[] = {from, to};
    drawPolygon(points, false, color);
}

void DrawNode::drawPolygon(std::span<const Vec2> points, bool closed, const Color4F& color) {
    if (points.size() < 2 || !hasRoom(points.size())) return;
    // A width of 3 gives rims at 2, 1, -1 and -2. Below a width of 1 the fade shrinks to half the
    // width, so the inner rims do not cross.
    const float half = _lineWidth / 2, fade = std::min(Fade / 2, half);
    const Rim rims[] = {{half + fade, 0}, {half - fade, 1}, {fade - half, 1}, {-half - fade, 0}};
    addBand(points, closed, rims, color);
}

void DrawNode::drawSolidPolygon(std::span<const Vec2> points, const Color4F& color) {
    if (points.size() < 3 || !hasRoom(points.size())) return;
    const uint16_t first = addCorner(points[0], color, 1);
    for (size_t i = 1; i < points.size(); ++i) addCorner(points[i], color, 1);
    for (size_t i = 2; i < points.size(); ++i)
        for (const size_t corner : {size_t(0), i - 1, i}) _indices.push_back(uint16_t(first + corner));

    // The left of a counter-clockwise outline is inside, so the fading rim goes to the right
    // there. It lies outside the points, up to which the shape stays solid.
    const Rim rims[] = {{0, 1}, {doubleArea(points) > 0 ? -Fade : Fade, 0}};
    addBand(points, true, rims, color);
}

void DrawNode::clear() {
    _vertices.clear();
    _indices.clear();
}

void DrawNode::draw(Renderer& renderer, const Mat4& transform, uint32_t) {
    renderer.addTriangles(getGlobalZOrder(), transform, {nullptr, _blend}, _vertices, _indices);
}

}  // namespace engine
