#pragma once

#include <functional>
#include <unordered_map>

#include "drovik/widgets/TableViewSmooth.h"
#include "engine/values/Containers.h"
#include "vorn_utils/QCore/tables/CellList.h"

namespace vornutils {

/// The rows of a `QUTableView`, made beforehand: each is a node that moves into whatever cell shows it.
///
/// It is the list's data source and delegate, is retained by neither, and must live longer than the list. Without
/// functions of their owner, there are as many rows as nodes, and they have no size.
class QUTableDataModel : public drovik::TableViewDataSourceSmooth,
                         public drovik::TableViewDelegateSmooth,
                         public CellList {
public:
    using Table = drovik::TableViewSmooth;

    /// Retained. Takes the place of the row's node.
    void insertCell(int index, engine::Node* node) { _cells[index] = node; }
    /// Null when there is none.
    engine::Node* getCell(int index) const { return engine::find(_cells, index); }
    void clear() { _cells.clear(); }
    void checkLegality() {}

    /// Whether lists and cells hand their opacity on. Lists look at it when they are made.
    void setCascadeOpacity(bool on) { _cascadeOpacity = on; }
    bool cascadeOpacity() const { return _cascadeOpacity; }

    // ---- What the owner may answer itself, or hear

    std::function<long(Table*)> numberOfCellsCallback;
    std::function<engine::Size(Table*)> cellSizeCallback;  ///< Of the largest row.
    std::function<engine::Size(Table*, long index)> cellSizeForIndexCallback;
    std::function<engine::TableViewCell*(Table*, long index)> cellAtIndexCallback;
    std::function<void(Table*, engine::TableViewCell*)> cellTouchedCallback;
    std::function<void(engine::ScrollView*)> didScrollCallback;

    engine::Size tableCellSizeForIndex(Table* table, long index) override;
    engine::Size cellSizeForTable(Table* table) override;
    engine::TableViewCell* tableCellAtIndex(Table* table, long index) override;
    long numberOfCellsInTableView(Table* table) override;
    void scrollViewDidScroll(engine::ScrollView* view) override;
    void tableCellTouched(Table* table, engine::TableViewCell* cell) override;

private:
    engine::Map<int, engine::Node> _cells;
    bool _cascadeOpacity = false;
};

}  // namespace vornutils
