#pragma once

#include <functional>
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

/// What `describe` makes of each item, with the delimiter between them.
std::string join(const auto& items, char delimiter, auto describe) {
    std::string text;
    for (const auto& item : items) (text += describe(item)) += delimiter;
    if (!text.empty()) text.pop_back();
    return text;
}

std::string join(const auto& texts, char delimiter) {
    return join(texts, delimiter, std::identity());
}

/// Such as "1,-2,3".
std::string joinNumbers(const auto& numbers) {
    return join(numbers, ',', [](int number) { return std::to_string(number); });
}

/// As a stream writes each item.
template <class T>
std::string vector2StringNoParen(const std::vector<T>& items, char delimiter) {
    return join(items, delimiter, [](const T& item) { return (std::ostringstream() << item).str(); });
}
