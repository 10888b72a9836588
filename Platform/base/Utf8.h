#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Text in UTF-8 and its code points.
namespace base {

/// Nothing when the text is broken.
std::optional<std::u32string> toCodePoints(std::string_view text);

/// Nothing when a value is no code point.
std::optional<std::string> toUtf8(std::u32string_view points);

/// Appends one code point; one that isn't any becomes U+FFFD.
void appendUtf8(std::string& text, char32_t point);

/// The text with U+FFFD in place of every broken piece.
std::string mendUtf8(std::string_view text);

/// The start of a text: as many whole characters as fit into so many bytes.
std::string cutUtf8(std::string_view text, size_t bytes);

}  // namespace base
