#pragma once

#include <vector>

#include "behavior/AgentType.h"

namespace behavior {

/// Where a value comes from: a constant, a property of the agent, or the result of an action.
struct Operand {
    Type type = Type::None;
    Value constant;
    const Property* property = nullptr;
    const Method* method = nullptr;
    std::vector<Operand> arguments;  ///< Of the method.
};

enum class NodeKind : uint8_t { Action, Condition, Compare, Set, Sequence, Selector, Parallel, Loop, Wait };

enum class Comparison : uint8_t { Equal, Unequal, Greater, GreaterOrEqual };

struct TreeNode {
    NodeKind kind;
    Comparison comparison = Comparison::Equal;
    uint32_t size = 1;                   ///< Nodes in this one's subtree, itself included.
    int32_t times = -1;                  ///< Rounds of a loop; negative means for ever.
    std::vector<Operand> operands = {};  ///< The call, the two sides of a comparison, the value to set, the seconds.
    const Property* property = nullptr;  ///< The one to set.
};

/// A tree file as it is run. Never changes, so all agents share it.
///
/// Nodes stand in the order of the file, each followed by its children.
struct Tree {
    const AgentType* type = nullptr;
    std::vector<TreeNode> nodes;
    uint32_t depth = 0;
};

}  // namespace behavior
