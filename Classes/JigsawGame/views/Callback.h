#pragma once

#include <functional>

namespace ns_JigsawPlay {

using Callback = std::function<void()>;

/// Calls a copy, when there is one: a callback may replace itself.
inline void tell(Callback callback) {
    if (callback) callback();
}

}  // namespace ns_JigsawPlay
