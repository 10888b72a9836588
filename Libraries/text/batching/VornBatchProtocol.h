#pragma once

#include <string>

#include "engine/events/Listeners.h"
#include "engine/nodes/Node.h"

/// What texture batching knows of a node. An attachment, made on first use; a node without one has the defaults.
class VornBatchProtocol : public engine::Ref {
public:
    static VornBatchProtocol& of(engine::Node& node);
    ~VornBatchProtocol() override;

    /// The root of a scene. It hears when its area's pictures were merged, and lets all nodes below it show them, down
    /// to the roots of scenes inside it.
    bool isRoot = false;

    /// The area whose merged pictures the node and all below it use. Kept only while batching is switched on.
    void setMergeID(const std::string& areaId);

    /// The nearest area from this node upwards; "" without any.
    static std::string getMergeID(const engine::Node* node);

    /// Lets one node show the merged pictures and letters of an area.
    static void processNode(engine::Node* node, const std::string& areaId);

private:
    void recursiveProcessNode(engine::Node& node) const;
    void stopListening();

    engine::Node* _node = nullptr;  ///< Whom this belongs to.
    std::string _mergeId;
    engine::RefPtr<engine::CustomListener> _listener;
};
