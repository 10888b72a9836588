/*
 * Sorts a text by character ranges: the scan stops at the first character that lies in one of
 * them, and a text with none, or an empty one, is Other.
 */
#include "text/Script.h"

#include "engine/text/Characters.h"

bool isArabicUnicode(char32_t point) {
    return point >= 0x0600 && point <= 0x06F0;
}

bool isRussianUnicode(char32_t point) {
    return point >= 0x0400 && point <= 0x052F;
}

Script findScript(std::u32string_view text) {
    for (const char32_t point : text) {
        if (engine::isCjk(point)) return Script::Cjk;
        if (isArabicUnicode(point)) return Script::Arabic;
        if (isRussianUnicode(point)) return Script::Russian;
    }
    return Script::Other;
}
