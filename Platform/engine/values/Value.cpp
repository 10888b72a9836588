/*
 * Reads one stored variant as whatever type the caller asks for. Const reads don't fail: what
 * doesn't convert gives 0, false, an empty text or list, or `Null`. Non-const access to lists and
 * maps instead replaces a content of another kind.
 */
#include "engine/values/Value.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

#include "base/Numbers.h"

namespace engine {

namespace {

/// The nearest int; fractions are cut.
int toInt(double number) {
    using Limits = std::numeric_limits<int>;
    // The clamp lets NaN through, and casting that or a number out of range is undefined. So 3e9
    // becomes 2147483647 and −2.7 becomes −2.
    if (std::isnan(number)) return 0;
    return int(std::clamp(number, double(Limits::min()), double(Limits::max())));
}

/// Without the digits beyond the seventh after the first point.
std::string withSevenDigits(std::string_view text) {
    std::string result(text);
    const size_t point = result.find('.');
    if (point == result.npos) return result;
    const size_t end = std::min(result.size(), result.find_first_not_of("0123456789", point + 1));
    // Cuts without rounding: "0.123456789" becomes "0.1234567". An exponent after the digits is
    // kept.
    if (end > point + 8) result.erase(point + 8, end - point - 8);
    return result;
}

template <class Number>
std::string toText(Number number) {
    char buffer[40];
    // Writes the shortest text that reads back as the same number, whatever the locale; a double
    // of 5.0 gives "5".
    return {buffer, std::to_chars(buffer, std::end(buffer), number).ptr};
}

const std::string* textOf(const auto& value) {
    return std::get_if<std::string>(&value);
}

}  // namespace

const Value Value::Null;

double Value::asDouble() const {
    return std::visit(
        [](const auto& value) -> double {
            using T = std::decay_t<decltype(value)>;
            if constexpr (std::is_arithmetic_v<T>) return value;
            if constexpr (std::is_same_v<T, std::string>) return base::leadingNumber(value);
            return 0;
        },
        _value);
}

float Value::asFloat() const {
    const std::string* text = textOf(_value);
    return float(text ? base::leadingNumber(withSevenDigits(*text)) : asDouble());
}

int Value::asInt() const {
    return toInt(asDouble());
}

uint8_t Value::asByte() const {
    // Keeps the low 8 bits: 300 gives 44, and −1 gives 255.
    return uint8_t(asInt());
}

bool Value::asBool() const {
    const std::string* text = textOf(_value);
    // Text is compared, not counted, so "0.0" is true.
    return text ? !text->empty() && *text != "0" && *text != "false" : asDouble() != 0;
}

std::string Value::asString() const {
    return std::visit(
        [](const auto& value) -> std::string {
            using T = std::decay_t<decltype(value)>;
            if constexpr (std::is_same_v<T, std::string>) {
                // Bool is arithmetic too and `to_chars` refuses it, so it has to be caught before
                // the numbers.
                return value;
            } else if constexpr (std::is_same_v<T, bool>) {
                return value ? "true" : "false";
            } else if constexpr (std::is_arithmetic_v<T>) {
                return toText(value);
            } else {
                return "";
            }
        },
        _value);
}

const Value::List& Value::asList() const {
    static const List none;
    const List* list = std::get_if<List>(&_value);
    return list ? *list : none;
}

const Value::Map& Value::asMap() const {
    static const Map none;
    const Map* map = std::get_if<Map>(&_value);
    return map ? *map : none;
}

Value::List& Value::list() {
    if (List* list = std::get_if<List>(&_value)) return *list;
    // Destroys the former content, and references into it with it.
    return _value.emplace<List>();
}

Value::Map& Value::map() {
    if (Map* map = std::get_if<Map>(&_value)) return *map;
    return _value.emplace<Map>();
}

Value& Value::operator[](std::string_view key) {
    Map& entries = map();
    const auto found = entries.find(key);
    // A missing key is added, so merely looking changes the map. Read through a const reference to
    // avoid that. The key becomes a string only when it is inserted.
    return found != entries.end() ? found->second : entries[std::string(key)];
}

const Value& Value::operator[](std::string_view key) const {
    const Map& entries = asMap();
    const auto found = entries.find(key);
    return found != entries.end() ? found->second : Null;
}

const Value& Value::operator[](size_t index) const {
    const List& entries = asList();
    return index < entries.size() ? entries[index] : Null;
}

}  // namespace engine
