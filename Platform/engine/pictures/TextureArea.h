#pragma once

#include "engine/pictures/Texture.h"
#include "engine/values/Geometry.h"

namespace engine {

/// Finds texture coordinates inside a picture that is a part of a texture, perhaps turned.
class TextureArea {
public:
    TextureArea(const Texture& texture, const Rect& rect, bool rotated)
        : TextureArea(texture.getContentSize(), rect, rotated) {}
    TextureArea(Size texture, const Rect& rect, bool rotated)
        : _rotated(rotated),
          _left(rect.minX() / texture.width),
          _top(rect.minY() / texture.height),
          _width((rotated ? rect.size.height : rect.size.width) / texture.width),
          _height((rotated ? rect.size.width : rect.size.height) / texture.height) {}

    /// `x` and `y` run from 0 to 1 over the upright picture, from its upper left corner.
    Vec2 at(float x, float y) const {
        if (_rotated) return {_left + (1 - y) * _width, _top + x * _height};
        return {_left + x * _width, _top + y * _height};
    }

private:
    bool _rotated;
    float _left, _top, _width, _height;
};

}  // namespace engine
