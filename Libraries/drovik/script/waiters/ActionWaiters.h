#pragma once

#include <functional>

#include "drovik/script/waiters/Waiters.h"
#include "engine/actions/Action.h"
#include "engine/nodes/Node.h"

namespace drovik {

/// An action that runs on a node. Destroyed before its end, this stops all that the node runs, and nothing is called.
class RunningAction {
public:
    /// `cutShort` is the log's line for that, if there is one.
    explicit RunningAction(const char* cutShort) : _cutShort(cutShort) {}
    ~RunningAction();

    /// `done` may destroy this.
    void start(engine::Node* node, engine::IntervalAction* action, std::function<void()> done);

private:
    const char* _cutShort;
    engine::WeakPtr<engine::Node> _node;
};

/// Waits for the end of any action. Without one it fails.
class ActionWaiter : public WaitableStateBase {
public:
    ActionWaiter(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree, engine::Node* node,
                 engine::IntervalAction* action, const char* cutShort);
    void run(QuiverErrorInfo& error) override;

private:
    engine::WeakPtr<engine::Node> _node;
    engine::RefPtr<engine::IntervalAction> _action;
    RunningAction _running;
};

/// Runs a tree after the end of any action. Without one nothing follows.
class ActionAsyncWaiter : public AsyncWaiter {
public:
    ActionAsyncWaiter(QuiverVornManager* manager, std::string callbackTreeName, engine::Node* node,
                      engine::IntervalAction* action, const char* cutShort);
    void run(QuiverErrorInfo& error) override;

private:
    engine::WeakPtr<engine::Node> _node;
    engine::RefPtr<engine::IntervalAction> _action;
    RunningAction _running;
};

}  // namespace drovik
