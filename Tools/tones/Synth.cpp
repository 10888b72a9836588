#include "Synth.h"

#include <algorithm>
#include <cmath>
#include <random>

#include "sound/Recording.h"

namespace tones {

namespace {

constexpr double Rate = sound::Rate;
constexpr double Pi = 3.14159265358979;
constexpr size_t Batch = 8;

/// Sine waves that die away, several at once so that the processor can take them side by side.
struct Waves {
    double now[Batch] = {}, last[Batch] = {}, turn[Batch] = {}, fall[Batch] = {};

    void set(size_t i, double hertz, double level, double decay, double phase) {
        const double angle = 2 * Pi * hertz / Rate;
        const double keep = decay > 0 ? std::pow(0.001, 1 / (decay * Rate)) : 1;
        now[i] = level * std::sin(phase);
        last[i] = level * std::sin(phase - angle) / keep;
        turn[i] = 2 * keep * std::cos(angle);
        fall[i] = keep * keep;
    }

    double step() {
        double sum = 0;
        for (size_t i = 0; i < Batch; ++i) {
            sum += now[i];
            const double next = turn[i] * now[i] - fall[i] * last[i];
            last[i] = now[i];
            now[i] = next;
        }
        return sum;
    }
};

/// Rises over the attack, holds for the note's length and falls over the release, without corners.
double envelope(const Note& note, double time) {
    const double attack = note.instrument->attack, release = note.instrument->release;
    double level = 1;
    if (time < attack) level *= (1 - std::cos(Pi * time / attack)) / 2;
    if (time > note.length) level *= (1 + std::cos(Pi * std::min((time - note.length) / release, 1.0))) / 2;
    return level;
}

/// The samples of a piece, to which one voice after another is added. Beyond the end a loop begins again.
class Track {
public:
    Track(Stereo& stereo, bool isLoop) : _stereo(stereo), _isLoop(isLoop) {}

    void begin(double seconds, double left, double right) {
        _frame = size_t(seconds * Rate);
        _left = left;
        _right = right;
    }

    void add(double sample) {
        if (_frame >= _stereo.size() / 2) {
            if (!_isLoop) return;
            _frame %= _stereo.size() / 2;
        }
        _stereo[2 * _frame] += float(sample * _left);
        _stereo[2 * _frame + 1] += float(sample * _right);
        ++_frame;
    }

private:
    Stereo& _stereo;
    bool _isLoop;
    size_t _frame = 0;
    double _left = 1, _right = 1;
};

/// One voice of a note. High notes die away sooner, as those of struck wood do.
void addTone(Track& track, const Note& note, double hertz, std::mt19937& chance) {
    const Instrument& instrument = *note.instrument;
    Waves waves;
    for (size_t i = 0; i < std::min(Batch, instrument.partials.size()); ++i) {
        const Partial& partial = instrument.partials[i];
        const double pitch = hertz * partial.ratio;
        if (pitch > Rate * 0.45) continue;
        const double damping = 1 / (1 + std::pow(pitch / instrument.lowpass, 2));
        const double phase = instrument.detune > 0 ? double(chance()) : 0;
        waves.set(i, pitch, partial.level * damping, partial.decay * std::sqrt(440 / hertz), phase);
    }
    const auto length = size_t((note.length + instrument.release) * Rate);
    for (size_t i = 0; i < length; ++i) track.add(waves.step() * note.volume * envelope(note, double(i) / Rate));
}

void addNoise(Track& track, const Note& note, std::mt19937& chance) {
    const Instrument& instrument = *note.instrument;
    const double pass = 1 - std::exp(-2 * Pi * instrument.noiseLowpass / Rate);
    const auto length = size_t(instrument.noiseDecay * Rate);
    double once = 0, twice = 0;
    for (size_t i = 0; i < length; ++i) {
        once += pass * (double(chance()) / 2147483648.0 - 1 - once);
        twice += pass * (once - twice);
        const double left = 1 - double(i) / double(length);
        track.add(twice * instrument.noise * note.volume * left * left * std::min(1.0, double(i) / 48));
    }
}

void addNote(Track& track, const Note& note, std::mt19937& chance) {
    const double left = std::min(1.0, 1 - note.pan), right = std::min(1.0, 1 + note.pan);
    const double bend = std::exp2(note.instrument->detune / 1200);
    if (bend == 1) {
        track.begin(note.start, left, right);
        addTone(track, note, note.hertz, chance);
    } else {
        track.begin(note.start, left * 0.9, right * 0.3);
        addTone(track, note, note.hertz * bend, chance);
        track.begin(note.start, left * 0.3, right * 0.9);
        addTone(track, note, note.hertz / bend, chance);
    }
    if (note.instrument->noise > 0) {
        track.begin(note.start, left, right);
        addNoise(track, note, chance);
    }
}

/// Small differences of time and strength, so that a tune sounds played.
void loosen(Note& note, std::mt19937& chance) {
    note.start += double(chance() % 1000) / 1000 * 0.012;
    note.volume *= 0.88 + double(chance() % 1000) / 1000 * 0.24;
}

void scaleTo(Stereo& stereo, double level) {
    float peak = 0;
    for (const float sample : stereo) peak = std::max(peak, std::abs(sample));
    if (peak > 0)
        for (float& sample : stereo) sample *= float(level) / peak;
}

/// Cuts what can't be heard any more and lets the rest end in silence.
void trim(Stereo& stereo) {
    size_t frames = stereo.size() / 2;
    while (frames > 1 && std::abs(stereo[2 * frames - 2]) + std::abs(stereo[2 * frames - 1]) < 0.0015f) --frames;
    stereo.resize(2 * frames);
    const size_t fade = std::min<size_t>(frames, 480);
    for (size_t i = 0; i < 2 * fade; ++i) stereo[stereo.size() - 1 - i] *= float(i / 2) / float(fade);
}

/// In seconds.
double lengthOf(const Piece& piece) {
    if (piece.beats > 0) return piece.beats * 60 / piece.tempo;
    double end = 0;
    for (const Note& note : piece.notes) {
        const Instrument& instrument = *note.instrument;
        end = std::max(end, note.start + std::max(note.length + instrument.release, instrument.noiseDecay));
    }
    return end + (piece.room > 0 ? 0.6 : 0);
}

}  // namespace

Stereo render(const Piece& piece) {
    Stereo stereo(2 * size_t(lengthOf(piece) * Rate));
    Track track(stereo, piece.isLoop);
    std::mt19937 chance(1);
    for (Note note : piece.notes) {
        if (piece.isLoop) loosen(note, chance);
        addNote(track, note, chance);
    }
    addRoom(stereo, piece.room, piece.isLoop);
    scaleTo(stereo, piece.level);
    if (!piece.isLoop) trim(stereo);
    return stereo;
}

std::vector<float> toMono(const Stereo& stereo) {
    std::vector<float> mono(stereo.size() / 2);
    for (size_t i = 0; i < mono.size(); ++i) mono[i] = (stereo[2 * i] + stereo[2 * i + 1]) / 2;
    return mono;
}

}  // namespace tones
