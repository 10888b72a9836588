/*
 * Declares the loaders for plain sprites, nine-slice sprites and progress timers, which stand side
 * by side: each derives straight from NodeLoader and brings its own node and property table.
 */
#pragma once

#include "drovik/loaders/NodeLoader.h"

namespace drovik {

class SpriteLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class Scale9SpriteLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class ProgressTimerLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

}  // namespace drovik
