#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_set>

namespace mtp {

using CodePoints = std::unordered_set<uint32_t>;

/// Of a text that is no UTF-8, only the ASCII characters.
void stringInsertToUtf32CodePoint(std::string_view text, CodePoints& points);

/// In no order. What is no character is left out.
std::string codePointSetToUtf8String(const CodePoints& points);

/// Whether the set has all characters of the text.
bool isInCharSet(std::string_view text, const CodePoints& points);
bool isInCharSet(std::string_view text, std::string_view characters);

}  // namespace mtp
