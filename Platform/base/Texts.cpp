/*
 * Builds texts from `printf` patterns and escapes text for XML.
 */
#include "base/Texts.h"

#include <algorithm>
#include <cstdio>

namespace base {

std::string format(const char* pattern, ...) {
    va_list arguments;
    va_start(arguments, pattern);
    std::string text = formatList(pattern, arguments);
    va_end(arguments);
    return text;
}

std::string formatList(const char* pattern, va_list arguments) {
    va_list again;
    // Measuring uses up `arguments`, so the second pass needs its own copy. For "%d" with 42 the
    // first pass answers 2, and the second gets room for 3 signs, the last being the closing zero.
    va_copy(again, arguments);
    std::string text(size_t(std::max(0, std::vsnprintf(nullptr, 0, pattern, arguments))), '\0');
    std::vsnprintf(text.data(), text.size() + 1, pattern, again);
    va_end(again);
    return text;
}

// An apostrophe stays as it is, so attributes have to stand in double quotes.
std::string escapeXml(std::string_view text) {
    std::string result;
    for (const char sign : text) {
        if (sign == '&')
            result += "&amp;";
        else if (sign == '<')
            result += "&lt;";
        else if (sign == '"')
            result += "&quot;";
        else
            result += sign;
    }
    return result;
}

}  // namespace base
