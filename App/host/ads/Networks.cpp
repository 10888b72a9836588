/*
 * Reads the text that says how ad units behave, and works out the behaviour of one unit from it.
 * The constructor tries the words of each line on a throwaway Behaviour and keeps the line only if
 * takeWord understands them all. behaviourOf then applies the same words again, in the order of
 * the file, to a fresh Behaviour.
 */
#include "host/ads/Networks.h"

#include <algorithm>
#include <sstream>
#include <utility>

#include "base/Chance.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "base/WholeNumber.h"

namespace desktop {

namespace {

constexpr std::pair<std::string_view, Behaviour::Fault> Faults[] = {{"fault=silent", Behaviour::Silent},
                                                                    {"fault=show", Behaviour::Show},
                                                                    {"fault=lost", Behaviour::Lost},
                                                                    {"fault=twice", Behaviour::Twice},
                                                                    {"fault=stray", Behaviour::Stray}};

bool readNumber(std::string_view text, float most, float& number) {
    const auto read = base::wholeNumber<float>(text);
    // Written as a negation so that a NaN is refused too. On failure number keeps its old value.
    if (!read || !(*read >= 0 && *read <= most)) return false;
    number = *read;
    return true;
}

/// False for a word that isn't understood.
bool takeWord(std::string_view word, Behaviour& behaviour) {
    constexpr float Most = 1e6;
    // In a word without "=", find gives npos, and adding 1 wraps to 0, so the value is the whole
    // word.
    const std::string_view value = word.substr(word.find('=') + 1);
    if (word.starts_with("fill=")) return readNumber(value, 1, behaviour.fill);
    if (word.starts_with("delay=")) return readNumber(value, Most, behaviour.delay);
    // A bad number leaves a price of 0 behind. Only the constructor's trial sees that, because its
    // line isn't kept.
    if (word.starts_with("price=")) return readNumber(value, Most, behaviour.price.emplace());
    if (word.starts_with("pays=")) return readNumber(value, Most, behaviour.pays.emplace());
    const auto* fault = std::ranges::find(Faults, word, &std::pair<std::string_view, Behaviour::Fault>::first);
    if (fault == std::end(Faults)) return false;
    behaviour.fault = fault->second;
    return true;
}

}  // namespace

bool Behaviour::drawFill() const {
    // With a fill of 0.25, a drawn number of 0.1 gives an ad and 0.6 gives none.
    return fill >= 1 || (fill > 0 && base::chance::unit() < fill);
}

Networks::Networks(const std::string& text) {
    std::istringstream lines(text);
    int number = 1;
    for (std::string written; std::getline(lines, written); ++number) {
        std::istringstream words(written.substr(0, written.find('#')));
        Line line;
        // Blank lines and those with only a remark are skipped without a warning, but still count
        // for the line number. A unit without any words is warned about below.
        if (!(words >> line.unit)) continue;
        for (std::string word; words >> word;) line.words.push_back(word);

        Behaviour trial;
        if (!line.words.empty() &&
            std::ranges::all_of(line.words, [&](const auto& word) { return takeWord(word, trial); }))
            _lines.push_back(std::move(line));
        else
            base::log::warning("host", "line %d of the networks is left out: %s", number, written.c_str());
    }
}

Behaviour Networks::behaviourOf(std::string_view unit) const {
    Behaviour behaviour;
    // The order of the lines decides, not how exact they are: "* fill=0" after "a fill=1" leaves
    // "a" without ads. Values that a later line doesn't name stay.
    for (const Line& line : _lines)
        if (line.unit == "*" || line.unit == unit)
            for (const std::string& word : line.words) takeWord(word, behaviour);
    // The digits at the end of the id, so "video-30" gives 30. With pays=20 that unit doesn't
    // fill, whatever its lines say about fill; with pays=30 it still may.
    const auto floor = base::leadingNumber(unit.substr(unit.find_last_not_of("0123456789") + 1));
    if (behaviour.pays && floor > *behaviour.pays) behaviour.fill = 0;
    return behaviour;
}

}  // namespace desktop
