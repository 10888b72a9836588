/*
 * Turns 64-bit numbers into text, six bits a digit, and back. Lists put a two-digit length before
 * each number, so that the reader can cut the text apart without separators. The store's file is
 * named here too, after its main key.
 */
#include "text/batching/areas/DataDefault.h"

#include <algorithm>
#include <climits>

#include "text/batching/MergeFolder.h"

namespace mtp {

std::string uint64ToStr(uint64_t value, int width) {
    std::string digits;
    for (; width < 1 ? value > 0 : int(digits.size()) < width - 1; value /= 64)
        digits += ririr::Json11Utils::to64Char(int(value % 64));
    // What is left becomes the top digit: 200 at width 2 gives 200 % 64 = 8 first, then 3, and
    // reversed 3, 8, which is 3 * 64 + 8.
    if (width > 0)
        digits += ririr::Json11Utils::to64Char(int(std::min<uint64_t>(value, INT_MAX)));  // Complains above 63.
    std::reverse(digits.begin(), digits.end());
    return digits;
}

uint64_t stringToUInt64(std::string_view digits) {
    uint64_t value = 0;
    for (const char digit : digits) value = value * 64 + uint64_t(ririr::Json11Utils::to64Int(digit));
    return value;
}

std::string to64StrWith2HeaderLength(uint64_t value) {
    const std::string digits = uint64ToStr(value);
    return uint64ToStr(digits.size(), 2) + digits;
}

std::string vectorUint64ToString(const std::vector<uint64_t>& values) {
    std::string text;
    for (const uint64_t value : values) text += to64StrWith2HeaderLength(value);
    return text;
}

std::vector<uint64_t> stringToVectorUint64(std::string_view text) {
    std::vector<uint64_t> values;
    while (!text.empty()) {
        const size_t length = stringToUInt64(text.substr(0, 2));
        text.remove_prefix(std::min<size_t>(2, text.size()));
        const uint64_t value = stringToUInt64(text.substr(0, length));
        // A 0 is stored as length 0 without digits, so it counts; digits that come to 0 are
        // dropped.
        if (length == 0 || value != 0) values.push_back(value);
        // Clamped, as a text cut short may hold fewer characters than the header tells.
        text.remove_prefix(std::min(length, text.size()));
    }
    return values;
}

std::string DataDefault::getFilePath() const {
    return useMergeFolder() + _mainDataKey + ".json";
}

}  // namespace mtp
