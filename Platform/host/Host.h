#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "host/Value.h"

/// Calls to the phone's side: static methods, known by class, name and the types of arguments and result.
namespace host {

/// The class of the engine's own helpers.
inline constexpr std::string_view NativeUtils = "org/engine/cpp/NativeUtils";

inline constexpr size_t MostArguments = 16;

/// What a call brought. It stands for its value, which is 0, false or "" when the method is missing or failed.
template <class Result>
struct Answer {
    Result value{};
    bool found = false;  ///< whether there is such a method
    bool isNull = true;  ///< whether there is no value: the method is missing, has failed, or answered null

    operator Result() const { return value; }
};

template <>
struct Answer<void> {
    bool found = false;
};

/// Answers calls, from any thread. The Java side is one back end, a table of C++ functions the other.
class Backend {
public:
    virtual ~Backend() = default;

    /// Nothing when the class or the method is missing; an empty value when it failed or answered null.
    virtual std::optional<Value> call(const Method& method, std::span<const Value> arguments) = 0;

    template <class Result = void, class... Arguments>
    Answer<Result> ask(std::string_view className, std::string_view name, const Arguments&... arguments) {
        static_assert(sizeof...(arguments) <= MostArguments);
        const std::array<Value, sizeof...(arguments)> values{toValue(arguments)...};
        std::optional<Value> answer = call({className, name, signatureOf<Result, Crossing<Arguments>...>()}, values);
        if constexpr (std::is_void_v<Result>) {
            return {answer.has_value()};
        } else {
            Result* value = answer ? std::get_if<Result>(&*answer) : nullptr;
            return {value ? std::move(*value) : Result(), answer.has_value(), !value};
        }
    }
};

/// What answers the game's calls: the common table, unless another one was set.
std::shared_ptr<Backend> backend();
void setBackend(std::shared_ptr<Backend> backend);

/// `double seconds = host::call<double>(host::NativeUtils, "getSystemUpTime");`
template <class Result = void, class... Arguments>
Answer<Result> call(std::string_view className, std::string_view name, const Arguments&... arguments) {
    return backend()->ask<Result>(className, name, arguments...);
}

/// The application's own name among all applications of the phone.
std::string packageName();

}  // namespace host
