/*
 * Keeps one looping voice on the mixer in step with the chosen tune: `choose` replaces it, `stop`
 * pauses it, and `resume` continues it.
 */
#include "sound/Tune.h"

namespace sound {

bool Tune::choose(Choice choice, float seconds) {
    if (choice.name == _choice.name) return true;
    _mixer.stop(_voice, seconds, Curve::ReciprocalSine);
    // Without a voice, `resume` knows that a choice made while stopped must still be started.
    _voice = Mixer::None;
    _choice = std::move(choice);
    return _stopped || play(seconds);
}

void Tune::stop(float seconds) {
    _stopped = true;
    _mixer.pause(_voice, seconds);
}

void Tune::resume(float seconds) {
    if (!_stopped) return;
    _stopped = false;
    if (_voice)
        _mixer.resume(_voice, seconds);
    else
        play(seconds);
}

bool Tune::play(float fadeIn) {
    if (!isChosen()) return true;
    _voice = _mixer.play(Reader::open(_choice.recording, true),
                         {.gain = _choice.volume, .bus = _choice.bus, .fadeIn = fadeIn});
    return _voice != Mixer::None;
}

}  // namespace sound
