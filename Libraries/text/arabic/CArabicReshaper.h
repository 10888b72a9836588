#pragma once

#include <string>
#include <string_view>

/// Puts Arabic letters into the forms that join with their neighbours, and some of them together into one. For fonts
/// that only know one picture for each character.
class CArabicReshaper {
public:
    static std::u32string reshape(std::u32string_view text);

    /// A text that is no UTF-8 stays as it is.
    static std::string reshape(std::string_view text);
};
