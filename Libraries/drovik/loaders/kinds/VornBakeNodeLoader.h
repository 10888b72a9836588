#pragma once

#include "drovik/loaders/NodeLoader.h"

namespace drovik {

/// "VornBakeNode", which steps from the start.
class VornBakeNodeLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

}  // namespace drovik
