#pragma once

#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/values/Geometry.h"

namespace vornutils {

/// Describes a table whose cells hold several frames each, such as a shelf with three places. Cells and frames are
/// counted from 0, frames across all cells.
class CellList {
public:
    struct CellInfo {
        int count = 0;  ///< Frames in this cell.
        std::string type;
        engine::Size size;
        std::string ccb;                                                  ///< Its scene file.
        std::unordered_map<std::string, std::string> params, properties;  ///< For the owner. Events use the second.
    };

    /// Cells that come several times in a row.
    struct Group {
        std::vector<CellInfo> cells;
        int repeat = 0;
    };

    CellList() = default;
    CellList(const CellList&) = delete;
    CellList& operator=(const CellList&) = delete;

    std::vector<Group> cellGroups;
    int maxCellCount = 0;
    int direction = 0;  ///< 0 is a row, else a column.
    std::vector<CellInfo> ownCellInfos;
    std::vector<CellInfo>* cellInfos = &ownCellInfos;  ///< The list that everything below reads.

    /// Appends the groups, up to `maxCellCount` cells in all.
    void expandConfig();

    /// Sizes add up along the direction; across it the first cell counts.
    engine::Size TableSize() const;
    int FrameCount() const;
    int CellCount() const { return int(cellInfos->size()); }
    /// How many cells so many frames fill, the last perhaps in part; 0 when there are fewer frames.
    int CellCount(int frames) const;
    bool checkCellExist(int cell) const { return cell < CellCount(); }
    bool checkFrameExist(int frame) const { return frame < FrameCount(); }

    /// How many frames are missing to fill the cell at which so many end; 0 at the end of the list.
    int FrameNeedCountForFullCell(int frames) const;

    /// Outputs stay as they are when the frame is beyond the last cell.
    void get_cell_and_localFrameIndex_by_globalFrameIndex(int& cell, int& local, int frame) const;
    /// The place after the cell that holds the frame, or after the last one.
    void getCellIndexByFrameGlobalIndex(int frame, int& cell) const;
    void getGlobalIndexForFirstFrameInCell(int cell, int& first) const;
    /// Where the cell ends, along a row.
    void getOffsetByCellGlobalIndex(int cell, float& offset) const;

    // ---- The cell must exist.

    void getCellWidth(int cell, float& width) const { width = info(cell).size.width; }
    void get_type_and_count_by_cellIdx(int cell, int& count, std::string& type) const;
    std::string getCellCCB(int cell) const { return info(cell).ccb; }

    /// Calls `step` with 0 to `last` until it answers false.
    static void singleCycle(int last, const std::function<bool(int)>& step);
    /// Calls `step` with a phase, from 0 to `period` over and over, and the number of the call, until it answers false.
    static void mutiCycle(int period, const std::function<bool(int, int)>& step);

private:
    const CellInfo& info(int cell) const { return (*cellInfos)[size_t(cell)]; }
};

}  // namespace vornutils
