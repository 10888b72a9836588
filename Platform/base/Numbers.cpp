/*
 * Reads a number from the front of a text: blanks and a plus sign are removed first, and results
 * out of range become the nearest value.
 */
#include "base/Numbers.h"

#include <limits>

#include "base/WholeNumber.h"

namespace base {

namespace {

/// `from_chars` takes neither leading blanks nor a plus sign.
std::string_view withoutLead(std::string_view text) {
    const size_t start = text.find_first_not_of(" \t\r\n\v\f");
    if (start == text.npos) return {};
    text.remove_prefix(start);
    // "+5" becomes "5", but "+-5" keeps its plus and so reads as 0, not -5.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    return text;
}

}  // namespace

int64_t leadingInteger(std::string_view text) {
    text = withoutLead(text);
    int64_t value = 0;
    const auto result = std::from_chars(text.data(), text.data() + text.size(), value);
    // Without a number `value` is still 0.
    if (result.ec != std::errc::result_out_of_range) return value;
    return text[0] == '-' ? std::numeric_limits<int64_t>::min() : std::numeric_limits<int64_t>::max();
}

double leadingNumber(std::string_view text) {
    text = withoutLead(text);
    double value = 0;
    const auto result = fromChars(text.data(), text.data() + text.size(), value);
    if (result.ec != std::errc::result_out_of_range) return value;
    // Out of range can mean too small as well as too large: "1e-999" gives 0, "-1e999" the lowest
    // double. The search ends where the number does, so later text can't mislead it.
    const bool tiny = text.substr(0, size_t(result.ptr - text.data())).find("e-") != text.npos;
    return tiny ? 0 : text[0] == '-' ? std::numeric_limits<double>::lowest() : std::numeric_limits<double>::max();
}

}  // namespace base
