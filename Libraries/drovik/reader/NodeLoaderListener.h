#pragma once

namespace engine {
class Node;
}

namespace drovik {

class NodeLoader;

/// Hears that a node and all below it were built and bound. The node itself implements it, or whoever the reader was
/// given.
class NodeLoaderListener {
public:
    virtual ~NodeLoaderListener() = default;
    virtual void onNodeLoaded(engine::Node* node, NodeLoader* loader) = 0;
};

}  // namespace drovik
