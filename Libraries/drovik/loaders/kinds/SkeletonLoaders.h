#pragma once

#include "drovik/loaders/NodeLoader.h"

namespace drovik {

/// "SkeletonAnimation"
class SkeletonAnimationLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

/// "SkeletonAnimation4", which differs in its node alone.
class SkeletonAnimation4Loader : public SkeletonAnimationLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
};

}  // namespace drovik
