#pragma once

#include <memory>
#include <vector>

#include "engine/values/Ref.h"

namespace engine {

class Action;
class Node;

/// Steps all running actions once a frame, in the order in which they were started. `Node` has the doors to it.
///
/// An action holds its node while it can go on; while it is paused, for instance off stage, it ends with the node. What
/// is started during a frame takes its first step in the next one.
class ActionManager {
public:
    /// The program's own, made on first use. It outlives all static objects.
    static ActionManager& get();

    ActionManager();
    ~ActionManager();

    /// A running action is refused, with a log line.
    void addAction(Action* action, Node* target, bool paused);

    // Stopping drops the steps that are left, uncalled.
    void removeAction(Action* action);
    void removeActionByTag(int tag, const Node* target);
    void removeAllActionsByTag(int tag, const Node* target);
    void removeAllActionsFromTarget(const Node* target);

    void pauseTarget(Node* target);
    void resumeTarget(Node* target);

    Action* getActionByTag(int tag, const Node* target) const;
    std::vector<RefPtr<Action>> getActions(const Node* target) const;
    size_t getNumberOfRunningActions(const Node* target) const;

    // ---- The loop

    /// Comes before the frame's input: what is started from now on waits for the next frame.
    void beginFrame();
    void update(float dt);

    /// Stops all actions.
    void reset();

private:
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace engine
