#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace host {

/// What can cross to the phone's side and back; nothing stands for no result.
using Value = std::variant<std::monostate, bool, int32_t, int64_t, float, double, std::string>;

/// Names one static method. The signature is written as Java's native interface writes it.
struct Method {
    std::string_view className;
    std::string_view name;
    std::string signature;
};

/// The type under which an argument crosses: texts of every form are one.
template <class T>
using Crossing = std::conditional_t<std::convertible_to<T, std::string_view>, std::string, std::decay_t<T>>;

template <class T>
Value toValue(const T& value) {
    return Value(std::in_place_type<Crossing<T>>, value);
}

std::string signature(std::span<const Value> arguments, const Value& result);

template <class Result>
std::string signature(std::span<const Value> arguments) {
    if constexpr (std::is_void_v<Result>) {
        return signature(arguments, Value());
    } else {
        return signature(arguments, toValue(Result()));
    }
}

}  // namespace host
