#include "drovik/script/waiters/TreeWaiters.h"

#include "drovik/script/QuiverVornManager.h"

namespace drovik {

using behavior::Status;
using vorn::VornBehaviacTree;

SubTreeWaiter::SubTreeWaiter(QuiverVornManager* manager, VornBehaviacTree* fatherTree, vorn::TreeArguments arguments,
                             std::string treeName, QuiverVornManager* target)
    : WaitableStateBase(manager, fatherTree),
      _arguments(std::move(arguments)),
      _treeName(std::move(treeName)),
      _target(target) {}

SubTreeWaiter::~SubTreeWaiter() {
    if (_subTree) _subTree->removeVornBehaviacTreeDelegate(this);
}

void SubTreeWaiter::run(QuiverErrorInfo&) {
    VornBehaviacTree* tree =
        _target ? _target->createBehaviacTree(_treeName, _arguments.bools, _arguments.texts) : nullptr;
    if (!tree) return setRunningState(Status::Failure);
    _subTree = tree;
    tree->addVornBehaviacTreeDelegate(this);
    tree->runBehaviacTree();
}

void SubTreeWaiter::onTreeRunningEnd(VornBehaviacTree*, int, const std::string&) {
    onSuccessEnd();
}

LoopWaiter::LoopWaiter(QuiverVornManager* manager, VornBehaviacTree* fatherTree, vorn::TreeArguments arguments,
                       std::string bodyName)
    : WaitableStateBase(manager, fatherTree), _arguments(std::move(arguments)), _bodyName(std::move(bodyName)) {}

LoopWaiter::~LoopWaiter() {
    if (_bodyTree) _bodyTree->removeVornBehaviacTreeDelegate(this);
}

void LoopWaiter::run(QuiverErrorInfo&) {
    runRounds();
}

void LoopWaiter::runRounds() {
    const engine::RefPtr<LoopWaiter> alive(this);
    _running = true;
    int rounds = 0;
    while (startRound(rounds++ < MaxRoundsAtOnce) && _roundEnded && isAwaited()) continue;
    _running = false;
}

/// False when there is no such tree.
bool LoopWaiter::startRound(bool atOnce) {
    ++_loopTimes;
    _roundEnded = false;
    VornBehaviacTree* body =
        _manager ? _manager->createBehaviacTree(_bodyName, _arguments.bools, _arguments.texts) : nullptr;
    if (!body) {
        setRunningState(Status::Failure);
        return false;
    }
    _bodyTree = body;
    body->addVornBehaviacTreeDelegate(this);
    body->setLoopWaiter(this, _loopTimes);
    atOnce ? body->runBehaviacTree() : body->runFromNextTick();
    return true;
}

void LoopWaiter::onTreeRunningEnd(VornBehaviacTree*, int, const std::string&) {
    _roundEnded = true;
    if (!_running) runRounds();
}

void LoopWaiter::onLoopEnd() {
    if (_bodyTree) _bodyTree->removeVornBehaviacTreeDelegate(this);
    onSuccessEnd();
}

}  // namespace drovik
