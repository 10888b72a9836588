/*
 * Lets a script wait until an engine action on a node has ended. RunningAction puts a callback
 * behind the action, and each of the two waiters turns that callback into its own way of ending. A
 * waiter without an action ends at once instead of starting anything.
 */
#include "drovik/script/ActionWaiters.h"

#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"

namespace drovik {

RunningAction::~RunningAction() {
    // `_node` is set only while the action runs. The callback holds `this`, so it must not fire
    // after this object is gone.
    if (_node) _node->stopAllActions();
}

void RunningAction::start(engine::Node* node, engine::IntervalAction* action, std::function<void()> done) {
    _node = node;
    auto* end = engine::Call::create([this, done = std::move(done)] {
        // Cleared before `done`, so that the destructor leaves the node alone if `done` leads to
        // this object's end.
        _node = nullptr;
        done();
    });
    node->runAction(engine::Sequence::create(action, end));
}

ActionWaiter::ActionWaiter(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree, engine::Node* node,
                           engine::IntervalAction* action)
    : WaitableStateBase(manager, fatherTree), _node(node), _action(action) {}

void ActionWaiter::run(QuiverErrorInfo&) {
    if (!_action) return setRunningState(behavior::Status::Failure);
    _running.start(_node.get(), _action.get(), [this] { onSuccessEnd(); });
}

ActionAsyncWaiter::ActionAsyncWaiter(QuiverVornManager* manager, std::string callbackTreeName, engine::Node* node,
                                     engine::IntervalAction* action)
    : AsyncWaiter(manager, std::move(callbackTreeName)), _node(node), _action(action) {}

void ActionAsyncWaiter::run(QuiverErrorInfo&) {
    if (!_action) return onStopped();
    _running.start(_node.get(), _action.get(), [this] { onEnd(); });
}

}  // namespace drovik
