/*
 * Packs text with gzip, writes it in base 64, turns the letters and puts a filler before each
 * group; the way back undoes this in reverse. `turn` serves both ways, being its own inverse.
 */
#include "servers/Scramble.h"

#include "base/Packing.h"

namespace servers {

namespace {

constexpr size_t Group = 10;  // letters after each filler

/// Swaps neighbours, and the two letters of base 64 that an address can't hold with those in their place.
std::string turn(std::string text) {
    constexpr std::string_view from = "+/-_", to = "-_+/";
    for (size_t i = 0; i + 1 < text.size(); i += 2) std::swap(text[i], text[i + 1]);
    for (char& letter : text)
        if (const size_t place = from.find(letter); place != from.npos) letter = to[place];
    return text;
}

}  // namespace

std::string scramble(std::string_view text) {
    const std::string letters = turn(base::toBase64(base::deflate(text, base::Wrapper::Gzip).value_or("")));
    std::string result;
    // 25 letters become groups of 10, 10 and 5, each behind an "x": 28 in all.
    for (size_t i = 0; i < letters.size(); i += Group) result += 'x' + letters.substr(i, Group);
    return result;
}

std::optional<std::string> unscramble(std::string_view text) {
    std::string letters;
    // Starting at 1 in steps of 11 passes over the fillers without checking them.
    for (size_t i = 1; i < text.size(); i += Group + 1) letters += text.substr(i, Group);
    const auto packed = base::fromBase64(turn(letters));
    return packed ? base::inflate(*packed) : std::nullopt;
}

std::string unscrambleData(std::string_view query) {
    // The "&" keeps longer names that end in "data" from matching.
    constexpr std::string_view Name = "&data=";
    const size_t begin = query.find(Name);
    if (begin == query.npos) return "";
    query.remove_prefix(begin + Name.size());
    return unscramble(query.substr(0, query.find('&'))).value_or("");
}

}  // namespace servers
