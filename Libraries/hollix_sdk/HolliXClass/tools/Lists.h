#pragma once

#include <sstream>
#include <string>
#include <vector>

/// What stands at the start of a text, as a stream reads it: 0 when that is no number, `fallback` for an empty text.
template <class T>
T string_to_type(const std::string& text, const T& fallback) {
    if (text.empty()) return fallback;
    T value{};
    std::istringstream(text) >> value;
    return value;
}

/// Appends the pieces between delimiters. An empty piece is 0; a delimiter at the end begins none.
template <class T>
void string2Vector(std::vector<T>& out, const std::string& text, char delimiter) {
    std::istringstream pieces(text);
    for (std::string piece; std::getline(pieces, piece, delimiter);) out.push_back(string_to_type(piece, T()));
}

/// As a stream writes each, with the delimiter between them.
template <class T>
std::string vector2StringNoParen(const std::vector<T>& items, char delimiter) {
    std::ostringstream text;
    for (size_t i = 0; i < items.size(); ++i) (i ? text << delimiter : text) << items[i];
    return text.str();
}
