/*
 * Keeps the running actions in a list and steps them frame by frame. addAction files an entry
 * under the node and starts the action; update gives the entries their turns and drops those that
 * are done. The ways of stopping all end in State::remove, which tells the action. An entry holds
 * its node only while it isn't paused.
 */
#include "engine/actions/ActionManager.h"

#include "base/Log.h"
#include "engine/actions/Action.h"
#include "engine/nodes/Node.h"
#include "engine/scheduler/Turns.h"

namespace engine {

namespace {

struct Entry : Turn<Entry> {
    RefPtr<Action> action;
    RefPtr<Node> node;  ///< Null while paused.
};

}  // namespace

struct ActionManager::State {
    Turns<Entry> actions;

    /// The first of a node's actions that fits, or null.
    template <class Condition>
    Entry* find(const Node* node, Condition fits) const {
        Entry* entry = actions.first(node);
        while (entry && !fits(*entry->action)) entry = entry->nextOfTarget;
        return entry;
    }

    Entry* findByTag(const Node* node, int tag) const {
        return find(node, [tag](const Action& action) { return action.getTag() == tag; });
    }

    // Dropping the pointer lets a paused node die; setting it again keeps the node alive while its
    // actions run. The caller needs its own hold on the node, as those of the entries may be the
    // last.
    void setPaused(Node* node, bool paused) {
        actions.setPaused(node, paused);
        for (Entry* entry = actions.first(node); entry; entry = entry->nextOfTarget)
            entry->node = paused ? nullptr : node;
    }

    // Takes null and answers false, which ends the loops that remove until nothing is found.
    bool remove(Entry* entry) {
        if (!entry) return false;
        actions.remove(*entry);
        // Both live until the action knows; then they may go, and whatever they held with them.
        const RefPtr<Node> node = std::move(entry->node);
        const RefPtr<Action> action = std::move(entry->action);
        action->stop();
        return true;
    }

    // The step may stop this very action, which empties the entry. The two copies keep action and
    // node alive until the turn is over.
    void takeTurn(Entry& entry, float dt) {
        const RefPtr<Action> action = entry.action;
        const RefPtr<Node> node = entry.node;
        action->step(dt);
        // If the step has stopped the action, the entry is removed already and must not be removed
        // again.
        if (!entry.removed && action->isDone()) remove(&entry);
    }
};

ActionManager& ActionManager::get() {
    // Never deleted, so destructors of static objects can still use it.
    static ActionManager& manager = *new ActionManager;
    return manager;
}

ActionManager::ActionManager() : _state(std::make_unique<State>()) {}

ActionManager::~ActionManager() {
    reset();
}

void ActionManager::addAction(Action* action, Node* target, bool paused) {
    if (!action || !target) return;
    // A target means that it runs: the start sets it and stop clears it. A second entry would have
    // to share the one target and elapsed time.
    if (action->getTarget()) {
        base::log::warning("action", "An action is started that runs already, on \"%s\"", target->getName().c_str());
        return;
    }
    Entry& entry = _state->actions.add(target, 0, paused);
    entry.action = action;
    if (!entry.paused) entry.node = target;
    // Comes last, so that code run by the start finds a complete entry.
    action->startWithTarget(target);
}

void ActionManager::removeAction(Action* action) {
    if (!action) return;
    // The action's own target tells whose entries to search.
    _state->remove(_state->find(action->getTarget(), [=](const Action& other) { return &other == action; }));
}

void ActionManager::removeActionByTag(int tag, const Node* target) {
    _state->remove(_state->findByTag(target, tag));
}

void ActionManager::removeAllActionsByTag(int tag, const Node* target) {
    // Searches from the front each time, because stopping an action can run code that changes the
    // list.
    while (_state->remove(_state->findByTag(target, tag))) {
    }
}

void ActionManager::removeAllActionsFromTarget(const Node* target) {
    while (_state->remove(_state->actions.first(target))) {
    }
}

void ActionManager::pauseTarget(Node* target) {
    _state->setPaused(target, true);
}

void ActionManager::resumeTarget(Node* target) {
    _state->setPaused(target, false);
}

Action* ActionManager::getActionByTag(int tag, const Node* target) const {
    const Entry* entry = _state->findByTag(target, tag);
    return entry ? entry->action.get() : nullptr;
}

// The result holds the actions, so a caller can stop some of them while walking through it.
std::vector<RefPtr<Action>> ActionManager::getActions(const Node* target) const {
    std::vector<RefPtr<Action>> result;
    for (Entry* entry = _state->actions.first(target); entry; entry = entry->nextOfTarget) {
        result.push_back(entry->action);
    }
    return result;
}

size_t ActionManager::getNumberOfRunningActions(const Node* target) const {
    return getActions(target).size();
}

void ActionManager::beginFrame() {
    _state->actions.beginFrame();
}

void ActionManager::update(float dt) {
    _state->actions.run([&](Entry& entry) { _state->takeTurn(entry, dt); });
}

void ActionManager::reset() {
    // Goes on until no entry is left, so it also stops what a stop has started meanwhile.
    while (_state->remove(_state->actions.any())) {
    }
}

}  // namespace engine
