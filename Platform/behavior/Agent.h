#pragma once

#include <memory>
#include <string>

#include "base/Ref.h"
#include "behavior/Value.h"

namespace behavior {

class AgentType;
class Workspace;

/// Runs one tree, step by step. `Workspace::makeAgent` makes agents of the classes that derive from this one.
///
/// An action may do what it likes with its own agent: reset it, give it another tree, or let it go. No further action
/// of the old tree runs then, and the step ends cleanly.
class Agent : public base::Ref {
public:
    Agent();
    ~Agent() override;

    /// Takes the tree in the file `path`.xml, to be run from its start. False when it doesn't load or is written for
    /// another type; the agent then keeps what it has.
    bool setTree(const std::string& path);

    /// Drops the tree.
    void reset();

    /// Goes as far as the tree gets without waiting. What runs is taken up where it stood; a tree that has ended starts
    /// anew. Invalid without a tree. Asked from inside a step of this agent, it does nothing and answers Running.
    Status step();

private:
    friend class Workspace;
    struct Run;

    Workspace* _workspace = nullptr;
    const AgentType* _type = nullptr;
    std::shared_ptr<Run> _run;
    bool _stepping = false;
};

}  // namespace behavior
