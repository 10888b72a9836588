/*
 * Passes a warning on only when its text is new to a remembered set.
 */
#include "base/LogOnce.h"

#include "base/Log.h"

namespace base {

void LogOnce::warn(const std::string& text) {
    std::unique_lock guard(_mutex);
    const bool isNews = _heard.insert(text).second;
    // Released first, since a log hook may itself call `warn`.
    guard.unlock();
    if (isNews) log::write(log::Priority::Warning, _tag, text);
}

void LogOnce::forget() {
    const std::lock_guard guard(_mutex);
    _heard.clear();
}

}  // namespace base
