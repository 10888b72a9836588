#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

/// What a text of sounds and tunes says. Times are in seconds, levels from 0 to 1.
///
///     instrument NAME                  lines below it: partial, noise, attack, release, lowpass, detune
///     phrase NAME NOTES                notes that others name by this word; more on the lines below
///     sound FILE level=.5 room=.1      notes below it; what rings on belongs to it
///     tune FILE tempo=72 beats=128     a loop: what rings on is laid over its beginning
///
/// Notes below a sound or tune are lines `INSTRUMENT volume=.5 pan=-.2 octave=1 at=4 NOTES`, all played together. A
/// note is written C5:1.5, with its length in beats, or without one to keep the last; C3+G3+E4:4 is a chord, -:2 a
/// rest.
/// "|" may part the bars, "#" begins a comment.
namespace tones {

struct Partial {
    double ratio, level;
    double decay;  ///< To a thousandth, for a note of 440 Hz; 0 keeps its level.
};

struct Instrument {
    std::vector<Partial> partials;
    double attack = 0.002, release = 0.05;
    double noise = 0, noiseDecay = 0.03, noiseLowpass = 2000;  ///< A breath of noise at the start.
    double lowpass = 20000;
    double detune = 0;  ///< In cents: a copy to each side, so much lower and higher.
};

struct Note {
    const Instrument* instrument;
    double hertz;
    double start, length;
    double volume, pan;
};

struct Piece {
    std::string file;
    bool isLoop = false;
    double tempo = 60, beats = 0;
    double level = 0.5;  ///< Of its loudest sample.
    double room = 0;
    double quality = 0.3;  ///< Of a compressed file, from -0.1 to 1.
    std::vector<Note> notes;
};

struct Score {
    std::map<std::string, Instrument, std::less<>> instruments;
    std::map<std::string, std::vector<std::string>, std::less<>> phrases;
    std::vector<Piece> pieces;

    /// Adds what a text says. Answers what is wrong with it, or nothing.
    std::string read(std::string_view text);
};

}  // namespace tones
