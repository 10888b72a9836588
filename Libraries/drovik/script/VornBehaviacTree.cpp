/*
 * Steps a behaviour tree until it ends, tells the manager and the delegates, and keeps the one
 * waiter that the tree waits for. An action hands its waiter to await(), and the tree then polls
 * getWaitableState(). After that first poll, the waiter's end steps the tree at once through
 * updateBySubTree(). A tree that ends by itself does so in update(), while stop() ends it without
 * telling anyone. init() has to come first, since it supplies the manager, the name and the
 * observer.
 */
#include "drovik/script/VornBehaviacTree.h"

#include <algorithm>

#include "base/Log.h"
#include "drovik/script/QuiverTreeDebugObserver.h"
#include "drovik/script/QuiverVornManager.h"
#include "drovik/script/waiters/TreeWaiters.h"
#include "json/Value.h"

namespace vorn {

VornBehaviacTree::VornBehaviacTree() = default;
VornBehaviacTree::~VornBehaviacTree() = default;

void VornBehaviacTree::init(drovik::QuiverVornManager* manager, std::string treeName, TreeArguments arguments) {
    _manager = manager;
    _treeName = std::move(treeName);
    _fun = std::move(arguments);
    _observer = QuiverTreeDebugObserver::current;
}

void VornBehaviacTree::runFromNextTick() {
    if (_observer) _observer->treeStarted(_treeName);
    _running = true;
}

void VornBehaviacTree::runBehaviacTree() {
    runFromNextTick();
    // The count is shared by all trees and covers only this first step; later calls of update()
    // leave it alone.
    ++_nested;
    update();
    --_nested;
}

void VornBehaviacTree::update() {
    if (!_running) return;
    // Actions and delegates may drop the last reference to the tree or its scene, so both are held
    // until this call returns.
    const engine::RefPtr<VornBehaviacTree> alive(this);
    const engine::RefPtr<drovik::QuiverVornManager> manager(_manager.get());
    const Status status = step();
    // A stop() from inside step() has cleared _running, and then no end is told.
    if (!_running || status == Status::Running) return;

    if (_observer) _observer->treeEnded(_treeName, static_cast<int>(status), {});
    // Cleared before anyone is told, so that an update() from a listener returns at once.
    _running = false;
    if (manager) manager->onTreeRunEnd(static_cast<int>(status), _treeName);
    // Each delegate leaves the list before it is told, and the list is read afresh every round, so
    // a delegate may add or remove others meanwhile.
    while (!_delegates.empty()) {
        auto* delegate = _delegates.front();
        _delegates.erase(_delegates.begin());
        delegate->onTreeRunningEnd(this, static_cast<int>(status), _treeName);
    }
}

void VornBehaviacTree::stop() {
    _running = false;
    reset();
}

void VornBehaviacTree::removeVornBehaviacTreeDelegate(VornBehaviacTreeDelegate* delegate) {
    const auto found = std::find(_delegates.begin(), _delegates.end(), delegate);
    if (found != _delegates.end()) _delegates.erase(found);
}

bool VornBehaviacTree::isWaitingFor(const drovik::WaitableStateBase* waiter) const {
    return _running && _waitableState.get() == waiter;
}

void VornBehaviacTree::updateBySubTree() {
    if (_resumeOnWaiterEnd) update();
}

VornBehaviacTree::Status VornBehaviacTree::getWaitableState() {
    if (!_waitableState) return Status::Failure;
    const engine::RefPtr<drovik::WaitableStateBase> waiter = _waitableState;
    const Status state = waiter->getRunningState();
    _resumeOnWaiterEnd = true;
    // Dropped only if it is still the current waiter after the question. A waiter that failed
    // stays in place.
    if (state == Status::Success && _waitableState == waiter) setWaitableStateBase(nullptr);
    return state;
}

void VornBehaviacTree::await(drovik::WaitableStateBase* waiter, QuiverErrorInfo& error) {
    // Off until the tree asks. A waiter that ends inside run() thus only stores its result for the
    // first poll, and does not step a tree that is in the middle of its step.
    _resumeOnWaiterEnd = false;
    const engine::RefPtr<drovik::WaitableStateBase> alive(waiter);
    setWaitableStateBase(waiter);
    waiter->run(error);
}

void VornBehaviacTree::setLoopWaiter(drovik::LoopWaiter* waiter, int round) {
    _loopWaiter = waiter;
    _loopRound = round;
}

void VornBehaviacTree::onTreeStepStart(Text block) const {
    if (_observer) _observer->stepStarted(_treeName, block);
}

void VornBehaviacTree::processError(Text block, const QuiverErrorInfo& error) const {
    if (!_observer || error.type == QuiverErrorInfo::None) return;
    const json::Object report{
        {"treeName", _treeName}, {"blockId", block}, {"errorType", error.type}, {"errorDes", error.text}};
    _observer->errorReported(json::Value(report).toText());
}

float VornBehaviacTree::getLocalTreeFloat(Text name) {
    // A name that was never stored is reported and counts as 0, so the calling action still goes
    // on.
    if (const auto found = _localTreeFloats.find(name); found != _localTreeFloats.end()) return found->second;
    QuiverErrorInfo error;
    error.set(QuiverErrorInfo::Script, "数字临时变量[%s]没有被储存", name.c_str());
    processError("", error);
    return 0;
}

std::string VornBehaviacTree::getLocalTreeString(Text name) {
    if (const auto found = _localTreeStrings.find(name); found != _localTreeStrings.end()) return found->second;
    QuiverErrorInfo error;
    error.set(QuiverErrorInfo::Script, "字符串临时变量[%s]没有被储存", name.c_str());
    processError("", error);
    return {};
}

void VornBehaviacTree::LogMessage(Text text) {
    base::log::info("script", "%s", text.c_str());
}

}  // namespace vorn
