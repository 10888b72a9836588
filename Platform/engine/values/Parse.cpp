/*
 * Reads points, sizes and rectangles by picking out numbers in order. Braces aren't matched, so
 * the nesting of a text goes unchecked.
 */
#include "engine/values/Parse.h"

#include <array>

#include "base/Numbers.h"

namespace engine {

namespace {

/// The first numbers of a text, whatever stands between them.
template <size_t N>
std::array<float, N> numbers(std::string_view text) {
    // Zeroed first, so numbers that are missing stay 0: "{5}" reads as (5, 0).
    std::array<float, N> result{};
    for (float& number : result) {
        const size_t start = text.find_first_of("0123456789.-+");
        if (start == text.npos) break;
        text.remove_prefix(start);
        number = float(base::leadingNumber(text));
        // Skips whatever trails a number up to the next comma or brace, so that its remains aren't
        // read as another one.
        text.remove_prefix(std::min(text.size(), text.find_first_of(",}")));
    }
    return result;
}

}  // namespace

Vec2 parsePoint(std::string_view text) {
    const auto [x, y] = numbers<2>(text);
    return {x, y};
}

Size parseSize(std::string_view text) {
    return Size(parsePoint(text));
}

Rect parseRect(std::string_view text) {
    const auto [x, y, width, height] = numbers<4>(text);
    return {x, y, width, height};
}

}  // namespace engine
