#pragma once

#include <string_view>

#include "engine/pictures/Image.h"

namespace engine {

/// Pictures as files hold them. Empty when the bytes are damaged or end too early.
Image decodePng(std::string_view bytes);
Image decodeJpeg(std::string_view bytes);
Image decodeWebp(std::string_view bytes);

}  // namespace engine
