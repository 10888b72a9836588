/*
 * Converts stored values to the types callers ask for, and to and from their bytes in a file. The
 * `read` overloads convert between kinds of number but never between numbers and texts. `toBytes`
 * and `fromBytes` mirror each other and rely on the kind being kept elsewhere. That kind is the
 * variant's index, so reordering the alternatives of `Value` would misread existing files.
 */
#include "keyvalue/Value.h"

#include <cmath>
#include <limits>

#include "keyvalue/Bytes.h"

namespace keyvalue {

namespace {

// Clamps before it casts: 2^40 read as `int32_t` gives 2147483647. Fractions are cut toward zero,
// so 2.9 gives 2 and -2.9 gives -2.
template <class Whole>
bool readWhole(const Value& value, Whole& result) {
    using Limits = std::numeric_limits<Whole>;
    if (const auto* whole = std::get_if<int64_t>(&value)) {
        result = Whole(std::clamp<int64_t>(*whole, Limits::min(), Limits::max()));
        return true;
    }
    const auto* number = std::get_if<double>(&value);
    if (!number) return false;
    // The largest `int64_t` rounds up to 2^63 as a double, which no longer fits; `>=` keeps that
    // very number from the cast.
    if (*number >= double(Limits::max())) {
        result = Limits::max();
    } else if (*number <= double(Limits::min())) {
        result = Limits::min();
    } else {
        // A NaN fails both comparisons above and lands here, where casting it would be undefined.
        result = std::isnan(*number) ? 0 : Whole(*number);
    }
    return true;
}

template <class Kind>
bool readKind(const Value& value, Kind& result) {
    const auto* held = std::get_if<Kind>(&value);
    if (held) result = *held;
    return held;
}

}  // namespace

// Goes through double rather than a whole number, so 0.5 is true although it reads as 0 for an
// `int32_t`.
bool read(const Value& value, bool& result) {
    double number = 0;
    if (!read(value, number)) return false;
    result = number != 0;
    return true;
}

bool read(const Value& value, int32_t& result) {
    return readWhole(value, result);
}
bool read(const Value& value, int64_t& result) {
    return readWhole(value, result);
}

bool read(const Value& value, float& result) {
    double number = 0;
    if (!read(value, number)) return false;
    result = float(number);
    return true;
}

// Whole numbers beyond 2^53 may lose their last digits: 9007199254740993 becomes 9007199254740992.
bool read(const Value& value, double& result) {
    const auto* whole = std::get_if<int64_t>(&value);
    if (whole) result = double(*whole);
    return whole || readKind(value, result);
}

bool read(const Value& value, std::string& result) {
    return readKind(value, result);
}
bool read(const Value& value, std::vector<std::string>& result) {
    return readKind(value, result);
}

bool read(const Value& value, Value& result) {
    result = value;
    return true;
}

// A text needs no length, as it fills the rest of its record; the texts of a list are put one by
// one so that they can be told apart. An empty text and an empty list both give no bytes, and only
// the kind separates them.
std::string toBytes(const Value& value) {
    std::string bytes;
    if (const auto* text = std::get_if<std::string>(&value)) return *text;
    if (const auto* whole = std::get_if<int64_t>(&value)) putNumber(bytes, *whole);
    if (const auto* number = std::get_if<double>(&value)) putNumber(bytes, *number);
    if (const auto* texts = std::get_if<std::vector<std::string>>(&value)) {
        for (const std::string& text : *texts) putText(bytes, text);
    }
    return bytes;
}

// `result` takes on the new kind before the bytes are checked, so after false it may hold a
// default or part of a list.
bool fromBytes(size_t kind, std::string_view bytes, Value& result) {
    switch (kind) {
        case 0:
            // `takeNumber` has to run first, as it shortens `bytes`; anything left over means that
            // this is no such number.
            return takeNumber(bytes, result.emplace<int64_t>()) && bytes.empty();
        case 1:
            return takeNumber(bytes, result.emplace<double>()) && bytes.empty();
        case 2:
            result.emplace<std::string>(bytes);
            return true;
        case 3: {
            auto& texts = result.emplace<std::vector<std::string>>();
            std::string_view text;
            while (!bytes.empty() && takeText(bytes, text)) texts.emplace_back(text);
            return bytes.empty();
        }
        default:
            return false;
    }
}

}  // namespace keyvalue
