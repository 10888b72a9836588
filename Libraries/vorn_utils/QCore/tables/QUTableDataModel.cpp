#include "vorn_utils/QCore/tables/QUTableDataModel.h"

#include "vorn_utils/QCore/tables/QUTableView.h"

namespace vornutils {

engine::Size QUTableDataModel::tableCellSizeForIndex(Table* table, long index) {
    return cellSizeForIndexCallback ? cellSizeForIndexCallback(table, index) : engine::Size();
}

engine::Size QUTableDataModel::cellSizeForTable(Table* table) {
    return cellSizeCallback ? cellSizeCallback(table) : engine::Size();
}

long QUTableDataModel::numberOfCellsInTableView(Table* table) {
    return numberOfCellsCallback ? numberOfCellsCallback(table) : long(_cells.size());
}

engine::TableViewCell* QUTableDataModel::tableCellAtIndex(Table* table, long index) {
    if (cellAtIndexCallback) return cellAtIndexCallback(table, index);
    engine::TableViewCell* cell = table->dequeueCell();
    if (cell) {
        cell->removeAllChildrenWithCleanup(false);
    } else {
        cell = engine::TableViewCell::create();
    }
    if (engine::Node* row = getCell(int(index))) {
        row->removeFromParent(false);
        cell->addChild(row);
        cell->setLocalZOrder(row->getLocalZOrder());
    }
    cell->setCascadeOpacityEnabled(_cascadeOpacity);
    return cell;
}

void QUTableDataModel::scrollViewDidScroll(engine::ScrollView* view) {
    auto* table = dynamic_cast<QUTableView*>(view);
    if (table && dynamic_cast<QUTableDataModel*>(table->getDataSource())) table->passEnds();
    if (const auto callback = didScrollCallback) callback(view);
}

void QUTableDataModel::tableCellTouched(Table* table, engine::TableViewCell* cell) {
    if (const auto callback = cellTouchedCallback) callback(table, cell);
}

}  // namespace vornutils
