#pragma once

#include <charconv>
#include <concepts>
#include <optional>
#include <string_view>

namespace base {

/// `std::from_chars`. The standard library of phones has it for whole numbers only.
std::from_chars_result fromChars(const char* first, const char* last, float& value);
std::from_chars_result fromChars(const char* first, const char* last, double& value);
std::from_chars_result fromChars(const char* first, const char* last, std::integral auto& value) {
    return std::from_chars(first, last, value);
}

/// The number that the text is from its first sign to its last, or nothing.
template <class Number>
std::optional<Number> wholeNumber(std::string_view text) {
    Number number{};
    const char* end = text.data() + text.size();
    const std::from_chars_result read = fromChars(text.data(), end, number);
    return read.ec == std::errc() && read.ptr == end ? std::optional(number) : std::nullopt;
}

}  // namespace base
