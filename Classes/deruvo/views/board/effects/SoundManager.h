#pragma once

#include <string>

namespace Vellora {

/// The puzzle's one way to sounds and music: events by name.
class SoundManager {
public:
    static SoundManager* getInstance();
    static void destroyInstance();

    /// An empty name plays nothing.
    void playSoundEffect(const std::string& name);
};

}  // namespace Vellora
