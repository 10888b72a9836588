#include "drovik/script/waiters/ActionWaiters.h"

#include "base/Log.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"

namespace drovik {

RunningAction::~RunningAction() {
    if (!_node) return;
    _node->stopAllActions();
    if (_cutShort) base::log::debug("script", "%s", _cutShort);
}

void RunningAction::start(engine::Node* node, engine::IntervalAction* action, std::function<void()> done) {
    _node = node;
    auto* end = engine::Call::create([this, done = std::move(done)] {
        _node = nullptr;
        done();
    });
    node->runAction(engine::Sequence::create(action, end));
}

ActionWaiter::ActionWaiter(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree, engine::Node* node,
                           engine::IntervalAction* action, const char* cutShort)
    : WaitableStateBase(manager, fatherTree), _node(node), _action(action), _running(cutShort) {}

void ActionWaiter::run(QuiverErrorInfo&) {
    if (!_action) return setRunningState(behavior::Status::Failure);
    _running.start(_node.get(), _action.get(), [this] { onSuccessEnd(); });
}

ActionAsyncWaiter::ActionAsyncWaiter(QuiverVornManager* manager, std::string callbackTreeName, engine::Node* node,
                                     engine::IntervalAction* action, const char* cutShort)
    : AsyncWaiter(manager, std::move(callbackTreeName)), _node(node), _action(action), _running(cutShort) {}

void ActionAsyncWaiter::run(QuiverErrorInfo&) {
    if (!_action) return onEnd();
    _running.start(_node.get(), _action.get(), [this] { onCompleted(); });
}

}  // namespace drovik
