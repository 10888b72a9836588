/*
 * Carries the end of a lasting action back to the scripts: one kind of waiter stores a state and
 * lets its father tree step on, the other lives in a container until it ends and may then start a
 * callback tree.
 */
#include "drovik/script/Waiters.h"

#include <algorithm>

#include "drovik/script/QuiverVornManager.h"
#include "drovik/script/VornBehaviacTree.h"

namespace drovik {

WaitableStateBase::WaitableStateBase(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree)
    : _manager(manager), _fatherTree(fatherTree) {}

WaitableStateBase::~WaitableStateBase() = default;

bool WaitableStateBase::isAwaited() const {
    return _fatherTree && _fatherTree->isWaitingFor(this);
}

void WaitableStateBase::end(behavior::Status state) {
    // Stored first, since the tree may read it inside updateBySubTree().
    _runningState = state;
    if (_fatherTree) _fatherTree->updateBySubTree();
}

AsyncWaiterContainer::~AsyncWaiterContainer() = default;

void AsyncWaiterContainer::addWaiter(AsyncWaiter* waiter) {
    _waiters.push_back(waiter);
}

void AsyncWaiterContainer::removeWaiter(AsyncWaiter* waiter) {
    const auto found = std::find(_waiters.begin(), _waiters.end(), waiter);
    if (found == _waiters.end()) return;
    // Keeps the waiter alive until the vector is whole again, so that its destructor never runs in
    // the middle of erase().
    const engine::RefPtr<AsyncWaiter> last = std::move(*found);
    _waiters.erase(found);
}

AsyncWaiter::AsyncWaiter(QuiverVornManager* manager, std::string callbackTreeName)
    : _manager(manager), _callbackTreeName(std::move(callbackTreeName)) {}

AsyncWaiter::~AsyncWaiter() = default;

void AsyncWaiter::onEnd() {
    const engine::RefPtr<QuiverVornManager> manager(_manager.get());
    if (!manager) return;
    // Copied because removeWaiter() may free this object together with its name.
    const std::string tree = _callbackTreeName;
    manager->removeWaiter(this);  // this may be gone now
    if (!tree.empty()) manager->runBehaviacTree(tree);
}

void AsyncWaiter::onStopped() {
    if (_manager) _manager->removeWaiter(this);
}

}  // namespace drovik
