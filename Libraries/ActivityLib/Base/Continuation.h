#pragma once

#include <functional>
#include <utility>

#include "engine/files/StoredTogether.h"
#include "engine/values/Ref.h"

namespace actlib {

/// What comes after a step. It may be empty.
using Continuation = std::function<void()>;

inline void run(const Continuation& next) {
    const engine::StoredTogether together;
    if (next) next();
}

/// Runs a stored continuation, which is empty from then on.
inline void runOnce(Continuation& next) {
    run(std::exchange(next, nullptr));
}

/// A callback that does nothing once its owner is gone, and holds the owner while it runs. What it stores, a kill
/// leaves whole or not at all.
template <class Work>
auto guarded(engine::Ref* owner, Work work) {
    return [weak = engine::WeakPtr<engine::Ref>(owner), work](const auto&... arguments) {
        const engine::StoredTogether together;
        if (const engine::RefPtr<engine::Ref> alive = weak.get()) work(arguments...);
    };
}

}  // namespace actlib
