#pragma once

#include <string>
#include <string_view>

/// The digit of a number from 0 to 15, in upper case.
char ToHex(unsigned char value);

/// Texts as values of web addresses and forms: a blank is "+", what is neither letter, digit nor one of -_.~ becomes
/// "%" and two digits.
class UrlEncodeHelper {
public:
    static std::string url_encode(std::string_view text);
    /// A "%" without two characters after it stands for itself.
    static std::string url_decode(std::string_view text);
};
