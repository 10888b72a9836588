#pragma once

#include <array>
#include <span>

/// The forms that Arabic letters take beside each other.
class CArabicLetters {
public:
    enum Form { Isolated, Initial, Medial, Final };

    /// By `Form`; 0 where the letter has none. All are 0 for what is no such letter.
    using Forms = std::array<char32_t, 4>;
    struct Letter {
        char32_t point;
        Forms forms;
    };

    /// All that have forms, in order of their code points.
    static std::span<const Letter> getArabicLetter();
    static const Forms& getForms(char32_t point);

    static bool isConnectsWithLetterBefore(char32_t point);
    static bool isConnectsWithLetterAfter(char32_t point);
    static bool isConnectsWithLettersBeforeAndAfter(char32_t point);
};
