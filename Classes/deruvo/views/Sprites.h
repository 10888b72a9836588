#pragma once

#include <string>

#include "engine/sprites/Sprite.h"

namespace Vellora {

/// A picture by its name: a frame of a loaded sheet, else a file. Null when it is neither.
engine::Sprite* createSpriteByName(const std::string& name);

}  // namespace Vellora
