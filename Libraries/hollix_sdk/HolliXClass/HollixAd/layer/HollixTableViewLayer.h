#pragma once

#include "engine/values/Containers.h"
#include "hollix_sdk/HolliXClass/HollixAd/HollixAd.h"
#include "hollix_sdk/HolliXClass/HollixAd/layer/HollixTableViewCell.h"

/// The strip of further games inside a house ad. A tap on one switches to its ad.
class HollixTableViewLayer : public engine::Layer,
                             public house_ads::SceneView,
                             public engine::TableViewDataSource,
                             public engine::TableViewDelegate {
public:
    static HollixTableViewLayer* create() { return engine::create<HollixTableViewLayer>(); }
    /// With its content. Null when the scene can't be built.
    static HollixTableViewLayer* Layer();

    /// Lets the icons of all other ads of the catalogue slide in. Without any the strip is hidden.
    void setContent();

    bool onAssignVORNMemberVariable(engine::Ref* target, Text name, engine::Node* node) override;
    void onEnter() override;
    void onExit() override;

    long numberOfCellsInTableView(engine::TableView*) override { return long(_cells.size()); }
    engine::Size cellSizeForTable(engine::TableView*) override { return _cellSize; }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

private:
    void buildCells();
    void buildTable();

    engine::WeakPtr<engine::Node> _nodeSlide;
    engine::WeakPtr<engine::TableView> _table;
    engine::Size _cellSize;
    engine::Vector<HollixTableViewCell> _cells;
    std::vector<IconCcbiPathData> _iconPaths;  ///< One for each cell.
};
