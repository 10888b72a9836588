#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace host {

/// Java's byte[]: any bytes, zeros among them. A null array is empty.
struct Bytes {
    std::string data;
    bool isUnreadable = false;  ///< Java handed in something that is no byte array.

    bool operator==(const Bytes&) const = default;
};

using Integers = std::vector<int32_t>;               ///< int[]
using Texts = std::vector<std::string>;              ///< String[]
using TextMap = std::map<std::string, std::string>;  ///< a Map of strings

/// The fields of a Java object, by name. One that is missing answers "" or 0.
struct Record {
    TextMap texts;                           ///< of the type String
    std::map<std::string, int64_t> numbers;  ///< of the types int and long

    std::string text(const std::string& field) const;
    int64_t number(const std::string& field) const;
    bool operator==(const Record&) const = default;
};

/// Object[], without its null elements. Records only come from the phone's side; none go there.
using Records = std::vector<Record>;

/// What can cross to the phone's side and back; nothing stands for no result, and for null.
using Value = std::variant<std::monostate, bool, int32_t, int64_t, float, double, std::string, Bytes, Integers, Texts,
                           TextMap, Records>;

/// Names one static method. The signature is written as Java's native interface writes it.
struct Method {
    std::string_view className;
    std::string_view name;
    std::string_view signature;

    bool operator==(const Method&) const = default;
};

template <class T>
struct CrossingOf {
    using Type = std::conditional_t<std::convertible_to<T, std::string_view>, std::string, T>;
};
template <class T>
struct CrossingOf<std::optional<T>> : CrossingOf<T> {};

/// The type under which a value crosses: texts of every form are one, and an optional one may be null.
template <class T>
using Crossing = typename CrossingOf<std::decay_t<T>>::Type;

/// A text ends at its first zero byte.
inline std::string_view upToZero(std::string_view text) {
    return text.substr(0, text.find('\0'));
}

template <class T>
Value toValue(const T& value) {
    if constexpr (std::same_as<Crossing<T>, std::string>)
        return Value(std::in_place_type<std::string>, upToZero(value));
    else
        return Value(std::in_place_type<Crossing<T>>, value);
}

template <class T>
Value toValue(const std::optional<T>& value) {
    return value ? toValue(*value) : Value();
}

/// Of a method that takes and answers values of these kinds.
std::string signatureOf(std::span<const Value> arguments, const Value& result);

template <class Result, class... Arguments>
std::string_view signatureOf() {
    using Answered = std::conditional_t<std::is_void_v<Result>, std::monostate, Result>;
    static const std::string& text = *new std::string(signatureOf(
        std::array<Value, sizeof...(Arguments)>{toValue(Crossing<Arguments>())...}, toValue(Crossing<Answered>())));
    return text;
}

}  // namespace host
