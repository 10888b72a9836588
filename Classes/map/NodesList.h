#pragma once

#include <list>
#include <vector>

#include "engine/nodes/Node.h"

/// Places on the map for the icons of events. Icons fill them from the first on, in their own order.
class NodesList : public engine::Ref {
public:
    static NodesList* create();

    void addHolder(engine::Node* holder) { _holders.push_back(holder); }

    bool canAddItem() const { return _items.size() < _holders.size(); }
    /// Lower orders come first. False when all places are taken.
    bool addItem(engine::Node* node, int order);
    /// The icons below it move up. The node itself is left alone.
    void itemRemoved(engine::Node* node);
    void clearItems() { _items.clear(); }
    void refreshItems();

private:
    struct Item {
        engine::Node* node;
        int order;
    };

    std::vector<engine::Node*> _holders;
    std::list<Item> _items;
};
