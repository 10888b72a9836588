// What `AWESendPlatform` puts in place of "${...}" in a name.

#include "base/Texts.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/sending/AWESendPlatform.h"

namespace ad::event {

// Walks the name from left to right and swaps each closed "${...}" for one text, which is worked
// out at the first placeholder that isn't empty. With a day 2 level of 0.5, "x_${day2WorthLevel}"
// becomes "x_Day2_Value0_5".
void AWESendPlatform::_checkIsNeedReplaceEventNameAndReplace(std::string& name) const {
    std::optional<std::string> replacement;
    for (size_t start = name.find("${"); start != name.npos; start = name.find("${", start)) {
        const size_t inside = start + 2, end = name.find('}', inside);
        // Without a closing brace the rest stays as it is; what was replaced before it stays
        // replaced.
        if (end == name.npos) return;
        // An empty "${}" is left in the name, and the search goes on from its brace.
        if (end == inside) {
            start = end;
            continue;
        }
        if (!replacement) replacement = _replaceEventName(name.substr(inside, end - inside));
        name.replace(start, end + 1 - start, *replacement);
        // Steps over the inserted text, so that it is never searched itself.
        start += replacement->size();
    }
}

std::string AWESendPlatform::_replaceEventName(const std::string& placeholder) const {
    if (placeholder == "LvAvgEcpm") return _replaceTypeLvAvgEcpm();
    if (placeholder == "day2WorthLevel") return _replaceTypeDayWorthLevel(2);
    if (placeholder == "day4WorthLevel") return _replaceTypeDayWorthLevel(4);
    return "";
}

// Sends the highest bracket reached, times ten: 1.0 reaches 0.9 and gives "09", 20 and above give
// "200". Below 0.1 the first bracket still counts, as "01".
std::string AWESendPlatform::_replaceTypeLvAvgEcpm() {
    constexpr float Brackets[] = {0.1f, 0.3f, 0.6f, 0.9f, 1.2f, 1.8f, 2.5f, 3.5f, 4.5f,
                                  5.5f, 6.5f, 7.5f, 8.5f, 10,   12,   14,   17,   20};
    float reached = Brackets[0];
    for (const float bracket : Brackets)
        if (data().interAvgEcpmPre20 >= bracket) reached = bracket;
    return base::format("%02ld", std::lround(reached * 10));
}

// A whole level has no decimals: 3 gives "Day2_Value3", 2.5 gives "Day2_Value2_5".
std::string AWESendPlatform::_replaceTypeDayWorthLevel(int day) const {
    if (!worthUpdate) return "";
    const float level = data().getV3SendedWorthLevel(worthUpdate->key);
    std::string text =
        level == std::floor(level) ? std::to_string(worth::truncated(level)) : base::format("%.1f", level);
    std::ranges::replace(text, '.', '_');
    return "Day" + std::to_string(day) + "_Value" + text;
}

}  // namespace ad::event
