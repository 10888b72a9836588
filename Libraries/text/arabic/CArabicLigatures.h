#pragma once

#include <span>
#include <string_view>

#include "text/arabic/CArabicLetters.h"

/// The rows of Arabic letters that have a character of their own.
class CArabicLigatures {
public:
    struct Ligature {
        std::string_view name;  ///< Unicode's, without the form.
        std::u32string_view letters;
        CArabicLetters::Forms forms;
    };

    static std::span<const Ligature> getAll();
};
