#include "engine/text/Characters.h"

#include <algorithm>
#include <iterator>

namespace engine {

namespace {

struct Range {
    char32_t first, last;
};

template <size_t N>
bool isIn(const Range (&ranges)[N], char32_t point) {
    const auto* found = std::lower_bound(std::begin(ranges), std::end(ranges), point,
                                         [](const Range& range, char32_t wanted) { return range.last < wanted; });
    return found != std::end(ranges) && found->first <= point;
}

constexpr Range Cjk[] = {
    {0x1100, 0x11FF},    // Hangul letters
    {0x2E80, 0x2FDF},    // radicals
    {0x2FF0, 0x303F},    // punctuation
    {0x3040, 0x30FF},    // kana
    {0x3100, 0x4DBF},    // Bopomofo, compatibility letters, ideographs
    {0x4E00, 0x9FFF},    // ideographs
    {0xA960, 0xA97F},    // Hangul letters
    {0xAC00, 0xD7FF},    // Hangul syllables
    {0xF900, 0xFAFF},    // compatibility ideographs
    {0xFE30, 0xFE4F},    // compatibility forms
    {0xFF00, 0xFFEF},    // wide and narrow forms
    {0x1F300, 0x1FAFF},  // emoji
    {0x20000, 0x3FFFF},  // rare ideographs
};

constexpr Range RightToLeft[] = {{0x0590, 0x08FF}, {0xFB1D, 0xFDFF}, {0xFE70, 0xFEFE}};

constexpr Range Shaped[] = {
    {0x0300, 0x036F},  // combining marks
    {0x0590, 0x109F},  // Hebrew, Arabic, scripts of India and its neighbours
    {0x1780, 0x18AF},  // Khmer, Mongolian
    {0x200C, 0x202E},  // joiners and directions
    {0xFB1D, 0xFDFF},  // Hebrew and Arabic presentation forms
    {0xFE70, 0xFEFE},
};

}  // namespace

bool isCjk(char32_t point) {
    return isIn(Cjk, point);
}

bool isBlank(char32_t point) {
    return point == ' ' || point == '\t' || point == 0x3000 || (point >= 0x2002 && point <= 0x200B);
}

bool runsRightToLeft(std::u32string_view paragraph) {
    for (const char32_t point : paragraph) {
        if (isIn(RightToLeft, point)) return true;
        if ((point | 0x20) >= 'a' && ((point | 0x20) <= 'z' || (point >= 0xC0 && point < 0x2000) || isCjk(point)))
            return false;
    }
    return false;
}

bool needsShaping(char32_t point) {
    return point >= 0x0300 && isIn(Shaped, point);
}

}  // namespace engine
