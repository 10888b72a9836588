#pragma once

#include <cstdint>
#include <string>
#include <variant>

namespace behavior {

/// What an action takes or answers. `None` only stands for the missing result.
enum class Type : uint8_t { None, Bool, Int, Float, Text, Status };

/// How far a tree, or an action that takes its time, has come. Trees and saved values know these numbers.
enum class Status : int32_t { Invalid = 0, Success = 1, Failure = 2, Running = 3 };

/// Holds the alternatives in the order of `Type`.
using Value = std::variant<std::monostate, bool, int32_t, float, std::string, Status>;

inline Type typeOf(const Value& value) {
    return static_cast<Type>(value.index());
}

}  // namespace behavior
