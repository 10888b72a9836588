#pragma once

#include <string_view>

/// What kind of script a character belongs to.
namespace engine {

/// Chinese characters, kana, Hangul, their punctuation and wide forms, and emoji.
bool isCjk(char32_t point);

/// A line may be broken behind these.
bool isBlank(char32_t point);

/// Whether a paragraph runs from right to left: its first letter says so.
bool runsRightToLeft(std::u32string_view paragraph);

/// Looks or stands otherwise beside other characters than alone, as Arabic letters do.
bool needsShaping(char32_t point);

}  // namespace engine
