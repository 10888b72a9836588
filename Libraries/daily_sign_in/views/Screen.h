#pragma once

#include <functional>

#include "vorn_utils/QCore/scripts/ScenePopup.h"

namespace dsi_activity {

/// What icon and pages are: made by their `create`, shown below a node of the map, and gone from it with `release`.
class Screen {
public:
    virtual ~Screen() = default;
    void release() { delete this; }

    /// The node may go first.
    void setParentNode(engine::Node* node) { _parentNode = node; }

protected:
    /// Calls a copy, if there is one: the callback may release the screen.
    template <class Callback, class... Arguments>
    static void call(Callback callback, Arguments... arguments) {
        if (callback) callback(arguments...);
    }
    static const char* yesOrNo(bool yes) { return yes ? "是" : "否"; }

    engine::WeakPtr<engine::Node> _parentNode;
};

/// A screen that its owner releases when it asks for that. One whose scene is missing asks at once.
class Page : public Screen {
public:
    void setCloseResponseCallback(const std::function<void()>& callback) { _close = callback; }

protected:
    std::function<void()> _close;
};

}  // namespace dsi_activity
