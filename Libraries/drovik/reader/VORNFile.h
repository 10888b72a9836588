#pragma once

#include "engine/nodes/Node.h"

namespace drovik {

/// Stands for a scene inside another one while that one is read. The root of the inner scene then takes its place.
class VORNFile final : public engine::Node {
public:
    static VORNFile* create() { return engine::create<VORNFile>(); }

    engine::Node* getVORNFileNode() const { return _root.get(); }
    void setVORNFileNode(engine::Node* root) { _root = root; }

private:
    engine::RefPtr<engine::Node> _root;
};

}  // namespace drovik
