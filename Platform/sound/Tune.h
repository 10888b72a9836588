#pragma once

#include <string>

#include "sound/Mixer.h"

namespace sound {

/// The one place for music. It plays one tune at a time, over and over.
class Tune {
public:
    struct Choice {
        std::string name;  ///< Empty for none.
        Recording recording;
        float volume = 1;
        uint32_t bus = 0;
    };

    explicit Tune(Mixer& mixer) : _mixer(mixer) {}

    /// Fades over from the tune that plays. Choosing that one again does nothing; with no name, it fades out. False
    /// when the recording can't be played.
    bool choose(Choice choice, float seconds);
    bool isChosen() const { return !_choice.name.empty(); }

    /// While stopped, choices are only remembered. The same tune goes on where it was.
    void stop(float seconds);
    void resume(float seconds);

private:
    bool play(float fadeIn);

    Mixer& _mixer;
    Choice _choice;
    Mixer::Voice _voice = Mixer::None;
    bool _stopped = false;
};

}  // namespace sound
