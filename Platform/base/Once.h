#pragma once

#include <concepts>
#include <memory>
#include <optional>
#include <utility>

namespace base {

/// For a question that may be answered twice, or in one of several ways: the result and all its copies call `done` once
/// in all, with the first answer.
template <class Function>
auto once(Function done) {
    return [waiting = std::make_shared<std::optional<Function>>(std::move(done))](
        auto... arguments) requires std::invocable<const Function&, decltype(arguments)...> {
        if (const auto call = std::exchange(*waiting, std::nullopt)) (*call)(arguments...);
    };
}

}  // namespace base
