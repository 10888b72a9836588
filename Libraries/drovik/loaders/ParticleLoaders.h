#pragma once

#include "drovik/loaders/NodeLoader.h"

namespace drovik {

/// What all quad particle systems know, but for their picture.
class ParticleNodeLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override = 0;
    const PropertyTable& getProperties() const override;
};

class ParticleSystemQuadLoader : public ParticleNodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

}  // namespace drovik
