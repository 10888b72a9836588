#pragma once

#include <functional>
#include <string>

#include "engine/nodes/Node.h"

namespace vornutils {

/// A node that tells one callback when it leaves the stage.
template <class Self, class Base>
class TellsExit : public Base {
public:
    /// `name` says which file the node came from.
    using ExitCallback = std::function<void(const std::string& name, Self* node)>;

    /// Answers the callback before. It is called while the node is still on stage.
    ExitCallback setCbOnExit(ExitCallback callback) { return std::exchange(_exitCallback, std::move(callback)); }

    /// The callback hears nothing of the move; actions and jobs go on.
    void changeToOtherParent(engine::Node* parent) {
        if (!parent) return;
        const engine::RefPtr<engine::Node> alive(this);
        ExitCallback kept = setCbOnExit({});
        this->removeFromParent(false);
        setCbOnExit(std::move(kept));
        parent->addChild(this);
    }

    void onExit() override {
        if (!std::exchange(_isTelling, true)) {
            if (const ExitCallback callback = _exitCallback) callback(_exitName, static_cast<Self*>(this));
            _isTelling = false;
        }
        if (this->isRunning()) Base::onExit();  // the callback may have removed the node
    }

protected:
    std::string _exitName;

private:
    ExitCallback _exitCallback;
    bool _isTelling = false;
};

}  // namespace vornutils
