/*
 * Mixes all playing voices into one stereo stream. Callers start voices and set the course of
 * their fades under the lock; the fades move on only in `render`, which works block by block. A
 * voice's loudness is its side gain times its presence, its bus and the level of the whole mixer,
 * and it slides evenly from its value before a block to that after it. Voices leave the list while
 * rendering, so a stopped one counts as playing until a later render has faded it out.
 */
#include "sound/Mixer.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace sound {

namespace {

// Also the size of the sample buffer in renderVoice, so no block may be longer.
constexpr size_t BlockFrames = 256;
constexpr float ClickFree = 0.005f;

/// Leaves quiet samples alone and bends loud ones, so that none passes 1.
float soften(float sample) {
    constexpr float knee = 0.75f;
    const float size = std::abs(sample);
    if (size <= knee) return sample;
    // The bend joins the straight part smoothly at 0.75. A sample of 1 becomes 0.75 + 0.25 *
    // tanh(1), about 0.94.
    const float bent = knee + (1 - knee) * std::tanh((size - knee) / (1 - knee));
    // For very loud samples tanh rounds to 1, so the cap keeps the result below it.
    return std::copysign(std::min(bent, 0.999f), sample);
}

/// Both sides keep their level in the middle; towards one side the other fades.
void place(Fade& left, Fade& right, float gain, float pan, float seconds) {
    // With gain 1 and pan 0.5, the left side gets 0.5 and the right side 1.
    left.to(gain * std::min(1.0f, 1 - pan), seconds);
    right.to(gain * std::min(1.0f, 1 + pan), seconds);
}

}  // namespace

Mixer::Voice Mixer::play(std::unique_ptr<Reader> reader, const Sound& sound) {
    if (!reader) return None;
    Playing playing{.reader = std::move(reader), .bus = sound.bus};
    // No time to fade: the voice begins at its gain and place.
    place(playing.left, playing.right, sound.gain, sound.pan, 0);
    if (sound.fadeIn > 0) {
        playing.presence = Fade(0);
        playing.presence.to(1, sound.fadeIn, Curve::Sine);
    }
    std::lock_guard guard(_lock);
    // Counts up first, so that the first voice is 1 and not None.
    playing.voice = ++_last;
    _playing.push_back(std::move(playing));
    return _last;
}

Mixer::Playing* Mixer::find(Voice voice) {
    // The caller must hold the lock and let go of the pointer before the list changes.
    const auto found = std::ranges::find(_playing, voice, &Playing::voice);
    return found == _playing.end() ? nullptr : &*found;
}

void Mixer::leave(Voice voice, float fade, Curve curve, Then then) {
    std::lock_guard guard(_lock);
    Playing* playing = find(voice);
    // A stop is final: a later pause can't turn it back, though another stop may change its fade.
    if (!playing || (playing->then == Then::End && then != Then::End)) return;
    playing->then = then;
    // A voice that hasn't been rendered yet can't click, so it goes silent at once and the next
    // render ends or pauses it.
    if (playing->heard)
        playing->presence.to(0, std::max(fade, ClickFree), curve);
    else
        playing->presence = Fade(0);
}

void Mixer::stop(Voice voice, float fade, Curve curve) {
    leave(voice, fade, curve, Then::End);
}

void Mixer::pause(Voice voice, float fade, Curve curve) {
    leave(voice, fade, curve, Then::Pause);
}

void Mixer::resume(Voice voice, float fade, Curve curve) {
    std::lock_guard guard(_lock);
    Playing* playing = find(voice);
    // Only a pause can be taken back, even while it is still fading; the level then rises from
    // where it is.
    if (!playing || playing->then != Then::Pause) return;
    playing->then = Then::GoOn;
    playing->paused = false;
    playing->presence.to(1, std::max(fade, ClickFree), curve);
}

void Mixer::setGain(Voice voice, float gain, float pan) {
    std::lock_guard guard(_lock);
    if (Playing* playing = find(voice)) place(playing->left, playing->right, gain, pan, 0.02f);
}

bool Mixer::isPlaying(Voice voice) const {
    std::lock_guard guard(_lock);
    return std::ranges::find(_playing, voice, &Playing::voice) != _playing.end();
}

void Mixer::forgetEnded(std::vector<Voice>& voices) const {
    std::lock_guard guard(_lock);
    std::erase_if(voices,
                  [&](Voice voice) { return std::ranges::find(_playing, voice, &Playing::voice) == _playing.end(); });
}

void Mixer::setAudible(bool on) {
    std::lock_guard guard(_lock);
    _audible.to(on ? 1 : 0, ClickFree);
}

bool Mixer::isFading() const {
    std::lock_guard guard(_lock);
    return _audible.isMoving();
}

void Mixer::setBus(uint32_t bus, float level, float fade) {
    std::lock_guard guard(_lock);
    // A new bus starts from level 1, which is also what voices on an unknown bus get.
    _buses[bus].to(level, std::max(fade, ClickFree));
}

void Mixer::resetBuses() {
    std::lock_guard guard(_lock);
    _buses.clear();
}

void Mixer::render(float* stereo, size_t frames) {
    std::lock_guard guard(_lock);
    while (frames > 0) {
        const size_t count = std::min(frames, BlockFrames);
        renderBlock(stereo, count);
        if (stereo) stereo += 2 * count;
        frames -= count;
    }
}

void Mixer::renderBlock(float* stereo, size_t frames) {
    if (stereo) std::fill_n(stereo, 2 * frames, 0.0f);

    const float seconds = float(frames) / Rate, audibleBefore = _audible.level();
    _audible.advance(seconds);
    std::erase_if(_playing, [&](Playing& playing) {
        const auto found = _buses.find(playing.bus);
        // A copy, because several voices may share the bus and each needs its level before and
        // after this block. The buses themselves move on once, after all voices.
        Fade bus = found == _buses.end() ? Fade() : found->second;
        const float before = bus.level() * audibleBefore;
        bus.advance(seconds);
        return !renderVoice(playing, stereo, frames, before, bus.level() * _audible.level());
    });
    for (auto& [id, bus] : _buses) bus.advance(seconds);

    // Bends the sum, as voices that are quiet alone may be loud together.
    if (stereo) std::transform(stereo, stereo + 2 * frames, stereo, soften);
}

/// False once the voice has ended.
bool Mixer::renderVoice(Playing& playing, float* stereo, size_t frames, float busBefore, float busAfter) {
    // Nothing is read while paused, so the recording goes on later from the same spot. A voice
    // stopped during its pause ends right here.
    if (playing.paused) return playing.then != Then::End;
    playing.heard = true;

    const float before = playing.presence.level() * busBefore;
    // The levels before the block must be taken before the fades advance.
    float left = playing.left.level() * before, right = playing.right.level() * before;
    const float seconds = float(frames) / Rate;
    for (Fade* fade : {&playing.left, &playing.right, &playing.presence}) fade->advance(seconds);
    const float after = playing.presence.level() * busAfter;

    size_t count;
    if (stereo) {
        std::array<float, 2 * BlockFrames> samples;
        count = playing.reader->read(samples.data(), frames);
        // The step is added before each sample is scaled, so the last frame of a full block
        // reaches the new level and the next block joins on.
        const float leftStep = (playing.left.level() * after - left) / float(frames);
        const float rightStep = (playing.right.level() * after - right) / float(frames);
        for (size_t i = 0; i < count; ++i) {
            stereo[2 * i] += samples[2 * i] * (left += leftStep);
            stereo[2 * i + 1] += samples[2 * i + 1] * (right += rightStep);
        }
    } else {
        // Without output the recording still moves on, so it stays in time.
        count = playing.reader->skip(frames);
    }

    // The target tells a finished fade-out from a finished fade-in.
    const bool gone = !playing.presence.isMoving() && playing.presence.target() == 0;
    if (gone && playing.then == Then::Pause) playing.paused = true;
    // Fewer frames than asked for mean that the recording is over.
    return count == frames && !(gone && playing.then == Then::End);
}

}  // namespace sound
