/*
 * Loaders for menus, menu items and controls, where a loader takes over the properties of the one
 * it derives from. MenuItemLoader and ControlLoader leave createNode() pure and serve as bases for
 * the concrete loaders.
 */
#pragma once

#include "drovik/loaders/kinds/LayerLoaders.h"

namespace drovik {

// Adds no table of its own, so a menu takes the properties that LayerLoader lists.
class MenuLoader : public LayerLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
};

/// What all menu items know.
class MenuItemLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override = 0;
    const PropertyTable& getProperties() const override;
};

class MenuItemImageLoader : public MenuItemLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

/// What all controls know.
class ControlLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override = 0;
    const PropertyTable& getProperties() const override;
};

class ControlButtonLoader : public ControlLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

}  // namespace drovik
