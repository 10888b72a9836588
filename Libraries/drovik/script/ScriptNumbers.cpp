/*
 * Converts between numbers and the texts scripts hold, giving a fixed value where a text can't be
 * read.
 */
#include "drovik/script/ScriptNumbers.h"

#include <algorithm>
#include <cerrno>
#include <cstdlib>

namespace drovik {

float textToFloat(const std::string& text) {
    // strtof doesn't reset errno, so an old ERANGE would turn a good number into 0.
    errno = 0;
    const float number = std::strtof(text.c_str(), nullptr);
    return errno == ERANGE ? 0 : number;
}

int textToTimelineId(const std::string& text) {
    char* end = nullptr;
    const long long id = std::strtoll(text.c_str(), &end, 10);
    // An unmoved end means no digits; the cast comparison rejects values beyond int, such as
    // 3000000000.
    return end != text.c_str() && id == static_cast<int>(id) ? static_cast<int>(id) : -1;
}

std::string floatToText(float number) {
    return std::to_string(number);
}

std::string floatToText(float number, int decimals) {
    std::string text = floatToText(number);
    const size_t point = text.find('.');
    if (point == text.npos) return decimals == 0 ? text : text + "." + std::string(size_t(std::max(0, decimals)), '0');
    if (decimals <= 0) return text.substr(0, point);
    // 2.75 with one decimal: "2.750000" is cut to three characters, "2.7". Beyond six decimals
    // zeros are added.
    text.resize(point + 1 + size_t(decimals), '0');
    return text;
}

}  // namespace drovik
