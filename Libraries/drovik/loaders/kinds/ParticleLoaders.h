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

/// Effects made of modules.
class RParticleSystemLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
    /// Here it is an integer like any other.
    void onHandlePropTypeIntegerLabeled(const PropertyPlace& place, int number) override;

protected:
    void onMissingPicture(const std::string& name) const override;
};

}  // namespace drovik
