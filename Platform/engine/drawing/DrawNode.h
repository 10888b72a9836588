#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/drawing/Textured.h"
#include "engine/drawing/Vertex.h"
#include "engine/nodes/Node.h"

namespace engine {

/// Shows lines and polygons, in the order in which they were drawn, until it is cleared. There is room for some 16,000
/// points; what goes beyond is left out.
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
    /// A line along others, to their left or, below 0, to their right.
    struct Rim {
        float distance, strength;
    };
    bool hasRoom(size_t points) const;
    uint16_t addCorner(Vec2 place, const Color4F& color, float strength);
    void addBand(std::span<const Vec2> points, bool closed, std::span<const Rim> rims, const Color4F& color);

    std::vector<Vertex> _vertices;
    std::vector<uint16_t> _indices;
    float _lineWidth = 1;
    BlendFunc _blend;
};

}  // namespace engine
