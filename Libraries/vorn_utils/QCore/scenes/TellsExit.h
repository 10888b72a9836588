#pragma once

#include "engine/nodes/ExitCall.h"
#include "engine/nodes/Node.h"

namespace vornutils {

/// A node that tells one callback when it leaves the stage.
template <class Self, class Base>
class TellsExit : public Base {
public:
    using ExitCallback = typename engine::ExitCall<Self>::Callback;

    /// Answers the callback before. It is called while the node is still on stage.
    ExitCallback setCbOnExit(ExitCallback callback) { return _exitCall.set(std::move(callback)); }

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
        if (_exitCall(_exitName, static_cast<Self*>(this))) Base::onExit();
    }

protected:
    std::string _exitName;

private:
    engine::ExitCall<Self> _exitCall;
};

}  // namespace vornutils
