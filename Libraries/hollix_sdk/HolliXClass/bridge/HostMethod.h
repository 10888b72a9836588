#pragma once

#include <string_view>

#include "host/Host.h"

namespace hollix {

/// The Java class that stands for the phone in all that the SDK asks.
inline constexpr std::string_view HostClass = "common/platform";

template <class Signature>
struct HostMethod;

/// One static method of that class, to be called like a function, from any thread. Its C++ types are its descriptor.
/// Where the host lacks it, nothing happens and the answer is 0, false or "".
template <class Result, class... Arguments>
struct HostMethod<Result(Arguments...)> {
    std::string_view name;

    Result operator()(Arguments... arguments) const {
        return static_cast<Result>(host::call<Result>(HostClass, name, arguments...));
    }
};

}  // namespace hollix
