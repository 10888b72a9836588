#pragma once

#include "drovik/loaders/NodeLoader.h"

namespace drovik {

/// "CCLayer", and the base of loaders for layers of one's own.
class LayerLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class LayerColorLoader : public LayerLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class LayerGradientLoader : public LayerLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

/// "VORNFile": a scene inside the scene.
class VORNFileLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

}  // namespace drovik
