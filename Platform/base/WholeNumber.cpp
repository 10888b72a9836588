/*
 * Reads floating-point numbers with `strtof_l` and `strtod_l` while answering in the manner of
 * `std::from_chars`.
 */
#include "base/WholeNumber.h"

#include <cctype>
#include <cerrno>
#include <cmath>
#include <cstdlib>
#include <string>

#include <locale.h>

namespace base {

namespace {

/// `strtod` also takes blanks, a plus sign and hexadecimal digits, and stores what is out of range.
template <class Number>
std::from_chars_result readWith(Number (*read)(const char*, char**, locale_t), const char* first, const char* last,
                                Number& value) {
    // Made once and kept, so that the decimal sign is a point whatever locale the program has set.
    static const locale_t plain = newlocale(LC_ALL_MASK, "C", nullptr);
    const std::string_view all(first, size_t(last - first));
    // The copy gives `strtod` its closing zero. Cutting at an x makes "0x10" read as 0 and stop at
    // the x, so `wholeNumber` refuses it.
    const std::string text(all.substr(0, all.find_first_of("xX")));
    if (text.empty() || text[0] == '+' || std::isspace(uint8_t(text[0]))) return {first, std::errc::invalid_argument};
    char* end = nullptr;
    errno = 0;
    const Number number = read(text.c_str(), &end, plain);
    const char* stop = first + (end - text.c_str());
    if (stop == first) return {first, std::errc::invalid_argument};
    // ERANGE may also come with a tiny but usable number, which is kept. Only a result of zero or
    // infinity is an error, and `value` then stays as it was.
    if (errno == ERANGE && (number == 0 || std::isinf(number))) return {stop, std::errc::result_out_of_range};
    value = number;
    return {stop, std::errc()};
}

}  // namespace

std::from_chars_result fromChars(const char* first, const char* last, float& value) {
    return readWith(strtof_l, first, last, value);
}

std::from_chars_result fromChars(const char* first, const char* last, double& value) {
    return readWith(strtod_l, first, last, value);
}

}  // namespace base
