/*
 * Steps a behavior tree for one agent and remembers between steps how far each node has come. The
 * nodes lie in one array, each followed directly by its subtree, so children are found by index
 * alone. `Agent::step` starts at node 0, and from there `stepNode` and the functions for the kinds
 * of nodes call each other down the tree. An action may reset or release the agent in the middle
 * of this, so `isStopped` is asked before each further node or method call.
 */
#include "behavior/Agent.h"

#include "behavior/Tree.h"
#include "behavior/Workspace.h"

namespace behavior {
namespace {

/// How far a node that runs has come.
struct Progress {
    bool running = false;
    int32_t place = 0;  ///< The child that runs, or the round of a loop.
    double until = 0;   ///< When a wait is over.
};

template <class Number>
bool compare(Number a, Comparison comparison, Number b) {
    return comparison == Comparison::Greater ? a > b : a >= b;
}

// Equality works for any two values. For an order both must be Int or both Float, as `std::get`
// throws otherwise.
bool compare(const Value& a, Comparison comparison, const Value& b) {
    if (comparison == Comparison::Equal) return a == b;
    if (comparison == Comparison::Unequal) return a != b;
    if (const auto* number = std::get_if<int32_t>(&a)) return compare(*number, comparison, std::get<int32_t>(b));
    return compare(std::get<float>(a), comparison, std::get<float>(b));
}

Status statusOf(bool success) {
    return success ? Status::Success : Status::Failure;
}

}  // namespace

/// A tree with an agent's place in it.
struct Agent::Run {
    // The parameter has been moved from by the time `progress` is made, hence `this->tree`. That
    // needs `tree` to be declared before `progress`.
    explicit Run(std::shared_ptr<const Tree> tree) : tree(std::move(tree)), progress(this->tree->nodes.size()) {}

    Status step(Agent& agent, double seconds);

    std::shared_ptr<const Tree> tree;
    std::vector<Progress> progress;
    bool stopped = false;

private:
    Status stepNode(uint32_t index);
    Status stepOnce(uint32_t index);
    Status stepChain(uint32_t index, Status goOn);
    Status stepParallel(uint32_t index);
    Status stepLoop(uint32_t index);
    Status wait(uint32_t index);

    /// The answer may lie in `storage`. Without meaning once the agent was stopped.
    const Value& evaluate(const Operand& operand, Value& storage);
    Value call(const Operand& operand);

    /// An agent that only its own step still holds counts as stopped.
    bool isStopped() const { return stopped || _agent->getReferenceCount() == 1; }
    // The index after the whole subtree: a node at 2 with size 3 covers 2 to 4, and its next
    // sibling is at 5.
    uint32_t next(uint32_t index) const { return index + tree->nodes[index].size; }

    Agent* _agent = nullptr;
    double _seconds = 0;
};

Status Agent::Run::step(Agent& agent, double seconds) {
    _agent = &agent;
    _seconds = seconds;
    const Status status = stepNode(0);
    return isStopped() ? Status::Invalid : status;
}

Status Agent::Run::stepNode(uint32_t index) {
    const Status status = isStopped() ? Status::Invalid : stepOnce(index);
    // Kept for the next step: a node that answered Running goes on there, any other starts anew.
    progress[index].running = status == Status::Running;
    return status;
}

Status Agent::Run::stepOnce(uint32_t index) {
    const TreeNode& node = tree->nodes[index];
    Value left, right;
    switch (node.kind) {
        case NodeKind::Action: {
            const Value& result = evaluate(node.operands[0], left);
            const Status* status = std::get_if<Status>(&result);
            // An action whose result is no `Status` has succeeded by having been called.
            return status ? *status : Status::Success;
        }
        case NodeKind::Condition: {
            const Value& result = evaluate(node.operands[0], left);
            // Once the agent is stopped, `call` gives an empty value, from which `std::get` would
            // throw.
            return isStopped() ? Status::Invalid : statusOf(std::get<bool>(result));
        }
        case NodeKind::Compare: {
            const Value& a = evaluate(node.operands[0], left);
            const Value& b = evaluate(node.operands[1], right);
            return isStopped() ? Status::Invalid : statusOf(compare(a, node.comparison, b));
        }
        case NodeKind::Set: {
            const Value& value = evaluate(node.operands[0], left);
            if (!isStopped()) node.property->write(*_agent, value);
            return Status::Success;
        }
        case NodeKind::Sequence:
            return stepChain(index, Status::Success);
        case NodeKind::Selector:
            return stepChain(index, Status::Failure);
        case NodeKind::Parallel:
            return stepParallel(index);
        case NodeKind::Loop:
            return stepLoop(index);
        case NodeKind::Wait:
            return wait(index);
    }
    return Status::Invalid;
}

/// Steps children in order as long as they answer `goOn`.
Status Agent::Run::stepChain(uint32_t index, Status goOn) {
    Progress& own = progress[index];
    // With children at 1, 2 and 5, a Running from 2 is stored in `place`, and the next step begins
    // at 2 without asking 1 again. A chain without children answers `goOn`.
    for (uint32_t child = own.running ? own.place : index + 1; child != next(index); child = next(child)) {
        const Status status = stepNode(child);
        own.place = static_cast<int32_t>(child);
        if (status != goOn) return status;
    }
    return goOn;
}

Status Agent::Run::stepParallel(uint32_t index) {
    const bool goesOn = progress[index].running;
    Status result = Status::Success;
    for (uint32_t child = index + 1; child != next(index); child = next(child)) {
        if (goesOn && !progress[child].running) continue;  // has succeeded
        const Status status = stepNode(child);
        if (status == Status::Running) {
            result = Status::Running;
        } else if (status != Status::Success) {
            // Gives up the siblings that still run, with everything below them. Otherwise they
            // would go on from their old places when the parallel node starts again.
            for (uint32_t i = index + 1; i != next(index); ++i) progress[i].running = false;
            return status;
        }
    }
    return result;
}

Status Agent::Run::stepLoop(uint32_t index) {
    const int32_t times = tree->nodes[index].times;
    Progress& own = progress[index];
    if (!own.running) own.place = 0;
    while (times < 0 || own.place < times) {
        const Status status = stepNode(index + 1);
        if (status != Status::Success) return status;
        // An endless loop does one round a step, since with a child that succeeds at once it would
        // never return. A counted loop does as many rounds as it can: with `times` 3 and a child
        // that runs in the third round, `place` stays 2 and the next step takes up that round.
        if (times < 0) return Status::Running;
        ++own.place;
    }
    return Status::Success;
}

Status Agent::Run::wait(uint32_t index) {
    Progress& own = progress[index];
    if (!own.running) {
        Value storage;
        const Value& duration = evaluate(tree->nodes[index].operands[0], storage);
        if (isStopped()) return Status::Invalid;
        // Counted from the time at which this step began. A wait of 1.5 begun at 10 still runs at
        // 11.4 and succeeds at 11.5; one of 0 succeeds at once.
        own.until = _seconds + std::get<float>(duration);
    }
    return _seconds < own.until ? Status::Running : Status::Success;
}

const Value& Agent::Run::evaluate(const Operand& operand, Value& storage) {
    // A method goes before a property, and a property before the constant, which is answered in
    // place without a copy.
    if (operand.method) return storage = call(operand);
    if (operand.property) return storage = operand.property->read(*_agent);
    return operand.constant;
}

Value Agent::Run::call(const Operand& operand) {
    std::array<Value, Method::MaxArguments> storage;
    std::array<const Value*, Method::MaxArguments> arguments;
    // Arguments may be calls themselves, so each gets its own storage, which has to last until the
    // method returns. There may be no more than `MaxArguments`.
    for (size_t i = 0; i < operand.arguments.size(); ++i) arguments[i] = &evaluate(operand.arguments[i], storage[i]);
    return isStopped() ? Value() : operand.method->call(*_agent, arguments.data());
}

Agent::Agent() = default;
Agent::~Agent() = default;

bool Agent::setTree(const std::string& path) {
    auto tree = _workspace->loadTree(path);
    if (!tree || tree->type != _type) return false;
    // Only now, when the new tree is known to fit, is the old one dropped. `reset` also marks its
    // run as stopped, in case a step of it is calling this.
    reset();
    _run = std::make_shared<Run>(std::move(tree));
    return true;
}

void Agent::reset() {
    if (_run) _run->stopped = true;
    _run.reset();
}

Status Agent::step() {
    if (_stepping) return Status::Running;
    if (!_run) return Status::Invalid;
    // Keeps the agent alive to the end of this function. It also holds one count itself, so a
    // count of 1 during the step means that all other owners have let go.
    const base::RefPtr<Agent> alive(this);
    // Keeps the run and its tree alive when an action calls `reset` or `setTree`.
    const auto run = _run;
    _stepping = true;
    const Status status = run->step(*this, _workspace->seconds());
    _stepping = false;
    return status;
}

}  // namespace behavior
