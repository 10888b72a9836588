#include "drovik/nodes/PolygonClippingNode.h"

#include "drovik/nodes/EarClipping.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/Files.h"
#include "json/Value.h"

namespace drovik {
namespace {

using engine::Vec2;

constexpr int OutlineZ = 9999;

bool isClosed(const std::vector<Vec2>& points) {
    return points.size() >= 3 && points.front().x == points.back().x && points.front().y == points.back().y;
}

/// One without area counts as clockwise.
bool isClockwise(const std::vector<Vec2>& points) {
    float area = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        const Vec2 before = points[(i + points.size() - 1) % points.size()], after = points[(i + 1) % points.size()];
        area += points[i].y * (before.x - after.x);
    }
    return points.size() < 3 || area <= 0;
}

}  // namespace

PolygonClippingNode* PolygonClippingNode::createWithData(const std::vector<Vec2>& points, bool closed, bool clockwise) {
    PolygonClippingNode* node = create();
    node->setPolygonVerts(points, closed, clockwise);
    return node;
}

PolygonClippingNode* PolygonClippingNode::createWithFile(const std::string& file) {
    PolygonClippingNode* node = create();
    node->setPolygonFile(file);
    return node;
}

// ---- Polygon

void PolygonClippingNode::setPolygonVerts(const std::vector<Vec2>& points) {
    setPolygonVerts(points, isClosed(points), isClockwise(points));
}

void PolygonClippingNode::setPolygonVerts(const std::vector<Vec2>& points, bool closed, bool clockwise) {
    _file.clear();
    takePolygon(points, closed, clockwise);
    _points = points;
    updateOutline();
}

void PolygonClippingNode::setPolygonFile(const std::string& file) {
    _file = file;
    const json::Value polygon = json::parse(engine::Files::get().readBytes(file).value_or(""));
    const bool isWhole = polygon["verts"].isList() && polygon["close"].isBool() && polygon["clockwise"].isBool();
    std::vector<Vec2> points;
    for (const json::Value& point : polygon["verts"].asList())
        if (isWhole) points.emplace_back(float(point[size_t(0)].asNumber()), float(point[size_t(1)].asNumber()));
    takePolygon(points, polygon["close"].asBool(), polygon["clockwise"].asBool());
}

void PolygonClippingNode::takePolygon(const std::vector<Vec2>& points, bool closed, bool clockwise) {
    _polygon = points;
    if (closed && !_polygon.empty()) _polygon.pop_back();
    if (clockwise) std::ranges::reverse(_polygon);
    clipEars(_polygon, _corners);
    _triangles.clear();
    _indices.clear();
    for (const Vec2 corner : _corners) {
        _indices.push_back(uint16_t(_triangles.size()));
        _triangles.push_back({{corner.x, corner.y, 0}, {255, 255, 255, 255}});
    }
}

bool PolygonClippingNode::_isPositiveTriangle(Vec2 a, Vec2 b, Vec2 c) {
    return isPositiveTriangle(a, b, c);
}

bool PolygonClippingNode::_isEmbeddedTriangle(const std::vector<Vec2>& points, Vec2 a, Vec2 b, Vec2 c) {
    return isEmbeddedTriangle(points, a, b, c);
}

bool PolygonClippingNode::_isInteriorPoint(Vec2 a, Vec2 b, Vec2 c, Vec2 p) {
    return isPositiveTriangle(a, b, c) && isPositiveTriangle(a, c, p) && isPositiveTriangle(a, p, b);
}

// ---- Drawing

void PolygonClippingNode::visit(engine::Renderer& renderer, const engine::Mat4& parentTransform, uint32_t parentFlags) {
    if (!isVisible()) return;
    renderer.pushGroup(getGlobalZOrder());
    _clip.beforeShape(renderer);
    if (!_triangles.empty())
        renderer.addTriangles(0, parentTransform * getNodeToParentTransform(), {}, _triangles, _indices);
    _clip.afterShape(renderer);
    Node::visit(renderer, parentTransform, parentFlags);
    _clip.afterChildren(renderer);
    renderer.popGroup();
}

void PolygonClippingNode::setDebugVertsEnabled(bool enabled) {
    _debug = enabled;
    updateOutline();
}

void PolygonClippingNode::updateOutline() {
    if (_outline) _outline->removeFromParent();
    _outline = nullptr;
    if (!_debug || _points.empty()) return;
    _outline = engine::DrawNode::create();
    _outline->setLineWidth(2);
    _outline->drawPolygon(_points, true, {1, 0, 0, 1});
    addChild(_outline.get(), OutlineZ);
}

}  // namespace drovik
