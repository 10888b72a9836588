#pragma once

#include "vorn_utils/QCore/tables/QUTableDataModel.h"

namespace actlib {

/// The rows of a `VornTableView`: its base under the names that the events use.
class VornTableDataModel : public vornutils::QUTableDataModel {
public:
    using CellGroup = Group;

    decltype(didScrollCallback)& didScrollFunc = didScrollCallback;
    decltype(numberOfCellsCallback)& numberOfCellsFunc = numberOfCellsCallback;
    decltype(cellSizeCallback)& cellSizeForTableFunc = cellSizeCallback;
    decltype(cellSizeForIndexCallback)& cellSizeForIndexFunc = cellSizeForIndexCallback;
    decltype(cellAtIndexCallback)& cellAtIndexFunc = cellAtIndexCallback;
    decltype(cellTouchedCallback)& cellTouchedFunc = cellTouchedCallback;
    int& vertical = direction;

    /// The cell that holds the frame, not the one after it. Beyond the last frame, the number of cells.
    void getCellIndexByFrameGlobalIndex(int frame, int& cell) const {
        int local = 0;
        cell = CellCount();
        get_cell_and_localFrameIndex_by_globalFrameIndex(cell, local, frame);
    }
};

}  // namespace actlib
