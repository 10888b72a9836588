#pragma once

#include <functional>
#include <memory>
#include <string>

#include "behavior/Tree.h"

namespace behavior {

/// Why a tree file can't be used, and in which line.
struct TreeProblem {
    int line = 0;
    std::string reason;
};

/// What a tree file refers to.
struct TreeSurroundings {
    /// Null when the type is unknown.
    std::function<const AgentType*(const std::string& name)> findType;
    /// The tree that a `subtree` node names; null when it doesn't load.
    std::function<std::shared_ptr<const Tree>(const std::string& name)> findTree;
};

/// Reads the text of a tree file. Throws a `TreeProblem`.
Tree readTree(const std::string& xml, const TreeSurroundings& surroundings);

}  // namespace behavior
