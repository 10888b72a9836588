/*
 * Creates scroll views and table views and sets them up from scene values. A scroll view shows one
 * inner scene as its container. A table view gets its content from a data source instead:
 * createNode attaches an empty one, the "tableviewVornFile" row fills it with inner scenes, and a
 * reload makes the table ask for its cells.
 */
#include "drovik/loaders/kinds/ScrollLoaders.h"

namespace drovik {

using namespace VORNNodeProperty;
using engine::ScrollView, engine::TableView;

engine::Node* ScrollViewLoader::createNode(engine::Node*, VORNReader*) {
    return ScrollView::create();
}

const PropertyTable& ScrollViewLoader::getProperties() const {
    static const PropertyTable table(
        &NodeLoader::getProperties(),
        {
            {Size, "contentSize", [](ScrollView& view, engine::Size size) { view.setViewSize(size); }},
            {Check, "clipsToBounds", &ScrollView::setClippingToBounds},
            {Check, "bounces", &ScrollView::setBounceable},
            {VornFile, "container",
             [](ScrollView& view, engine::Node* root) {
                 // The container goes in first, so that the inset is worked out with the new one.
                 view.setContainer(root);
                 view.updateInset();
             }},
            {Float, "scale", [](ScrollView& view, float scale) { view.setScale(scale); }},
            {IntegerLabeled, "direction",
             [](ScrollView& view, int direction) { view.setDirection(ScrollView::Direction(direction)); }},
        });
    return table;
}

/// A cell that is used again shows the node of its new index and nothing else.
engine::TableViewCell* TableViewLoader::TableViewDataSource::tableCellAtIndex(TableView* table, long index) {
    engine::TableViewCell* cell = table->dequeueCell();
    if (!cell) cell = engine::TableViewCell::create();
    cell->setIdx(index);
    cell->removeAllChildrenWithCleanup(false);
    // With a single scene, cell 0 shows it and cells 1 and 2 stay empty.
    if (index >= 0 && size_t(index) < _nodes.size()) {
        engine::Node* node = _nodes[index].get();
        // The node may still sit in another cell, and it can have one parent at a time.
        node->removeFromParent(false);
        cell->addChild(node);
    }
    return cell;
}

engine::Node* TableViewLoader::createNode(engine::Node*, VORNReader*) {
    const auto source = engine::make<TableViewDataSource>();
    TableView* table = TableView::create(source.get(), {200, 200});
    // The local reference ends with this function; the attachment ties the source to the table.
    table->setAttachment<TableViewDataSource>(source.get());
    return table;
}

const PropertyTable& TableViewLoader::getProperties() const {
    static const PropertyTable table(
        &ScrollViewLoader::getProperties(),
        {
            {VornFile, "container", [](TableView&, engine::Node*) {}},
            {TableviewVornFile, "tableviewVornFile",
             [](TableView& table, const engine::Vector<engine::Node>& roots) {
                 auto* source = dynamic_cast<TableViewDataSource*>(table.getDataSource());
                 if (!source) return;
                 // Missing roots leave no gap: the second of two scenes moves up to cell 0 if the
                 // first is null.
                 for (const auto& root : roots)
                     if (root) source->addNode(root.get());
                 table.reloadData();
             }},
            {IntegerLabeled, "vordering",
             [](TableView& table, int order) { table.setVerticalFillOrder(TableView::VerticalFillOrder(order)); }},
        });
    return table;
}

}  // namespace drovik
