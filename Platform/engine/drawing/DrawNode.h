#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/drawing/Textured.h"
#include "engine/drawing/Vertex.h"
#include "engine/nodes/Node.h"

namespace engine {

/// Shows lines and polygons, in the order in which they were drawn, until it is cleared.
class DrawNode : public Node, public Blended {
public:
    static DrawNode* create();

    /// For what is drawn from now on.
    void setLineWidth(float width) { _lineWidth = width; }

    void drawLine(Vec2 from, Vec2 to, const Color4F& color);
    void drawPolygon(std::span<const Vec2> points, bool closed, const Color4F& color);
    /// Convex ones only.
    void drawSolidPolygon(std::span<const Vec2> points, const Color4F& color);
    void clear();

    BlendFunc getBlendFunc() const override { return _blend; }
    void setBlendFunc(BlendFunc blend) override { _blend = blend; }

    void draw(Renderer& renderer, const Mat4& transform, uint32_t flags) override;

private:
    uint16_t addCorner(Vec2 place, const Color4F& color);
    /// A piece of line between two pairs of corners.
    void addStretch(uint16_t from, uint16_t to);

    std::vector<Vertex> _vertices;
    std::vector<uint16_t> _indices;
    float _lineWidth = 1;
    BlendFunc _blend;
};

}  // namespace engine
