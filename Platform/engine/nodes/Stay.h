#pragma once

#include "engine/nodes/Node.h"

namespace engine {

/// Holds a node while it calls others, who may take it off the stage:
///
///     const Stay stay(this);
///     if (_delegate) _delegate->didMove(this);
///     if (stay.hasEnded()) return;
class Stay {
public:
    explicit Stay(Node* node) : _node(node), _wasOnStage(node->isRunning()) {}
    /// The node has left the stage, and whoever stood behind it may be gone.
    bool hasEnded() const { return _wasOnStage && !_node->isRunning(); }

private:
    RefPtr<Node> _node;
    bool _wasOnStage;
};

}  // namespace engine
