/*
 * Replaces Arabic letters by their joined forms. A Shaper lives for one call of reshape: its
 * constructor feeds each character to add, which files marks under the number of a piece and gives
 * letters a form, then joinLigatures merges rows of letters, and toText writes out pieces and
 * marks. A form is provisional until the next letter has come, because addLetter also changes the
 * piece before. The switches are read once, when the CArabicReshaper is made.
 */
#include "text/arabic/CArabicReshaper.h"

#include <map>
#include <vector>

#include "base/Utf8.h"
#include "text/arabic/CArabicLetters.h"

namespace {

using Ligature = CArabicLigatures::Ligature;

// The stroke that stretches a word, and the invisible zero width joiner.
constexpr char32_t Tatweel = 0x0640, Joiner = 0x200D;

/// What needs no form: other characters, and letters that were put together.
constexpr int Unshaped = -1;

struct Piece {
    char32_t point;  ///< 0 for a letter that went into the one before it.
    int form;
};

bool isOn(const CReshaperConfig::Switches& switches, std::string_view name) {
    const auto found = switches.find(name);
    return found != switches.end() && found->second;
}

/// Vowel signs and other marks above and below letters.
bool isMark(char32_t point) {
    // Both ends belong to a range, so a single mark is written as a pair with itself.
    constexpr char32_t Ranges[][2] = {{0x0610, 0x061A}, {0x064B, 0x065F}, {0x0670, 0x0670}, {0x06D6, 0x06DC},
                                      {0x06DF, 0x06E8}, {0x06EA, 0x06ED}, {0x08D4, 0x08FF}};
    for (const auto& [first, last] : Ranges)
        if (point >= first && point <= last) return true;
    return false;
}

}  // namespace

/// One text on its way.
class CArabicReshaper::Shaper {
public:
    Shaper(const CArabicReshaper& rules, std::u32string_view text) : _rules(rules) {
        for (const char32_t point : text) add(point);
        // Within add, only a later piece takes a joiner out, so one that ends the text has to go
        // here.
        if (!_pieces.empty() && _pieces.back().point == Joiner) _pieces.pop_back();
        joinLigatures();
    }

    std::u32string toText() const {
        std::u32string text;
        // With shifting on, the marks of the first letter are filed under -1 and so come out
        // before it.
        appendMarks(-1, text);
        for (size_t i = 0; i < _pieces.size(); ++i) {
            const auto [point, form] = _pieces[i];
            const bool stays = form == Unshaped || (form == CArabicLetters::Isolated && _rules._leavesIsolatedUnshaped);
            // A point of 0 writes nothing, but its marks are still appended below, so the marks of
            // swallowed letters follow the ligature.
            if (point) text += stays ? point : CArabicLetters::getForms(point)[size_t(form)];
            appendMarks(int(i), text);
        }
        return text;
    }

private:
    void add(char32_t point) {
        if ((point == Tatweel && _rules._deletesTatweel) || (point == Joiner && !_rules._supportsJoiner)) return;
        if (isMark(point)) {
            addMark(point);
        } else {
            // Marks are left out of _letters, so a ligature is found even when vowel signs stand
            // between its letters.
            _letters += point;
            addLetter(point);
        }
        // A joiner has done its work once the next letter is there.
        if (_pieces.size() >= 2 && _pieces[_pieces.size() - 2].point == Joiner) _pieces.erase(_pieces.end() - 2);
    }

    /// A shifted mark belongs to the letter before the last, and the first of several ends up behind the others.
    void addMark(char32_t point) {
        if (_rules._deletesMarks) return;
        // With three pieces there, this is 2: a plain mark is filed under 2, a shifted one under
        // 1.
        const int last = int(_pieces.size()) - 1;
        if (_rules._shiftsMarks)
            _marks[last - 1].insert(0, 1, point);
        else
            _marks[last] += point;
    }

    void addLetter(char32_t point) {
        // Without an isolated form the character is no letter of the table. As an Unshaped piece
        // it also keeps the next letter from joining to it.
        if (!CArabicLetters::getForms(point)[CArabicLetters::Isolated]) {
            _pieces.push_back({point, Unshaped});
            return;
        }
        if (_pieces.empty() || !joins(_pieces.back(), point)) {
            _pieces.push_back({point, CArabicLetters::Isolated});
            return;
        }
        int& before = _pieces.back().form;
        // The letter before now has a neighbour on its far side too. Three letters that all join
        // go from Isolated to Initial, Final and then to Initial, Medial, Final.
        before = before == CArabicLetters::Isolated ? CArabicLetters::Initial : CArabicLetters::Medial;
        _pieces.push_back({point, CArabicLetters::Final});
    }

    static bool joins(const Piece& before, char32_t point) {
        // A letter that is already Final would become Medial, so it must be able to connect on
        // both sides.
        return before.form != Unshaped && CArabicLetters::isConnectsWithLetterBefore(point) &&
               CArabicLetters::isConnectsWithLetterAfter(before.point) &&
               (before.form != CArabicLetters::Final ||
                CArabicLetters::isConnectsWithLettersBeforeAndAfter(before.point));
    }

    /// The longest that begins here, or null.
    const Ligature* findLigature(size_t begin) const {
        const Ligature* longest = nullptr;
        // Near the end of the text compare sees only the letters that are left, so a longer
        // ligature does not match. Between two of equal length the earlier one stays.
        for (const Ligature& ligature : _rules._ligatures)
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
            // Steps over the whole match, so that no letter goes into two ligatures: two letters
            // found at 3 carry on at 5, even if join declined.
            begin = end;
        }
    }

    void join(const Ligature& ligature, size_t begin, size_t end) {
        using enum CArabicLetters::Form;
        // Only the outer letters decide the form. A first letter that is Medial and a last one
        // that is Final make the ligature Final; Initial and Medial make it Initial.
        const int first = _pieces[begin].form, last = _pieces[end - 1].form;
        const bool startsWord = first == Isolated || first == Initial, endsWord = last == Isolated || last == Final;
        const auto form = startsWord ? (endsWord ? Isolated : Initial) : (endsWord ? Final : Medial);
        // The font character for this position does not exist, so the letters keep their single
        // forms.
        if (!ligature.forms[form]) return;
        // Unshaped, because the point is already the finished form and toText must not look it up
        // again.
        _pieces[begin] = {ligature.forms[form], Unshaped};
        // Blanked and not erased, since the keys of _marks and the later steps of joinLigatures
        // count on unchanged piece numbers.
        for (size_t i = begin + 1; i < end; ++i) _pieces[i] = {0, Unshaped};
    }

    void appendMarks(int place, std::u32string& text) const {
        const auto found = _marks.find(place);
        if (found != _marks.end()) text += found->second;
    }

    const CArabicReshaper& _rules;
    std::vector<Piece> _pieces;
    std::map<int, std::u32string> _marks;  ///< By the piece that they follow.
    std::u32string _letters;               ///< The text without marks.
};

CArabicReshaper::CArabicReshaper(const CReshaperConfig::Switches& switches)
    : _deletesMarks(isOn(switches, "delete_harakat")),
      _shiftsMarks(isOn(switches, "shift_harakat_position")),
      _deletesTatweel(isOn(switches, "delete_tatweel")),
      _supportsJoiner(isOn(switches, "support_zwj")),
      _leavesIsolatedUnshaped(isOn(switches, "use_unshaped_instead_of_isolated")) {
    // When this is off, _ligatures stays empty and letters are only shaped one by one.
    if (isOn(switches, "support_ligatures")) _initLigatures(switches);
}

void CArabicReshaper::_initLigatures(const CReshaperConfig::Switches& switches) {
    for (const Ligature& ligature : CArabicLigatures::getAll())
        if (isOn(switches, ligature.name)) _ligatures.push_back(ligature);
}

std::u32string CArabicReshaper::reshape(std::u32string_view text) const {
    return Shaper(*this, text).toText();
}

std::string CArabicReshaper::reshape(std::string_view text) const {
    // The input also comes back unchanged when the result cannot be encoded.
    const auto points = base::toCodePoints(text);
    return points ? base::toUtf8(reshape(*points)).value_or(std::string(text)) : std::string(text);
}
