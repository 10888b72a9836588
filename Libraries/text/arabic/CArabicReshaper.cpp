#include "text/arabic/CArabicReshaper.h"

#include <map>
#include <vector>

#include "base/Utf8.h"
#include "text/arabic/CArabicLetters.h"

namespace {

constexpr char32_t Joiner = 0x200D;

/// What needs no form: other characters, and letters that were put together.
constexpr int Unshaped = -1;

struct Piece {
    char32_t point;  ///< 0 for a letter that went into the one before it.
    int form;
};

struct Ligature {
    std::u32string_view letters;
    CArabicLetters::Forms forms;
};

constexpr Ligature Ligatures[] = {
    {U"\u0627\u0644\u0644\u0647", {0xFDF2, 0, 0, 0}},  // Allah
    {U"\u0644\u0627", {0xFEFB, 0, 0, 0xFEFC}},         // lam with alef
    {U"\u0644\u0623", {0xFEF7, 0, 0, 0xFEF8}},         // … with hamza above
    {U"\u0644\u0625", {0xFEF9, 0, 0, 0xFEFA}},         // … with hamza below
    {U"\u0644\u0622", {0xFEF5, 0, 0, 0xFEF6}},         // … with madda above
};

/// Vowel signs and other marks above and below letters.
bool isMark(char32_t point) {
    constexpr char32_t Ranges[][2] = {{0x0610, 0x061A}, {0x064B, 0x065F}, {0x0670, 0x0670}, {0x06D6, 0x06DC},
                                      {0x06DF, 0x06E8}, {0x06EA, 0x06ED}, {0x08D4, 0x08FF}};
    for (const auto& [first, last] : Ranges)
        if (point >= first && point <= last) return true;
    return false;
}

class Shaper {
public:
    explicit Shaper(std::u32string_view text) {
        for (const char32_t point : text) add(point);
        if (!_pieces.empty() && _pieces.back().point == Joiner) _pieces.pop_back();
        joinLigatures();
    }

    std::u32string toText() const {
        std::u32string text;
        appendMarks(-1, text);
        for (size_t i = 0; i < _pieces.size(); ++i) {
            const auto [point, form] = _pieces[i];
            if (point) text += form == Unshaped ? point : CArabicLetters::getForms(point)[size_t(form)];
            appendMarks(int(i), text);
        }
        return text;
    }

private:
    void add(char32_t point) {
        if (isMark(point)) {
            // A mark belongs to the letter before the last; the first of several ends up behind the others.
            _marks[int(_pieces.size()) - 2].insert(0, 1, point);
        } else {
            _letters += point;
            addLetter(point);
        }
        // A joiner has done its work once the next letter is there.
        if (_pieces.size() >= 2 && _pieces[_pieces.size() - 2].point == Joiner) _pieces.erase(_pieces.end() - 2);
    }

    void addLetter(char32_t point) {
        if (!CArabicLetters::getForms(point)[CArabicLetters::Isolated]) {
            _pieces.push_back({point, Unshaped});
            return;
        }
        if (_pieces.empty() || !joins(_pieces.back(), point)) {
            _pieces.push_back({point, CArabicLetters::Isolated});
            return;
        }
        int& before = _pieces.back().form;
        before = before == CArabicLetters::Isolated ? CArabicLetters::Initial : CArabicLetters::Medial;
        _pieces.push_back({point, CArabicLetters::Final});
    }

    static bool joins(const Piece& before, char32_t point) {
        return before.form != Unshaped && CArabicLetters::isConnectsWithLetterBefore(point) &&
               CArabicLetters::isConnectsWithLetterAfter(before.point) &&
               (before.form != CArabicLetters::Final ||
                CArabicLetters::isConnectsWithLettersBeforeAndAfter(before.point));
    }

    /// The longest that begins here, or null.
    const Ligature* findLigature(size_t begin) const {
        const Ligature* longest = nullptr;
        for (const Ligature& ligature : Ligatures)
            if (_letters.compare(begin, ligature.letters.size(), ligature.letters) == 0 &&
                (!longest || ligature.letters.size() > longest->letters.size()))
                longest = &ligature;
        return longest;
    }

    void joinLigatures() {
        for (size_t begin = 0; begin < _letters.size();) {
            const Ligature* ligature = findLigature(begin);
            const size_t end = begin + (ligature ? ligature->letters.size() : 1);
            // Joiners that were dropped can leave fewer pieces than letters.
            if (ligature && end <= _pieces.size()) join(*ligature, begin, end);
            begin = end;
        }
    }

    void join(const Ligature& ligature, size_t begin, size_t end) {
        using enum CArabicLetters::Form;
        const int first = _pieces[begin].form, last = _pieces[end - 1].form;
        const bool startsWord = first == Isolated || first == Initial, endsWord = last == Isolated || last == Final;
        const auto form = startsWord ? (endsWord ? Isolated : Initial) : (endsWord ? Final : Medial);
        if (!ligature.forms[form]) return;
        _pieces[begin] = {ligature.forms[form], Unshaped};
        for (size_t i = begin + 1; i < end; ++i) _pieces[i] = {0, Unshaped};
    }

    void appendMarks(int place, std::u32string& text) const {
        const auto found = _marks.find(place);
        if (found != _marks.end()) text += found->second;
    }

    std::vector<Piece> _pieces;
    std::map<int, std::u32string> _marks;  ///< By the piece that they follow.
    std::u32string _letters;               ///< The text without marks.
};

}  // namespace

std::u32string CArabicReshaper::reshape(std::u32string_view text) {
    return Shaper(text).toText();
}

std::string CArabicReshaper::reshape(std::string_view text) {
    const auto points = base::toCodePoints(text);
    return points ? base::toUtf8(reshape(*points)).value_or(std::string(text)) : std::string(text);
}
