#pragma once

#include <string>
#include <vector>

#include "engine/drawing/DrawNode.h"
#include "engine/drawing/StencilClip.h"
#include "engine/nodes/Node.h"

namespace drovik {

/// Shows its children only inside a polygon, or only outside of it. Without a polygon nothing is inside.
class PolygonClippingNode : public engine::Node {
public:
    static PolygonClippingNode* create() { return engine::create<PolygonClippingNode>(); }
    static PolygonClippingNode* createWithData(const std::vector<engine::Vec2>& points, bool closed, bool clockwise);
    static PolygonClippingNode* createWithFile(const std::string& file);

    /// Finds out by itself whether the last point repeats the first, and which way they run.
    void setPolygonVerts(const std::vector<engine::Vec2>& points);
    void setPolygonVerts(const std::vector<engine::Vec2>& points, bool closed, bool clockwise);
    /// JSON: `{"verts": [[0, 0], …], "close": false, "clockwise": true}`. No polygon when it can't be read.
    void setPolygonFile(const std::string& file);
    /// Empty when the points came by themselves.
    const std::string& getPolygonFile() const { return _file; }

    bool isInverted() const { return _clip.isInverted(); }
    void setInverted(bool inverted) { _clip.setInverted(inverted); }

    /// Draws the outline of the points that were set last.
    void setDebugVertsEnabled(bool enabled);
    bool getDebugVertsEnabled() const { return _debug; }

    // ---- Tests of triangles. The first two decide where a polygon is cut: see EarClipping.h

    static bool _isPositiveTriangle(engine::Vec2 a, engine::Vec2 b, engine::Vec2 c);
    static bool _isEmbeddedTriangle(const std::vector<engine::Vec2>& points, engine::Vec2 a, engine::Vec2 b,
                                    engine::Vec2 c);
    /// Whether the triangle runs counter-clockwise and, seen from `a`, `p` lies left of `c` and right of `b`.
    static bool _isInteriorPoint(engine::Vec2 a, engine::Vec2 b, engine::Vec2 c, engine::Vec2 p);

    void visit(engine::Renderer& renderer, const engine::Mat4& parentTransform, uint32_t parentFlags) override;

private:
    void takePolygon(const std::vector<engine::Vec2>& points, bool closed, bool clockwise);
    void updateOutline();

    std::string _file;
    std::vector<engine::Vec2> _points;
    std::vector<engine::Vec2> _polygon, _corners;  ///< Kept for their memory: timelines set a new polygon each frame.
    std::vector<engine::Vertex> _triangles;
    std::vector<uint16_t> _indices;
    engine::StencilClip _clip;
    engine::RefPtr<engine::DrawNode> _outline;
    bool _debug = false;
};

}  // namespace drovik
