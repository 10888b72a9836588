#include "engine/particles/ParticlePicture.h"

#include <cmath>

#include "engine/pictures/TextureArea.h"

namespace engine {

void ParticlePicture::set(Texture* texture, const Rect& rect, bool rotated, Vec2 offset, const Size& originalSize) {
    _texture = texture;
    if (!texture || originalSize.width <= 0 || originalSize.height <= 0) return;
    const TextureArea area(*texture, rect, rotated);
    _topLeft = area.at(0, 0);
    _bottomLeft = area.at(0, 1);
    _topRight = area.at(1, 0);
    _bottomRight = area.at(1, 1);
    _left = (rect.size.width / 2 - offset.x) * 2 / originalSize.width;
    _right = (rect.size.width / 2 + offset.x) * 2 / originalSize.width;
    _bottom = (rect.size.height / 2 - offset.y) * 2 / originalSize.height;
    _top = (rect.size.height / 2 + offset.y) * 2 / originalSize.height;
}

void ParticlePicture::place(Quad& quad, Vec2 center, float size, float degrees, Color4B color) const {
    const float half = size / 2, angle = -toRadians(degrees);
    const float c = std::cos(angle) * half, s = std::sin(angle) * half;
    const auto corner = [&](float x, float y, Vec2 texture) {
        return Vertex{{center.x + x * c - y * s, center.y + x * s + y * c, 0}, color, texture.x, texture.y};
    };
    quad.topLeft = corner(-_left, _top, _topLeft);
    quad.bottomLeft = corner(-_left, -_bottom, _bottomLeft);
    quad.topRight = corner(_right, _top, _topRight);
    quad.bottomRight = corner(_right, -_bottom, _bottomRight);
}

}  // namespace engine
