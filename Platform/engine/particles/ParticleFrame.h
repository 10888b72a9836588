#pragma once

#include <cmath>

#include "engine/drawing/Vertex.h"

namespace engine {

class Texture;

/// The part of a texture that a particle shows, perhaps trimmed and turned. At first it is the whole of any texture.
struct ParticleFrame {
    /// `rect` as for sprite frames. Without a texture, the rectangle is taken for all of it.
    static ParticleFrame create(const Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                                const Size& originalSize);

    /// Places a particle. Its size is that of the untrimmed picture, in which the trimmed one keeps its place.
    void place(Quad& quad, Vec3 center, Size size, float degrees, Color4B color) const {
        const float angle = -toRadians(degrees), c = std::cos(angle) / 2, s = std::sin(angle) / 2;
        const Vec2 across(c * size.width, s * size.width), up(-s * size.height, c * size.height);
        const auto corner = [&](float x, float y, Vec2 texture) {
            const Vec2 offset = across * x + up * y;
            return Vertex{{center.x + offset.x, center.y + offset.y, center.z}, color, texture.x, texture.y};
        };
        quad.topLeft = corner(-left, top, topLeft);
        quad.bottomLeft = corner(-left, -bottom, bottomLeft);
        quad.topRight = corner(right, top, topRight);
        quad.bottomRight = corner(right, -bottom, bottomRight);
    }

    /// How far each side reaches, in half sizes of a particle.
    float left = 1, right = 1, bottom = 1, top = 1;
    /// Texture coordinates.
    Vec2 bottomLeft{0, 1}, bottomRight{1, 1}, topLeft{0, 0}, topRight{1, 0};
};

}  // namespace engine
