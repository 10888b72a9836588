/*
 * Declares the loaders for scroll views and table views; the table's loader builds on the other's
 * properties and brings a data source that hands out inner scenes as cells.
 */
#pragma once

#include "drovik/loaders/NodeLoader.h"
#include "engine/widgets/TableView.h"

namespace drovik {

class ScrollViewLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class TableViewLoader : public ScrollViewLoader {
public:
    /// Shows one inner scene in each of three cells. Lives with its table.
    class TableViewDataSource : public engine::TableViewDataSource, public engine::Ref {
    public:
        // The order of the calls sets the cell index. From the fourth node on they are kept but
        // not shown, as the table is told of three cells.
        void addNode(engine::Node* node) { _nodes.push_back(node); }

        engine::Size cellSizeForTable(engine::TableView* table) override { return {50, 50}; }
        engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
        long numberOfCellsInTableView(engine::TableView* table) override { return 3; }

    private:
        engine::Vector<engine::Node> _nodes;
    };

    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

}  // namespace drovik
