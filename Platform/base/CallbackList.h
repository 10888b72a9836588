#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>

namespace base {

/// Observers that are called in the order in which they were appended, on the thread that notifies. Any thread may do
/// anything at any time, and so may a callback: the lock is never held while one runs.
template <class... Arguments>
class CallbackList {
public:
    using Callback = std::function<void(Arguments...)>;
    /// 0 is none.
    using Handle = uint64_t;

    Handle append(Callback callback) {
        if (!callback) return 0;
        const std::lock_guard guard(_mutex);
        _callbacks[++_newest] = std::make_shared<const Callback>(std::move(callback));
        return _newest;
    }

    /// False when it isn't in the list. A call that has begun on another thread runs to its end.
    bool remove(Handle handle) {
        std::unique_lock guard(_mutex);
        const auto removed = _callbacks.extract(handle);
        guard.unlock();
        return !removed.empty();
    }

    /// Each callback gets copies of its own. One that is appended meanwhile hears from the next time on.
    void operator()(const Arguments&... arguments) const {
        std::unique_lock guard(_mutex);
        const Handle last = _newest;
        for (auto next = _callbacks.begin(); next != _callbacks.end() && next->first <= last;) {
            auto [handle, callback] = std::pair(next->first, next->second);
            guard.unlock();
            (*callback)(arguments...);
            callback.reset();
            guard.lock();
            next = _callbacks.upper_bound(handle);
        }
    }

private:
    mutable std::mutex _mutex;
    std::map<Handle, std::shared_ptr<const Callback>> _callbacks;
    Handle _newest = 0;
};

}  // namespace base
