#pragma once

#include "engine/pictures/Texture.h"

namespace engine {

/// For pictures that are shown much smaller than they are: blends between mipmaps, which are made unless they are
/// there.
inline void smoothenWhenSmaller(Texture& texture) {
    if (texture.hasMipmaps()) return;
    texture.generateMipmaps();
    Texture::Parameters parameters = texture.getParameters();
    parameters.minFilter = 0x2703;  // GL_LINEAR_MIPMAP_LINEAR
    texture.setParameters(parameters);
}

}  // namespace engine
