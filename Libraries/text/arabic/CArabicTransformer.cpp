/*
 * Lets FriBidi bring text into drawing order. transformLine passes the outcome on to the reshaper,
 * joinInPlace carries it back to the logical order, and TransformToString cuts a text at its line
 * breaks and sends each line through transformLine.
 */
#include "text/arabic/CArabicTransformer.h"

#include <algorithm>

#include <fribidi.h>

#include "base/Utf8.h"
#include "text/arabic/CArabicReshaper.h"

namespace {

/// Joins the letters and puts them into the order in which they are drawn; `places`, unless null, gets the new place of
/// each. Empty on failure.
std::u32string toVisual(const std::u32string& logical, FriBidiStrIndex* places) {
    std::u32string visual = logical;
    // The base direction is right to left even for a line that begins with Latin letters. FriBidi
    // takes it by pointer, hence the variable.
    FriBidiParType direction = FRIBIDI_PAR_RTL;
    const auto* from = reinterpret_cast<const FriBidiChar*>(logical.data());
    auto* to = reinterpret_cast<FriBidiChar*>(visual.data());
    const auto size = FriBidiStrIndex(logical.size());
    return size > 0 && fribidi_log2vis(from, size, &direction, to, places, nullptr, nullptr) ? visual : U"";
}

}  // namespace

void CArabicTransformer::transformLine(std::u32string& line) {
    static const CArabicReshaper reshaper;
    const std::u32string visual = toVisual(line, nullptr);
    if (!visual.empty()) line = reshaper.reshape(std::u32string_view(visual));
}

void CArabicTransformer::joinInPlace(std::u32string& text) {
    std::vector<FriBidiStrIndex> places(text.size());
    const std::u32string visual = toVisual(text, places.data());
    // places[i] is where logical letter i is drawn. For three right-to-left letters it is 2, 1, 0,
    // so text[0] takes visual[2]. After a failure visual is empty and the text stays.
    for (size_t i = 0; i < visual.size(); ++i) text[i] = visual[size_t(places[i])];
}

std::string CArabicTransformer::TransformToString(std::string_view text) {
    const auto points = base::toCodePoints(text);
    if (!points) return std::string(text);
    std::u32string result;
    // The equals sign admits the empty line after a final break: a text of size 3 that ends in one
    // has a last round at 3.
    for (size_t begin = 0; begin <= points->size();) {
        const size_t end = std::min(points->find(U'\n', begin), points->size());
        std::u32string line = points->substr(begin, end - begin);
        transformLine(line);
        result += line;
        if (end < points->size()) result += U'\n';
        begin = end + 1;
    }
    return base::toUtf8(result).value_or(std::string(text));
}
