#pragma once

/// What script a character belongs to.
namespace engine {

/// Chinese characters, kana, Hangul, their punctuation and wide forms, and emoji.
bool isCjk(char32_t point);

/// Blanks that a line may be broken at.
bool isBlank(char32_t point);

}  // namespace engine
