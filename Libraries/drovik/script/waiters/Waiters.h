#pragma once

#include <string>
#include <vector>

#include "behavior/Value.h"
#include "drovik/script/QuiverErrorInfo.h"
#include "engine/values/Ref.h"

namespace vorn {
class VornBehaviacTree;
}

/// Script actions return at once; waiters carry on the work that lasts.
namespace drovik {

class QuiverVornManager;

/// What the waiters' `create` answer: a new one, autoreleased.
template <class Waiter, class... Arguments>
Waiter* createWaiter(Arguments&&... arguments) {
    auto* waiter = new Waiter(std::forward<Arguments>(arguments)...);
    waiter->autorelease();
    return waiter;
}

/// Work that a tree waits for. The tree holds it as its current one and asks how far it has come; a waiter that the
/// tree has dropped ends in silence.
class WaitableStateBase : public engine::Ref {
public:
    WaitableStateBase(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree);
    ~WaitableStateBase() override;

    /// Neither is owned.
    void setQuiverVornManager(QuiverVornManager* manager);
    void setFatherTree(vorn::VornBehaviacTree* tree);

    /// Starts the work. It may end inside the call.
    virtual void run(QuiverErrorInfo& error) = 0;
    behavior::Status getRunningState() const { return _runningState; }

    /// Both let the tree go on at once when it has asked before.
    void onSuccessEnd() { end(behavior::Status::Success); }
    void onFailureEnd() { end(behavior::Status::Failure); }

protected:
    /// Ends without a word to the tree, which learns it when it asks.
    void setRunningState(behavior::Status state) { _runningState = state; }

    /// Whether the tree still runs and waits for this.
    bool isAwaited() const;

    engine::WeakPtr<QuiverVornManager> _manager;
    engine::WeakPtr<vorn::VornBehaviacTree> _fatherTree;

private:
    void end(behavior::Status state);

    behavior::Status _runningState = behavior::Status::Running;
};

class AsyncWaiter;

/// Keeps waiters alive that no tree waits for.
class AsyncWaiterContainer {
public:
    virtual ~AsyncWaiterContainer();

    size_t countWaiters() const { return _waiters.size(); }

private:
    friend class AsyncWaiter;

    std::vector<engine::RefPtr<AsyncWaiter>> _waiters;
};

/// Work after which the manager runs another tree. The manager holds it until its end.
class AsyncWaiter : public engine::Ref {
public:
    AsyncWaiter(QuiverVornManager* manager, std::string callbackTreeName);
    ~AsyncWaiter() override;

    /// The container holds this until its end.
    void addToContainer(AsyncWaiterContainer* container);
    /// Starts the work. It may end inside the call.
    virtual void run(QuiverErrorInfo& error) = 0;

    /// Only leaves the manager, if it holds this: no tree runs. This may be gone afterwards.
    void onEnd();

protected:
    /// The work is done: leaves the manager, which then runs the callback tree.
    void onCompleted();

private:
    friend class AsyncWaiterContainer;

    engine::WeakPtr<QuiverVornManager> _manager;
    AsyncWaiterContainer* _container = nullptr;  ///< While it holds this.
    std::string _callbackTreeName;
};

}  // namespace drovik
