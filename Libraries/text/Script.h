#pragma once

#include <string_view>

/// Scripts that some fonts lack.
enum class Script { Other, Cjk, Arabic, Russian };

bool isArabicUnicode(char32_t point);
bool isRussianUnicode(char32_t point);

/// The first character that belongs to one of them decides.
Script findScript(std::u32string_view text);
