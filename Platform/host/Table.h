#pragma once

#include <functional>
#include <mutex>

#include "host/Host.h"
#include "host/MethodMap.h"

namespace host {

/// C++ functions that answer in the place of Java methods. A function's own types are the method's signature, so a call
/// with other types doesn't find it, as it wouldn't in Java.
class Table : public Backend {
public:
    /// Replaces the answer to the same call. Functions run on the thread of the call and may call on. One that
    /// answers a `std::optional` answers null with nothing.
    template <class Function>
    void answer(std::string_view className, std::string_view name, Function function) {
        add(className, name, std::function(std::move(function)));
    }

    /// Logs once for each method that nobody answers.
    std::optional<Value> call(const Method& method, std::span<const Value> arguments) override;

private:
    using Answering = std::function<Value(std::span<const Value>)>;

    template <class Result, class... Arguments>
    void add(std::string_view className, std::string_view name, std::function<Result(Arguments...)> function) {
        add({className, name, signatureOf<Result, Arguments...>()}, [function](std::span<const Value> values) {
            return apply(function, values, std::index_sequence_for<Arguments...>());
        });
    }

    template <class Result, class... Arguments, size_t... Index>
    static Value apply(const std::function<Result(Arguments...)>& function, std::span<const Value> values,
                       std::index_sequence<Index...>) {
        if constexpr (std::is_void_v<Result>) {
            function(std::get<Crossing<Arguments>>(values[Index])...);
            return {};
        } else {
            return toValue(function(std::get<Crossing<Arguments>>(values[Index])...));
        }
    }

    void add(const Method& method, Answering answering);

    std::mutex _mutex;
    MethodMap<std::shared_ptr<const Answering>> _answers;  ///< null for a method that was missed
};

/// Answers the game's calls while no other back end is set. The desktop program fills it, tests replace its answers.
const std::shared_ptr<Table>& table();

/// The way in: what the phone's side calls in the game. The game answers here; on the desktop the program itself asks.
/// Calls arrive on the caller's thread.
Table& entries();

}  // namespace host
