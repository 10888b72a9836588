#include "Score.h"

#include <cmath>
#include <sstream>

#include "base/Numbers.h"

namespace tones {

namespace {

/// Words of one line. Options, `name=value`, are taken out of them.
struct Line {
    std::vector<std::string> words;
    std::map<std::string, std::string> options;

    explicit Line(const std::string& text) {
        std::istringstream stream(text.substr(0, text.find('#')));
        for (std::string word; stream >> word;) {
            const size_t equals = word.find('=');
            if (equals == word.npos)
                words.push_back(word);
            else
                options[word.substr(0, equals)] = word.substr(equals + 1);
        }
    }

    double option(const char* name, double otherwise) const {
        const auto found = options.find(name);
        return found == options.end() ? otherwise : base::leadingNumber(found->second);
    }
    double number(size_t word) const { return word < words.size() ? base::leadingNumber(words[word]) : 0; }
};

/// 0 when the text is no pitch such as "F#4".
double hertzOf(std::string_view pitch) {
    constexpr std::string_view letters = "C D EF G A B";
    const size_t step = pitch.empty() ? letters.npos : letters.find(pitch[0]);
    if (step == letters.npos || pitch[0] == ' ') return 0;
    pitch.remove_prefix(1);
    double key = double(step);
    for (; pitch.starts_with('#'); pitch.remove_prefix(1)) ++key;
    for (; pitch.starts_with('b'); pitch.remove_prefix(1)) --key;
    if (pitch.size() != 1 || pitch[0] < '0' || pitch[0] > '9') return 0;
    return 440 * std::exp2((key - 9) / 12 + (pitch[0] - '4'));
}

std::string readInstrument(const Line& line, Instrument& instrument) {
    const std::string& word = line.words[0];
    if (word == "partial")
        instrument.partials.push_back({line.number(1), line.number(2), line.number(3)});
    else if (word == "attack")
        instrument.attack = line.number(1);
    else if (word == "release")
        instrument.release = line.number(1);
    else if (word == "lowpass")
        instrument.lowpass = line.number(1);
    else if (word == "detune")
        instrument.detune = line.number(1);
    else if (word == "noise") {
        instrument.noise = line.number(1);
        instrument.noiseDecay = line.number(2);
        instrument.noiseLowpass = line.number(3);
    } else
        return "an instrument has no \"" + word + "\"";
    return {};
}

/// Adds the notes of one line to a piece.
class Writer {
public:
    Writer(const Score& score, Piece& piece, const Line& line)
        : _score(score), _piece(piece), _at(line.option("at", 0)), _octave(line.option("octave", 0)) {
        _note.volume = line.option("volume", 1);
        _note.pan = line.option("pan", 0);
        const auto found = score.instruments.find(line.words[0]);
        _note.instrument = found == score.instruments.end() ? nullptr : &found->second;
    }

    std::string write(const std::vector<std::string>& words, size_t first) {
        if (!_note.instrument) return "unknown instrument \"" + words[0] + "\"";
        for (size_t i = first; i < words.size(); ++i) {
            const auto phrase = _score.phrases.find(words[i]);
            const std::string error = phrase == _score.phrases.end() ? writeNote(words[i]) : write(phrase->second, 0);
            if (!error.empty()) return error;
        }
        return {};
    }

private:
    std::string writeNote(const std::string& word) {
        if (word == "|") return {};
        const size_t colon = word.find(':');
        if (colon != word.npos) _beats = base::leadingNumber(std::string_view(word).substr(colon + 1));
        std::istringstream chord(word.substr(0, colon));
        for (std::string pitch; std::getline(chord, pitch, '+');) {
            if (pitch == "-") continue;
            _note.hertz = hertzOf(pitch) * std::exp2(_octave);
            if (_note.hertz <= 0) return "neither note nor phrase: \"" + word + "\"";
            _note.start = _at * 60 / _piece.tempo;
            _note.length = _beats * 60 / _piece.tempo;
            _piece.notes.push_back(_note);
        }
        _at += _beats;
        return {};
    }

    const Score& _score;
    Piece& _piece;
    Note _note{};
    double _at, _octave, _beats = 1;
};

/// Reads line by line: a title says what the lines below it belong to.
class Reader {
public:
    explicit Reader(Score& score) : _score(score) {}

    std::string read(const Line& line) {
        const std::string& word = line.words[0];
        if (word != "instrument" && word != "phrase" && word != "sound" && word != "tune") return readPart(line);
        if (line.words.size() < 2) return "a name is missing";
        _kind = word;
        _name = line.words[1];
        if (_kind == "phrase") appendPhrase(line, 2);
        if (_kind == "sound" || _kind == "tune") beginPiece(line);
        return {};
    }

private:
    std::string readPart(const Line& line) {
        if (_kind.empty()) return "nothing begins with \"" + line.words[0] + "\"";
        if (_kind == "instrument") return readInstrument(line, _score.instruments[_name]);
        if (_kind != "phrase") return Writer(_score, _score.pieces.back(), line).write(line.words, 1);
        appendPhrase(line, 0);
        return {};
    }

    void appendPhrase(const Line& line, int from) {
        auto& phrase = _score.phrases[_name];
        phrase.insert(phrase.end(), line.words.begin() + from, line.words.end());
    }

    void beginPiece(const Line& line) {
        _score.pieces.push_back({.file = _name,
                                 .isLoop = _kind == "tune",
                                 .tempo = line.option("tempo", 60),
                                 .beats = line.option("beats", 0),
                                 .level = line.option("level", 0.5),
                                 .room = line.option("room", 0),
                                 .quality = line.option("quality", 0.3)});
    }

    Score& _score;
    std::string _kind, _name;
};

}  // namespace

std::string Score::read(std::string_view text) {
    std::istringstream lines{std::string(text)};
    Reader reader(*this);
    int number = 0;
    for (std::string content; std::getline(lines, content);) {
        ++number;
        const Line line(content);
        const std::string error = line.words.empty() ? "" : reader.read(line);
        if (!error.empty()) return "line " + std::to_string(number) + ": " + error;
    }
    return {};
}

}  // namespace tones
