#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/sprites/Sprite.h"
#include "engine/values/Containers.h"

namespace drovik {

/// Fills a shape with one picture, again and again, always opaque. The shape comes from a file of triangles
/// (`PrototTriangle.TriangleInfo`). One tile is as large as the untrimmed picture; the first one lies at the shape's
/// upper left corner.
class TiledPolygonSprite : public engine::Sprite {
public:
    static TiledPolygonSprite* create() { return engine::create<TiledPolygonSprite>(); }

    /// Without such a file nothing is drawn. A broken one keeps the old shape.
    void setPbvertsFile(const std::string& file);

    using Sprite::setSpriteFrame;
    /// Another frame of the same texture keeps the tile of the first.
    void setSpriteFrame(engine::SpriteFrame* frame) override;

    /// The smallest x and y of the points, then the largest. All 0 without points.
    static std::array<float, 4> _calBoundingBox(const std::vector<engine::Vec2>& points);

    void draw(engine::Renderer& renderer, const engine::Mat4& transform, uint32_t flags) override;

private:
    bool readShape(const std::string& bytes);
    void updateVertices();

    std::string _file;
    std::vector<engine::Vec2> _points;
    std::vector<uint16_t> _indices;
    std::vector<engine::Vertex> _vertices;
    engine::Size _tileSize;
    engine::Vec2 _partOffset, _partSize;  ///< The picture's place on its texture, as fractions.
};

}  // namespace drovik
