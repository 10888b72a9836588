#include "engine/drawing/DrawNode.h"

#include <algorithm>

#include "engine/drawing/Renderer.h"

namespace engine {

namespace {

/// Longest reach of a sharp corner, in half line widths.
constexpr float LongestMiter = 4;

/// From the middle of a line to its left edge where two directions meet.
Vec2 toEdge(Vec2 before, Vec2 after, float halfWidth) {
    const Vec2 left(-before.y, before.x), nextLeft(-after.y, after.x);
    const Vec2 middle = (left + nextLeft).normalized();
    const float slope = middle.dot(nextLeft);
    if (slope <= 0) return nextLeft * halfWidth;
    return middle * (halfWidth * std::min(1 / slope, LongestMiter));
}

}  // namespace

DrawNode* DrawNode::create() {
    return engine::create<DrawNode>();
}

uint16_t DrawNode::addCorner(Vec2 place, const Color4F& color) {
    const float factor = _blend.src == 1 ? color.a : 1;
    const auto byte = [](float value) { return uint8_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
    Vertex& vertex = _vertices.emplace_back();
    vertex.position = {place.x, place.y, 0};
    vertex.color = {byte(color.r * factor), byte(color.g * factor), byte(color.b * factor), byte(color.a)};
    return uint16_t(_vertices.size() - 1);
}

void DrawNode::drawLine(Vec2 from, Vec2 to, const Color4F& color) {
    const Vec2 points[] = {from, to};
    drawPolygon(points, false, color);
}

void DrawNode::drawPolygon(std::span<const Vec2> points, bool closed, const Color4F& color) {
    const size_t count = points.size();
    if (count < 2) return;
    const auto direction = [&](size_t from) {
        return (points[(from + 1) % count] - points[from % count]).normalized();
    };

    uint16_t first = 0, previous = 0;
    for (size_t i = 0; i < count; ++i) {
        const Vec2 after = closed || i + 1 < count ? direction(i) : direction(i - 1);
        const Vec2 before = closed || i > 0 ? direction(i + count - 1) : after;
        const Vec2 edge = toEdge(before, after, _lineWidth / 2);
        const uint16_t left = addCorner(points[i] + edge, color);
        addCorner(points[i] - edge, color);
        if (i > 0)
            addStretch(previous, left);
        else
            first = left;
        previous = left;
    }
    if (closed) addStretch(previous, first);
}

void DrawNode::addStretch(uint16_t from, uint16_t to) {
    for (const int corner : {from + 0, from + 1, to + 0, to + 0, from + 1, to + 1})
        _indices.push_back(uint16_t(corner));
}

void DrawNode::drawSolidPolygon(std::span<const Vec2> points, const Color4F& color) {
    if (points.size() < 3) return;
    const uint16_t first = addCorner(points[0], color);
    for (size_t i = 1; i < points.size(); ++i) addCorner(points[i], color);
    for (size_t i = 2; i < points.size(); ++i)
        for (const size_t corner : {size_t(0), i - 1, i}) _indices.push_back(uint16_t(first + corner));
}

void DrawNode::clear() {
    _vertices.clear();
    _indices.clear();
}

void DrawNode::draw(Renderer& renderer, const Mat4& transform, uint32_t) {
    renderer.addTriangles(getGlobalZOrder(), transform, {nullptr, _blend}, _vertices, _indices);
}

}  // namespace engine
