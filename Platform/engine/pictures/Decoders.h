#pragma once

#include <string_view>

#include "engine/pictures/Image.h"

namespace engine {

/// Phones have textures of that size at least; a damaged or hostile file may claim any other.
constexpr int LongestSide = 4096;

/// Pictures as files hold them. Empty when the bytes are damaged or end too early, or a side is longer.
Image decodePng(std::string_view bytes);
Image decodeJpeg(std::string_view bytes);
Image decodeWebp(std::string_view bytes);

}  // namespace engine
