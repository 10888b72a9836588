#pragma once

#include <string>
#include <string_view>

/// Turns Arabic text into what is drawn from left to right, letter by letter, with the letters joined.
class CArabicTransformer {
public:
    /// One line. Several lines would come out last line first; break them before.
    static void transformLine(std::u32string& line);

    /// Joins the letters and leaves their order and number: one that went into a ligature becomes a blank of no width.
    static void joinInPlace(std::u32string& text);

    /// A text of any length, each of its lines by itself. A text that is no UTF-8 stays as it is.
    static std::string TransformToString(std::string_view text);
};
