#pragma once

#include <span>

#include "engine/drawing/Vertex.h"
#include "engine/pictures/Texture.h"

namespace engine {

/// The picture that particles show: a texture or a frame of one, perhaps trimmed and turned.
class ParticlePicture {
public:
    /// `rect` as for frames.
    void set(Texture* texture, const Rect& rect, bool rotated, Vec2 offset, const Size& originalSize);
    Texture* getTexture() const { return _texture.get(); }

    /// Places a particle. Its size is a side of the untrimmed picture, in which the trimmed one keeps its place.
    void place(Quad& quad, Vec2 center, float size, float degrees, Color4B color) const;

private:
    RefPtr<Texture> _texture;
    /// How far each side reaches, in half sizes of a particle.
    float _left = 1, _right = 1, _bottom = 1, _top = 1;
    Vec2 _topLeft{0, 0}, _bottomLeft{0, 1}, _topRight{1, 0}, _bottomRight{1, 1};
};

}  // namespace engine
