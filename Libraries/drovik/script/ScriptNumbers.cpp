#include "drovik/script/ScriptNumbers.h"

#include <cmath>
#include <cstdio>
#include <limits>

#include "base/Numbers.h"

namespace drovik {

float textToFloat(const std::string& text) {
    const double number = base::leadingNumber(text);
    return std::abs(number) <= std::numeric_limits<float>::max() ? static_cast<float>(number) : 0;
}

std::string floatToText(double number) {
    char buffer[64];
    return {buffer, size_t(std::snprintf(buffer, sizeof buffer, "%f", number))};
}

std::string floatToText(float number, int decimals) {
    std::string text = floatToText(number);
    const size_t point = text.find('.');
    if (point == text.npos) return decimals == 0 ? text : text + "." + std::string(size_t(std::max(0, decimals)), '0');
    if (decimals <= 0) return text.substr(0, point);
    text.resize(point + 1 + size_t(decimals), '0');
    return text;
}

}  // namespace drovik
