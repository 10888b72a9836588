#pragma once

#include <functional>
#include <mutex>
#include <utility>

namespace hollix {

/// Holds the one callback that waits for an answer of the host. Any thread may ask and answer. No callback runs or is
/// destroyed under the lock, so it may make the next request itself.
template <class Callback>
class AnswerSlot {
public:
    /// Answers the one that waited until now.
    Callback exchange(Callback callback) {
        const std::lock_guard guard(_mutex);
        return std::exchange(_callback, std::move(callback));
    }

    /// Takes the callback out and calls it. Nothing happens when none waits.
    void answer(const auto&... values) {
        if (const Callback callback = exchange(nullptr)) callback(values...);
    }

    /// Calls the callback, which stays for the next time.
    void tell(const auto&... values) {
        if (const Callback callback = copy()) callback(values...);
    }

private:
    Callback copy() {
        const std::lock_guard guard(_mutex);
        return _callback;
    }

    std::mutex _mutex;
    Callback _callback;
};

}  // namespace hollix
