#pragma once

#include <algorithm>
#include <cstdint>
#include <string_view>

namespace base {

/// Numbers at the start of a text, whatever follows them. Leading blanks are skipped; without a number the answer is 0.
/// Out of range, the nearest value. The locale plays no part.
int64_t leadingInteger(std::string_view text);
double leadingNumber(std::string_view text);

/// A sum that stops at the ends of the range, for numbers that come from saved data.
constexpr int addClamped(int a, int b) {
    return int(std::clamp<int64_t>(int64_t(a) + b, INT32_MIN, INT32_MAX));
}

}  // namespace base
