#pragma once

#include "drovik/timeline/VORNAnimationManager.h"

namespace drovik {

/// Plays the timelines of a scene-builder file. Its sounds are files, which are looked for beside the scene first.
class CCBAnimationManager : public VORNAnimationManager {
protected:
    engine::IntervalAction* actionForSound(const std::string& file, float pitch, float pan, float gain) override;
};

}  // namespace drovik
