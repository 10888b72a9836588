// Where the icons of events stand on the map.

#include "events/ActivityManager.h"
#include "map/NodesList.h"

using engine::Node;

namespace {

// Built anew for each map rather than refilled; an empty anchor list gives a column without
// holders.
NodesList* makeColumn(const ActivityManager::Anchors& anchors) {
    NodesList* column = NodesList::create();
    for (Node* anchor : anchors) column->addHolder(anchor);
    return column;
}

const char* side(bool left) {
    return left ? "left" : "right";
}

}  // namespace

// `_hasAnchors` asks for at least one column anchor; a map node alone doesn't set it.
void ActivityManager::setPlaces(Node* mapNode, const Anchors& left, const Anchors& right) {
    _mapNode = mapNode;
    _leftList = makeColumn(left);
    _rightList = makeColumn(right);
    _hasAnchors = !left.empty() || !right.empty();
}

void ActivityManager::liftEntries() {
    // The nodes survive this because `_entries` still holds them, and the entries stay so that
    // `rebindMainViewAnchors` can place them again.
    for (const Entry& entry : _entries) entry.node->removeFromParent(false);
    setPlaces(nullptr, {}, {});
}

void ActivityManager::rebindMainViewAnchors(Node* mapNode, const Anchors& left, const Anchors& right) {
    liftEntries();
    setPlaces(mapNode, left, right);
    // Walks a copy, so the loop stays valid even if placing an icon changes `_entries`. An icon
    // that finds no room keeps its entry and gets another try on the next map.
    for (const Entry& entry : std::vector(_entries)) place(entry);
}

NodesList* ActivityManager::column(const std::string& position) const {
    return position == "left" ? _leftList.get() : position == "right" ? _rightList.get() : nullptr;
}

bool ActivityManager::canAddNewAct(const std::string& position) const {
    // Outside the columns there is no limit, so the answer is yes even when `_mapNode` is null and
    // `addActEntry` would fail.
    return !column(position) || column(position)->canAddItem();
}

bool ActivityManager::place(const Entry& entry) {
    if (NodesList* list = column(entry.position)) return list->addItem(entry.node.get(), entry.order);
    if (_mapNode) _mapNode->addChild(entry.node.get());
    return _mapNode != nullptr;
}

// A null node counts as done. An icon is recorded only once it has a place, so after a false the
// caller has to try again.
bool ActivityManager::addActEntry(Node* node, const std::string& position, int order) {
    if (!node) return true;
    const Entry entry{node, position, order};
    if (!place(entry)) return false;
    _entries.push_back(entry);
    return true;
}

// The position must be the one used for adding, since only that column hears of the removal.
void ActivityManager::forget(Node* node, const std::string& position) {
    if (NodesList* list = column(position)) list->itemRemoved(node);
    std::erase_if(_entries, [node](const Entry& entry) { return entry.node == node; });
}

void ActivityManager::rmActEntry(Node* node, const std::string& position) {
    if (!node) return;
    // The entry may hold the last reference, and the node is still needed after `forget`.
    const engine::RefPtr<Node> alive(node);
    forget(node, position);
    node->removeFromParent();
}

// ---- Icons that are kept

int ActivityManager::retainAEntry(Node* entry) {
    _retainedEntries.emplace_back(entry);
    return int(_retainedEntries.size());
}

Node* ActivityManager::retained(int id) const {
    // With two icons kept, id 2 reads index 1, while 0, 3 and negative ids give null. Checking `id
    // >= 1` first keeps a negative id from becoming a huge `size_t`.
    return id >= 1 && size_t(id) <= _retainedEntries.size() ? _retainedEntries[size_t(id) - 1].get() : nullptr;
}

bool ActivityManager::addAEntryRetained(int id, bool left, int order) {
    // The check matters because `addActEntry` would answer true for a null node.
    return retained(id) && addActEntry(retained(id), side(left), order);
}

void ActivityManager::rmEntryRetained(int id, bool left) {
    // The icon stays in `_retainedEntries`, so its id can be used to add it again.
    if (retained(id)) forget(retained(id), side(left));
}
