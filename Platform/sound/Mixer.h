#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <vector>

#include "sound/Fade.h"
#include "sound/Recording.h"

namespace sound {

/// Plays any number of recordings at once. Its functions may be called from any thread.
class Mixer {
public:
    using Voice = uint32_t;
    static constexpr Voice None = 0;

    struct Sound {
        float gain = 1;
        float pan = 0;     ///< From -1, left, to 1, right.
        uint32_t bus = 0;  ///< Its level changes all that plays through it.
        float fadeIn = 0;  ///< Seconds.
    };

    /// `None` when there is nothing to read.
    Voice play(std::unique_ptr<Reader> reader, const Sound& sound);

    /// What has ended is harmless here and below. All fades are in seconds; the shortest still avoids a click.
    void stop(Voice voice, float fade = 0, Curve curve = Curve::Linear);
    void pause(Voice voice, float fade = 0, Curve curve = Curve::Linear);
    void resume(Voice voice, float fade = 0, Curve curve = Curve::Linear);
    void setGain(Voice voice, float gain, float pan = 0);

    /// A paused voice still plays.
    bool isPlaying(Voice voice) const;
    void forgetEnded(std::vector<Voice>& voices) const;

    /// Fades everything out, or in again.
    void setAudible(bool on);
    bool isFading() const;

    void setBus(uint32_t bus, float level, float fade = 0);
    void resetBuses();

    /// Fills `stereo`, or only lets the time pass when it is null.
    void render(float* stereo, size_t frames);

private:
    enum class Then : uint8_t { GoOn, Pause, End };

    struct Playing {
        Voice voice;
        std::unique_ptr<Reader> reader;
        uint32_t bus;
        Fade left{1}, right{1};  ///< Gain and place.
        Fade presence{1};        ///< Fading in and out.
        Then then = Then::GoOn;
        bool heard = false;
        bool paused = false;
    };

    Playing* find(Voice voice);
    void leave(Voice voice, float fade, Curve curve, Then then);
    void renderBlock(float* stereo, size_t frames);
    bool renderVoice(Playing& playing, float* stereo, size_t frames, float busBefore, float busAfter);

    mutable std::mutex _lock;
    std::vector<Playing> _playing;
    std::map<uint32_t, Fade> _buses;
    Fade _audible;
    Voice _last = None;
};

}  // namespace sound
