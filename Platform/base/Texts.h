#pragma once

#include <cstdarg>
#include <string>
#include <string_view>

namespace base {

/// A text of any length, as `printf` makes it.
[[gnu::format(printf, 1, 2)]] std::string format(const char* pattern, ...);
std::string formatList(const char* pattern, va_list arguments);

/// As it may stand in XML, in elements and in attributes.
std::string escapeXml(std::string_view text);

}  // namespace base
