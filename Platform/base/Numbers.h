#pragma once

#include <cstdint>
#include <string_view>

/// Numbers at the start of a text, whatever follows them. Leading blanks are skipped; without a number the answer is 0.
/// Out of range, the nearest value. The locale plays no part.
namespace base {

int64_t leadingInteger(std::string_view text);
double leadingNumber(std::string_view text);

}  // namespace base
