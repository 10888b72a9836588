/*
 * Answers questions about a value by looking at which kind its variant holds. A mismatch gives the
 * caller's default or a reference to a shared empty constant, so lookups can be chained through
 * members that don't exist. Whole numbers and doubles stand in for each other, both in the getters
 * and in comparison.
 */
#include "json/Value.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace json {

namespace {

const Value null;

// Casting a double that is out of range is undefined, so the limits are tested first: -2.7 gives
// -2, 1e19 gives 9223372036854775807. The upper test needs >=, since double(INT64_MAX) rounds up
// to 2^63, which no longer fits.
template <class Whole>
Whole cut(double number) {
    using Limits = std::numeric_limits<Whole>;
    if (std::isnan(number)) return 0;
    if (number <= double(Limits::min())) return Limits::min();
    if (number >= double(Limits::max())) return Limits::max();
    return Whole(number);
}

}  // namespace

bool Value::asBool(bool missing) const {
    const auto* value = std::get_if<bool>(&_data);
    return value ? *value : missing;
}

int Value::asInt(int missing) const {
    constexpr int64_t low = std::numeric_limits<int>::min(), high = std::numeric_limits<int>::max();
    // Clamped while still 64 bits wide: 3000000000 gives 2147483647, where a plain cast would
    // wrap.
    return int(std::clamp(asInt64(missing), low, high));
}

int64_t Value::asInt64(int64_t missing) const {
    if (const auto* whole = std::get_if<int64_t>(&_data)) return *whole;
    const auto* number = std::get_if<double>(&_data);
    return number ? cut<int64_t>(*number) : missing;
}

double Value::asNumber(double missing) const {
    if (const auto* whole = std::get_if<int64_t>(&_data)) return double(*whole);
    const auto* number = std::get_if<double>(&_data);
    return number ? *number : missing;
}

const std::string& Value::asText() const {
    static const std::string empty;
    const auto* text = std::get_if<std::string>(&_data);
    return text ? *text : empty;
}

const List& Value::asList() const {
    static const List empty;
    const auto* list = std::get_if<std::shared_ptr<const List>>(&_data);
    return list ? **list : empty;
}

const Object& Value::asObject() const {
    static const Object empty;
    const auto* object = std::get_if<std::shared_ptr<const Object>>(&_data);
    return object ? **object : empty;
}

const Value& Value::operator[](std::string_view member) const {
    const Object& members = asObject();
    const auto found = members.find(member);
    return found == members.end() ? null : found->second;
}

const Value& Value::operator[](size_t item) const {
    const List& items = asList();
    return item < items.size() ? items[item] : null;
}

bool Value::has(std::string_view member) const {
    // True for a member that holds null too, which the operator above can't tell from a missing
    // one.
    return asObject().contains(member);
}

bool operator==(const Value& a, const Value& b) {
    // Two numbers of different index are one int64_t and one double, so 1 equals 1.0.
    if (a.isNumber() && b.isNumber() && a._data.index() != b._data.index()) return a.asNumber() == b.asNumber();
    // The variant holds pointers and would compare those: equal lists that were built separately
    // would differ.
    if (a.isList() && b.isList()) return a.asList() == b.asList();
    if (a.isObject() && b.isObject()) return a.asObject() == b.asObject();
    return a._data == b._data;
}

}  // namespace json
