/*
 * Reads the short notations inside a property's text: measures with units, colours, blends, flips,
 * numbered words and events of controls. The functions keep no state and don't depend on an order
 * of calls. The three colour readers share readComponents, which brings both ways of writing a
 * colour to four numbers. Text that doesn't fit ends in fail, without a line number.
 */
#include "scenes/notation/Units.h"

#include <algorithm>
#include <charconv>

#include "scenes/notation/Values.h"

namespace scenes {
namespace {

/// Four components from 0 to 255; the last is 255 unless it is written.
std::vector<int> readComponents(std::string_view text) {
    std::vector<int> components;
    if (text.starts_with('#')) {
        // The "#" counts along, hence 7 and 9 for three and four pairs of digits.
        if (text.size() != 7 && text.size() != 9) fail("a colour is written #RRGGBB or #RRGGBBAA");
        for (size_t i = 1; i < text.size(); i += 2) {
            int component = 0;
            const auto [end, error] = std::from_chars(&text[i], &text[i] + 2, component, 16);
            // Checks the end too, because from_chars stops quietly at a sign that is no digit:
            // "1G" would pass as 1. "#F7A440" gives 247, 164, 64 and, added below, 255.
            if (error != std::errc() || end != &text[i] + 2) fail("\"" + std::string(text) + "\" is no colour");
            components.push_back(component);
        }
    } else {
        for (const std::string& piece : split(text, ',')) components.push_back(readInteger(piece));
        if (components.size() != 3 && components.size() != 4) fail("\"" + std::string(text) + "\" is no colour");
    }
    if (components.size() == 3) components.push_back(255);
    return components;
}

struct Name {
    std::string_view word;
    int value;
};

// Each event is a bit of its own, so that several can be joined in one mask.
constexpr Name ControlEvents[] = {
    {"down", 1},       {"drag-inside", 2}, {"drag-outside", 4}, {"enter", 8},     {"exit", 16},
    {"up-inside", 32}, {"up-outside", 64}, {"cancel", 128},     {"changed", 256},
};

}  // namespace

Measure readMeasure(std::string_view text) {
    Measure measure;
    // The whole size of the parent is an inset of 0.
    if (text == "full") return {0, 0, true};
    if (text.starts_with("full-")) {
        measure.inset = true;
        text.remove_prefix(5);
    }
    // After "full-" a "%" is not taken as a unit and stays in the text for readNumber. "full-20s"
    // gives 20 with unit 1 and inset.
    if (text.ends_with('%') && !measure.inset)
        measure.unit = 2;
    else if (text.ends_with('s'))
        measure.unit = 1;
    if (measure.unit) text.remove_suffix(1);
    measure.value = readNumber(text);
    return measure;
}

// A written alpha has to be well formed but is dropped.
DrovikInfo::Color3 readColor3(std::string_view text) {
    const std::vector<int> components = readComponents(text);
    DrovikInfo::Color3 color;
    color.set_r(components[0]);
    color.set_g(components[1]);
    color.set_b(components[2]);
    return color;
}

DrovikInfo::Color4 readColor4(std::string_view text) {
    const std::vector<int> components = readComponents(text);
    DrovikInfo::Color4 color;
    color.set_r(components[0]);
    color.set_g(components[1]);
    color.set_b(components[2]);
    color.set_a(components[3]);
    return color;
}

DrovikInfo::Color4FVar readColorWithVariance(std::string_view text) {
    // Without a "~" the mark is the end of the text, and the variance stays unset.
    const size_t mark = std::min(text.find('~'), text.size());
    const std::vector<int> color = readComponents(text.substr(0, mark));
    DrovikInfo::Color4FVar result;
    // Brings 0 to 255 to 0 to 1: "#FF0000" has a red of 1 and an alpha of 1.
    result.set_r(color[0] / 255.f);
    result.set_g(color[1] / 255.f);
    result.set_b(color[2] / 255.f);
    result.set_a(color[3] / 255.f);
    if (mark == text.size()) return result;
    const std::vector<int> variance = readComponents(text.substr(mark + 1));
    result.set_rvar(variance[0] / 255.f);
    result.set_gvar(variance[1] / 255.f);
    result.set_bvar(variance[2] / 255.f);
    result.set_avar(variance[3] / 255.f);
    return result;
}

DrovikInfo::Blendmode readBlend(std::string_view text) {
    // The names stand for fixed pairs of source and destination; other text has to be exactly two
    // numbers.
    std::vector<int> factors;
    if (text == "normal")
        factors = {1, 0x303};
    else if (text == "straight")
        factors = {0x302, 0x303};
    else if (text == "add")
        factors = {0x302, 1};
    else
        for (const std::string& piece : split(text, ',')) factors.push_back(readInteger(piece));
    if (factors.size() != 2) fail("a blend is normal, straight, add, or two factors");
    DrovikInfo::Blendmode mode;
    mode.set_src(factors[0]);
    mode.set_dst(factors[1]);
    return mode;
}

DrovikInfo::Flip readFlip(std::string_view text) {
    if (text != "x" && text != "y" && text != "xy" && text != "none") fail("flip is x, y, xy or none");
    DrovikInfo::Flip flip;
    // Relies on the check above: "xy" starts with x and ends with y and so sets both, while "none"
    // sets neither.
    flip.set_flipx(text.starts_with('x'));
    flip.set_flipy(text.ends_with('y'));
    return flip;
}

int readLabeled(std::string_view text, std::string_view words) {
    // The words have to be divided by a single blank. A second one would add an empty piece and
    // shift the numbers of the words behind it.
    const std::vector<std::string> known = split(words, ' ');
    const auto found = std::ranges::find(known, text);
    if (found != known.end()) return static_cast<int>(found - known.begin());
    // A number is taken as it is and not compared with the count of words. Text with other signs
    // goes on to the message that lists the words.
    if (!text.empty() && text.find_first_not_of("-0123456789") == text.npos) return readInteger(text);
    fail("\"" + std::string(text) + "\" is none of: " + std::string(words));
}

int readControlEvents(std::string_view text) {
    const std::vector<std::string> parts = split(text, ':');
    // Without a third part the event is 32, "up-inside" in the table. "owner:name:" counts as two
    // parts, since split drops an empty end.
    if (parts.size() < 3) return 32;
    int mask = 0;
    for (const std::string& word : split(parts[2], '+')) {
        const auto found = std::ranges::find(ControlEvents, word, &Name::word);
        if (found == std::end(ControlEvents)) fail("\"" + word + "\" is no event of a control");
        // "down+up-outside" gives 1 | 64 = 65. Naming an event twice changes nothing.
        mask |= found->value;
    }
    return mask;
}

// Cuts at the first sign, so the second half may contain it again: "a=b=c" gives "a" and "b=c".
// Either half may be empty.
std::pair<std::string, std::string> splitEntry(std::string_view text, char sign) {
    const size_t place = text.find(sign);
    if (place == text.npos) fail("\"" + std::string(text) + "\" lacks its \"" + sign + "\"");
    return {std::string(text.substr(0, place)), std::string(text.substr(place + 1))};
}

}  // namespace scenes
