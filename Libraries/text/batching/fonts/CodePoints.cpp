/*
 * Turns texts into sets of code points and back, and tests whether a set covers all the characters
 * of a text. Both sides of a test pass through the same insertion, so text that is no UTF-8 is
 * reduced in the same way on either side.
 */
#include "text/batching/fonts/CodePoints.h"

#include <algorithm>

#include "base/Utf8.h"

namespace mtp {

void stringInsertToUtf32CodePoint(std::string_view text, CodePoints& points) {
    if (const auto decoded = base::toCodePoints(text)) {
        points.insert(decoded->begin(), decoded->end());
        return;
    }
    for (const char byte : text)
        if (uint8_t(byte) < 0x80) points.insert(uint8_t(byte));
}

std::string codePointSetToUtf8String(const CodePoints& points) {
    std::string text;
    for (const char32_t point : points) text += base::toUtf8({&point, 1}).value_or("");
    return text;
}

bool isInCharSet(std::string_view text, const CodePoints& points) {
    CodePoints wanted;
    stringInsertToUtf32CodePoint(text, wanted);
    // An empty text has nothing that could be missing and gives true.
    return std::all_of(wanted.begin(), wanted.end(), [&](uint32_t point) { return points.contains(point); });
}

bool isInCharSet(std::string_view text, std::string_view characters) {
    CodePoints points;
    stringInsertToUtf32CodePoint(characters, points);
    return isInCharSet(text, points);
}

}  // namespace mtp
