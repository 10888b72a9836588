#pragma once

#include <functional>
#include <string>

#include "engine/sprites/Sprite.h"

namespace Vellora {

/// Makes the sprites of cells and gems at the size that they have on the grid. Without a picture they are squares.
class GemFactory {
public:
    using PictureOf = std::function<std::string(int color)>;

    static engine::Sprite* createBase(int color, const PictureOf& resolver);
    /// Null for a colour below 0.
    static engine::Sprite* createGem(int color, const PictureOf& resolver);
};

}  // namespace Vellora
