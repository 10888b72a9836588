#pragma once

#include <optional>

#include "fonts/Letter.h"

struct Accented {
    char32_t base;  ///< The letter without its accent, which is as wide.
    fonts::Letter letter;
};

/// Puts a Western European letter that a font lacks together from its parts, so that no word has to mix fonts. Nothing
/// for other letters, and when a part is missing too.
std::optional<Accented> composeAccented(const fonts::Face& face, char32_t point, int outline);
