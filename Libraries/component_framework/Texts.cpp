/*
 * Replaces and splits text, each in one pass from left to right.
 */
#include "component_framework/Texts.h"

#include <algorithm>

namespace ririr {

unsigned replace_all(std::string& text, std::string_view search, std::string_view replacement) {
    unsigned count = 0;
    size_t place = search.empty() ? text.npos : text.find(search);
    // Going on behind the replacement makes the loop end: "a" to "aa" turns "aba" into "aabaa" and
    // answers 2.
    for (; place != text.npos; place = text.find(search, place + replacement.size())) {
        text.replace(place, search.size(), replacement);
        ++count;
    }
    return count;
}

std::vector<std::string> split_str(std::string_view text, char delimiter) {
    std::vector<std::string> pieces;
    while (!text.empty()) {
        const std::string_view piece = text.substr(0, text.find(delimiter));
        if (!piece.empty()) pieces.emplace_back(piece);
        // No delimiter follows the last piece, so the step is cut to what is left.
        text.remove_prefix(std::min(text.size(), piece.size() + 1));
    }
    return pieces;
}

}  // namespace ririr
