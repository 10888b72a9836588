#pragma once

#include "hollix_sdk/HolliXClass/entry/VornMusic.h"
#include "sound/VornWise.h"

/// Answers the SDK's questions about the game's music.
class VornMusicDelegateImpl : public hollix::VornMusicDelegate {
public:
    void pauseGameMusic() override {}
    void resumeGameMusic() override {}
    /// True while the player has music on: ads are silent then.
    bool isGameMuted() override { return VornWise::isEnabled(VornWise::Switch::Music); }
};
