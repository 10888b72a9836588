// Timelines from the request to the end, and who hears of it.
#include "drovik/timeline/VORNAnimationManager.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"

namespace drovik {
namespace {

/// Of events and completions on root nodes: other players leave them alone.
constexpr int EventTag = 1667457641;

/// Sums of delays may put an event a little behind the end of its timeline.
constexpr float Rounding = 0.001f;

}  // namespace

VORNAnimationManager::~VORNAnimationManager() {
    setAreaId("");
    if (engine::Node* root = getRootNode()) {
        stopEvents(_run);
        stopActionsOf(*root);
    }
    while (!_listeners.empty()) {  // one may end others
        VORNAnimationManagerDelegate* listener = _listeners.front();
        _listeners.erase(_listeners.begin());
        listener->animManagerReleased();
    }
}

// ---- Requests

void VORNAnimationManager::runAnimationsForSequenceIdTweenDuration(int id, float tween, AnimationCallback callback,
                                                                   VORNAnimationManagerDelegate* listener) {
    const engine::RefPtr<VORNAnimationManager> alive(this);
    if (listener) _listeners.push_back(listener);
    if (!replaceRun({id, getSequence(id), std::move(callback), listener})) return;
    if (_run.sequence && getRootNode())
        start(tween);
    else
        stopRunAndNodes();
}

void VORNAnimationManager::runAnimationsForSequenceNamedTweenDuration(std::string_view name, float tween,
                                                                      AnimationCallback callback) {
    const int id = getSequenceId(name);
    if (id != -1) runAnimationsForSequenceIdTweenDuration(id, tween, std::move(callback), nullptr);
}

void VORNAnimationManager::runAnimationsWithTag(int id, int tag) {
    _previousTag = std::exchange(_currentTag, tag);
    runAnimations(id, 0);
}

void VORNAnimationManager::stopAllNodeAction() {
    const engine::RefPtr<VORNAnimationManager> alive(this);
    _previousTag = _currentTag;
    stopRunAndNodes();
}

void VORNAnimationManager::stopRunAndNodes() {
    if (!replaceRun({})) return;
    for (const auto& node : getAnimatedNodes()) stopActionsOf(*node);
}

void VORNAnimationManager::refreshStatusOnFirstFream(int id, float tween) {
    const engine::RefPtr<VORNAnimationManager> alive(this);
    if (replaceRun({})) resetAllChildrenAnimtion(id, tween, false);
}

/// Ends the run before. False when somebody who heard of it has asked for something newer: then that has ended `next`
/// in its turn.
bool VORNAnimationManager::replaceRun(Run next) {
    const unsigned turn = ++_turn;
    const Run old = std::exchange(_run, std::move(next));
    stopEvents(old);
    tellStopped(old);
    return turn == _turn;
}

/// Whether somebody has asked for something newer since then, or removed the scene.
bool VORNAnimationManager::isOvertaken(unsigned turn) const {
    return turn != _turn || !getRootNode();
}

// ---- A run

void VORNAnimationManager::start(float tween) {
    const unsigned turn = _turn;
    resetAllChildrenAnimtion(_run.id, tween, true);
    if (isOvertaken(turn)) return;

    using ActionFor = engine::IntervalAction* (VORNAnimationManager::*)(VORNSequenceProperty&);
    const VORNSequence& sequence = *_run.sequence;
    const std::pair<VORNSequenceProperty*, ActionFor> channels[] = {
        {sequence.getCallbackChannel(), &VORNAnimationManager::actionForCallbackChannel},
        {sequence.getSoundChannel(), &VORNAnimationManager::actionForSoundChannel},
        {sequence.getWiseChannel(), &VORNAnimationManager::actionForWiseChannel},
        {sequence.getShakeChannel(), &VORNAnimationManager::actionForShakeChannel},
        {sequence.getShake2Channel(), &VORNAnimationManager::actionForShake2Channel},
    };
    for (const auto& [channel, actionFor] : channels) {
        engine::IntervalAction* action = channel ? (this->*actionFor)(*channel) : nullptr;
        if (!action) continue;
        _run.events.push_back(action);
        runOnRoot(action);
    }
    _run.completion = engine::Sequence::create(engine::Delay::create(sequence.getDuration() + tween),
                                               engine::Call::create([this] { sequenceCompleted(); }));
    runOnRoot(_run.completion.get());
}

void VORNAnimationManager::runOnRoot(engine::IntervalAction* action) {
    action->setTag(EventTag);
    getRootNode()->runAction(action);
}

void VORNAnimationManager::stopEvents(const Run& run) {
    engine::Node* root = getRootNode();
    if (!root) return;
    for (const auto& events : run.events) root->stopAction(events.get());
    root->stopAction(run.completion.get());
}

/// Lets all events happen that are due at the end. False when one of them has ended this run, or the scene.
bool VORNAnimationManager::finishEvents() {
    const engine::RefPtr<engine::IntervalAction> completion = _run.completion;
    const float end = _run.sequence->getDuration() + Rounding;
    for (const auto& link : std::vector(_run.events)) {
        const engine::RefPtr<engine::IntervalAction> events(link.get());
        if (events && events->getTarget()) events->runTo(std::min(events->getDuration(), end));
        if (!completion->getTarget()) return false;
    }
    return true;
}

void VORNAnimationManager::sequenceCompleted() {
    const engine::RefPtr<VORNAnimationManager> alive(this);
    if (!finishEvents()) return;
    const unsigned turn = _turn;
    const Run run = std::exchange(_run, {});
    _run.events = run.events;  // what lies behind the end still comes, unless another timeline starts before
    _lastCompletedName = run.sequence->getName();

    const int next = run.sequence->getChainedSequenceId();
    const bool playsNext = next != -1 && getSequence(next);
    tellCompleted(run, playsNext);
    if (!playsNext) return;
    if (turn == _turn)
        runAnimationsForSequenceIdTweenDuration(next, 0, run.callback, nullptr);
    else if (run.callback)
        run.callback(getRootNode(), Stopped);
}

std::string VORNAnimationManager::getRunningSequenceName() const {
    return _run.sequence ? _run.sequence->getName() : std::string();
}

// ---- Who hears of it

void VORNAnimationManager::setDelegate(VORNAnimationManagerDelegate* delegate) {
    _delegate = delegate;
    // The root holds this player; holding the root would keep both for ever.
    auto* object = dynamic_cast<engine::Ref*>(delegate);
    _delegateObject = object == getRootNode() ? nullptr : object;
}

VORNAnimationManagerDelegate* VORNAnimationManager::findDelegate() const {
    auto* root = dynamic_cast<VORNAnimationManagerDelegate*>(getRootNode());
    return root ? root : _delegate;
}

void VORNAnimationManager::removeListener(const VORNAnimationManagerDelegate* listener) {
    std::erase(_listeners, listener);
}

/// Whether the listener still waits; it does no longer afterwards.
bool VORNAnimationManager::takeListener(const VORNAnimationManagerDelegate* listener) {
    const auto found = std::ranges::find(_listeners, listener);
    if (found == _listeners.end()) return false;
    _listeners.erase(found);
    return true;
}

void VORNAnimationManager::tellStopped(const Run& run) {
    const engine::RefPtr<engine::Node> root(getRootNode());
    const std::string name = run.sequence ? run.sequence->getName() : std::string();
    const int tag = _previousTag;
    if (run.callback) run.callback(root.get(), Stopped);
    if (run.completion) {  // it had begun
        const engine::RefPtr<engine::Ref> held(_delegateObject);
        if (auto* delegate = findDelegate()) delegate->stopAnimationSequenceNamed(name, run.id, tag);
    }
    if (takeListener(run.listener)) run.listener->stopAnimationSequenceNamed(name, run.id, tag);
}

void VORNAnimationManager::tellCompleted(const Run& run, bool playsNext) {
    const engine::RefPtr<engine::Node> root(getRootNode());
    const std::string name = run.sequence->getName();
    const int tag = _currentTag;
    const auto tell = [&](VORNAnimationManagerDelegate& delegate) {
        if (playsNext) delegate.completedAnimationAndPlayNextSequenceNamed(name, run.id, tag);
        delegate.completedAnimationSequenceNamed(name, run.id, tag);
    };
    if (run.callback) run.callback(root.get(), playsNext ? CompletedPlayNext : Completed);
    const engine::RefPtr<engine::Ref> held(_delegateObject);
    if (auto* delegate = findDelegate()) tell(*delegate);
    if (takeListener(run.listener)) tell(*run.listener);
}

// ---- Other scenes' timelines

/// A node that heads a scene of its own runs that scene's events; they go on.
void VORNAnimationManager::stopActionsOf(engine::Node& node) {
    for (const auto& action : node.getRunningActions())
        if (action->getTag() != EventTag) node.stopAction(action.get());
}

}  // namespace drovik
