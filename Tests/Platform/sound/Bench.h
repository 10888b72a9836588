#pragma once

#include <cmath>
#include <string>
#include <vector>

#include "base/Clock.h"
#include "sound/Bank.h"
#include "sound/Id.h"
#include "sound/Output.h"
#include "sound/Player.h"
#include "sound/Wave.h"

namespace sound {

/// A steady tone of one pitch as a recording.
inline std::string tone(float hertz, float seconds, float level = 0.3f) {
    std::vector<float> samples(size_t(seconds * Rate));
    for (size_t i = 0; i < samples.size(); ++i) samples[i] = level * std::sin(6.2831853f * hertz * float(i) / Rate);
    return toWave(samples, 1);
}

/// An engine whose time is stepped and whose sound is kept.
struct Bench {
    Player engine;
    std::vector<float> heard;  ///< Left side of what was heard last.

    Bench() {
        base::clock::step(1000);
        engine.start();
        engine.registerObject(1, "Listener");
        engine.setDefaultListener(1);
        Output::open()->listen([this](const float* stereo, size_t frames) {
            heard.clear();
            for (size_t i = 0; i < frames; ++i) heard.push_back(stereo[2 * i]);
        });
    }
    ~Bench() {
        engine.end();
        base::clock::run();
    }

    void pass(double seconds) {
        base::clock::advance(seconds);
        engine.render();
    }

    /// How loud a pitch is in what was heard last.
    float level(float hertz) const {
        double sine = 0, cosine = 0;
        for (size_t i = 0; i < heard.size(); ++i) {
            const double angle = 6.283185307 * hertz * double(i) / Rate;
            sine += heard[i] * std::sin(angle);
            cosine += heard[i] * std::cos(angle);
        }
        return float(2 * std::hypot(sine, cosine) / double(heard.size()));
    }

    uint32_t post(std::string_view event, Engine::Ended ended = nullptr, Object object = 1) {
        return engine.post(idOf(event), object, End::EndOfEvent, std::move(ended));
    }
};

}  // namespace sound
