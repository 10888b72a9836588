#pragma once

namespace engine {

/// While this holds, frames are put together and counted as ever, but the screen's pixels are filled only for a picture
/// that is taken. Textures are still drawn into. For playing off-screen, where those pixels cost more than all the
/// rest.
inline bool isScreenUnseen = false;

}  // namespace engine
