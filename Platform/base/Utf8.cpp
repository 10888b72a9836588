/*
 * Converts between UTF-8 and code points, strictly or with repairs. `next` decodes and
 * `appendUtf8` encodes; the other functions, except `cutUtf8`, are loops around these two.
 * `Broken` lies outside the code points, so the strict readers can tell it apart and `appendUtf8`
 * turns it into U+FFFD.
 */
#include "base/Utf8.h"

#include <cstdint>

namespace base {

namespace {

constexpr char32_t Broken = 0xFFFFFFFF;
constexpr char32_t Replacement = 0xFFFD;

bool isCodePoint(char32_t point) {
    return point < 0xD800 || (point > 0xDFFF && point <= 0x10FFFF);
}

/// Takes one code point off the front of `text`, or one broken byte.
char32_t next(std::string_view& text) {
    const auto first = uint8_t(text[0]);
    text.remove_prefix(1);
    if (first < 0x80) return first;
    // C0 and C1 could only begin needlessly long forms of ASCII, so they count as broken, as do
    // stray following bytes.
    const int more = first >= 0xF0 && first < 0xF5 ? 3 : first >= 0xE0 ? 2 : first >= 0xC2 ? 1 : 0;
    if (more == 0 || first >= 0xF5 || text.size() < size_t(more)) return Broken;

    // The bytes E2 82 AC give `more` = 2 and start with 2; then come 0x82 and 0x20AC. On failure
    // only the first byte is gone, and the next call tries the one after it.
    char32_t point = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        if ((text[i] & 0xC0) != 0x80) return Broken;
        point = point << 6 | (text[i] & 0x3F);
    }
    static constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
    if (point < smallest[more] || !isCodePoint(point)) return Broken;
    text.remove_prefix(size_t(more));
    return point;
}

}  // namespace

std::optional<std::u32string> toCodePoints(std::string_view text) {
    std::u32string points;
    points.reserve(text.size());
    while (!text.empty()) {
        const char32_t point = next(text);
        if (point == Broken) return std::nullopt;
        points.push_back(point);
    }
    return points;
}

std::optional<std::string> toUtf8(std::u32string_view points) {
    std::string text;
    text.reserve(points.size());
    for (const char32_t point : points) {
        if (!isCodePoint(point)) return std::nullopt;
        appendUtf8(text, point);
    }
    return text;
}

void appendUtf8(std::string& text, char32_t point) {
    if (!isCodePoint(point)) point = Replacement;
    if (point < 0x80) {
        text += char(point);
        return;
    }
    const int more = point < 0x800 ? 1 : point < 0x10000 ? 2 : 3;
    static constexpr uint8_t lead[] = {0, 0xC0, 0xE0, 0xF0};
    text += char(lead[more] | point >> (6 * more));
    for (int i = more - 1; i >= 0; --i) text += char(0x80 | (point >> (6 * i) & 0x3F));
}

std::string mendUtf8(std::string_view text) {
    std::string mended;
    mended.reserve(text.size());
    while (!text.empty()) appendUtf8(mended, next(text));
    return mended;
}

std::string cutUtf8(std::string_view text, size_t bytes) {
    const auto isInsideCharacter = [&] { return bytes < text.size() && (uint8_t(text[bytes]) & 0xC0) == 0x80; };
    // A character has at most three following bytes, so three steps back suffice. Cutting "a€" (61
    // E2 82 AC) at 3 goes back to 1 and leaves "a".
    for (int steps = 0; steps < 3 && bytes > 0 && isInsideCharacter(); ++steps) --bytes;
    return std::string(text.substr(0, bytes));
}

}  // namespace base
