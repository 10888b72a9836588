#include "drovik/script/waiters/Waiters.h"

#include <algorithm>

#include "drovik/script/QuiverVornManager.h"
#include "drovik/script/VornBehaviacTree.h"

namespace drovik {

WaitableStateBase::WaitableStateBase(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree)
    : _manager(manager), _fatherTree(fatherTree) {}

WaitableStateBase::~WaitableStateBase() = default;

void WaitableStateBase::setQuiverVornManager(QuiverVornManager* manager) {
    _manager = manager;
}

void WaitableStateBase::setFatherTree(vorn::VornBehaviacTree* tree) {
    _fatherTree = tree;
}

bool WaitableStateBase::isAwaited() const {
    return _fatherTree && _fatherTree->isWaitingFor(this);
}

void WaitableStateBase::end(behavior::Status state) {
    _runningState = state;
    if (_fatherTree) _fatherTree->updateBySubTree();
}

AsyncWaiterContainer::~AsyncWaiterContainer() {
    for (const auto& waiter : _waiters) waiter->_container = nullptr;
}

AsyncWaiter::AsyncWaiter(QuiverVornManager* manager, std::string callbackTreeName)
    : _manager(manager), _callbackTreeName(std::move(callbackTreeName)) {}

AsyncWaiter::~AsyncWaiter() = default;

void AsyncWaiter::addToContainer(AsyncWaiterContainer* container) {
    _container = container;
    container->_waiters.push_back(this);
}

void AsyncWaiter::onEnd() {
    const engine::RefPtr<AsyncWaiter> alive(this);
    if (auto* container = std::exchange(_container, nullptr)) std::erase(container->_waiters, alive);
}

void AsyncWaiter::onCompleted() {
    const engine::RefPtr<QuiverVornManager> manager(_manager.get());
    if (!manager) return;
    const std::string tree = _callbackTreeName;
    onEnd();
    if (!tree.empty()) manager->runBehaviacTree(tree);
}

}  // namespace drovik
