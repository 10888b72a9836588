#include "map/NodesList.h"

#include <algorithm>

NodesList* NodesList::create() {
    auto* list = new NodesList;
    list->autorelease();
    return list;
}

bool NodesList::addItem(engine::Node* node, int order) {
    if (!canAddItem()) return false;
    _items.push_back({node, order});
    refreshItems();
    return true;
}

void NodesList::itemRemoved(engine::Node* node) {
    const auto found = std::ranges::find(_items, node, &Item::node);
    if (found != _items.end()) _items.erase(found);
    refreshItems();
}

void NodesList::refreshItems() {
    _items.sort([](const Item& a, const Item& b) { return a.order < b.order; });
    auto holder = _holders.begin();
    for (const Item& item : _items) {
        if (holder == _holders.end()) return;
        const bool moves = item.node->getParent() != nullptr;
        (*holder++)->addChild(item.node);
        if (moves) item.node->setPosition(0, 0);
    }
}
