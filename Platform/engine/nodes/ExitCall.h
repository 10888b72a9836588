#pragma once

#include <functional>
#include <string>
#include <utility>

namespace engine {

/// Calls one function when a node leaves the stage. It may remove the node, or put it elsewhere:
///
///     void Star::onExit() {
///         if (_exitCall(_file, this)) Node::onExit();
///     }
template <class Self>
class ExitCall {
public:
    /// `name` says which file the node came from.
    using Callback = std::function<void(const std::string& name, Self* node)>;

    /// Answers the callback before.
    Callback set(Callback callback) { return std::exchange(_callback, std::move(callback)); }
    explicit operator bool() const { return bool(_callback); }

    /// False when the node has left during the call.
    bool operator()(const std::string& name, Self* node) {
        if (_isCalling) return std::exchange(_isCalling, false);
        _isCalling = true;
        if (const Callback callback = _callback) callback(name, node);
        return std::exchange(_isCalling, false);
    }

private:
    Callback _callback;
    bool _isCalling = false;
};

}  // namespace engine
