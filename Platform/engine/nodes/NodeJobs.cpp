// A node's doors to the action manager and the scheduler.

#include "engine/actions/Action.h"
#include "engine/actions/ActionManager.h"
#include "engine/nodes/Component.h"
#include "engine/nodes/Node.h"

namespace engine {

Action* Node::runAction(Action* action) {
    // An action given to a node off the stage starts paused, whatever `_paused` says. Null starts
    // nothing and is handed back.
    if (action) ActionManager::get().addAction(action, this, !_running || _paused);
    return action;
}

void Node::stopAction(Action* action) {
    if (action) ActionManager::get().removeAction(action);
}

void Node::stopActionByTag(int tag) {
    ActionManager::get().removeActionByTag(tag, this);
}

void Node::stopAllActionsByTag(int tag) {
    ActionManager::get().removeAllActionsByTag(tag, this);
}

void Node::stopAllActions() {
    ActionManager::get().removeAllActionsFromTarget(this);
}

Action* Node::getActionByTag(int tag) const {
    return ActionManager::get().getActionByTag(tag, this);
}

std::vector<RefPtr<Action>> Node::getRunningActions() const {
    return ActionManager::get().getActions(this);
}

size_t Node::getNumberOfRunningActions() const {
    return ActionManager::get().getNumberOfRunningActions(this);
}

// ---- Jobs

void Node::scheduleUpdate(int priority) {
    // The job captures the bare node, so it must not outlive it. The same pointer is the target by
    // which unscheduleUpdate finds the job again.
    Scheduler::get().scheduleUpdate([this](float dt) { update(dt); }, this, priority, _paused);
}

void Node::unscheduleUpdate() {
    Scheduler::get().unscheduleUpdate(this);
}

void Node::schedule(Scheduler::Job job, std::string_view key, float interval) {
    // Node and key together name the job: isScheduled and unschedule pass the same pair.
    Scheduler::get().schedule(std::move(job), this, key, interval, _paused);
}

void Node::schedule(Scheduler::Job job, std::string_view key, const Scheduler::Timing& timing) {
    Scheduler::get().schedule(std::move(job), this, key, timing);
}

void Node::scheduleOnce(Scheduler::Job job, std::string_view key, float delay) {
    Scheduler::get().scheduleOnce(std::move(job), this, key, delay);
}

bool Node::isScheduled(std::string_view key) const {
    return Scheduler::get().isScheduled(this, key);
}

void Node::unschedule(std::string_view key) {
    Scheduler::get().unschedule(this, key);
}

void Node::unscheduleAllCallbacks() {
    Scheduler::get().unscheduleAll(this);
}

void Node::pause() {
    // Kept as well as passed on, because runAction, scheduleUpdate and addComponent read it for
    // what is started during the pause.
    _paused = true;
    Scheduler::get().pause(this);
    // Each component's update job has the component as its target, not the node, so the call above
    // does not reach it.
    forEachComponent([](Component& component) { Scheduler::get().pause(&component); });
    ActionManager::get().pauseTarget(this);
}

void Node::resume() {
    // Falls before the calls below, so that anything they set off already finds the node resumed.
    _paused = false;
    Scheduler::get().resume(this);
    ActionManager::get().resumeTarget(this);
    // The counterpart of the loop in pause(): addComponent registered these jobs under the
    // components' own pointers.
    forEachComponent([](Component& component) { Scheduler::get().resume(&component); });
}

}  // namespace engine
