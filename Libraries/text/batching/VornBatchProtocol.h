#pragma once

#include <string>

#include "engine/nodes/Node.h"

/// What texture batching knows of a node. An attachment, made on first use; a node without one has the defaults.
class VornBatchProtocol : public engine::Ref {
public:
    /// The root of a scene. Walks through a scene stop at the roots of scenes inside it.
    bool isRoot = false;

    /// The area whose merged pictures the node and all below it use. Kept only while batching is switched on.
    void setMergeID(const std::string& areaId);

    /// The nearest area from this node upwards; "" without any.
    static std::string getMergeID(const engine::Node* node);

private:
    std::string _mergeId;
};
