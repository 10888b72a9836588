#pragma once

#include <string>

/// Which pose a baked animation shows.
struct VornBakeNodeFrame {
    std::string animationName;  ///< Empty shows nothing.
    float time = 0;             ///< Seconds into the animation.
    bool loop = true;
};
