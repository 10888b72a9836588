#pragma once

#include <functional>
#include <map>
#include <string>

namespace ad {

/// Callbacks that run in the order of their keys. What they add or remove meanwhile counts from the next run.
class KeyedCallbacks {
public:
    using Callback = std::function<void()>;

    /// A key that is in use keeps its callback.
    void add(std::string key, const Callback& callback) { _callbacks.try_emplace(std::move(key), callback); }
    void remove(const std::string& key) { _callbacks.erase(key); }

    void run() const {
        for (const auto copies = _callbacks; const auto& [key, callback] : copies)
            if (callback) callback();
    }

private:
    std::map<std::string, Callback> _callbacks;
};

}  // namespace ad
