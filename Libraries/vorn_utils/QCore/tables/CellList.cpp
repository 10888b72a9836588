/*
 * Builds a flat list of cells from repeated groups and translates between cells and frames. Each
 * cell holds `count` frames, and frames are numbered from 0 across the whole list, so the lookups
 * walk the cells and add up or subtract their counts.
 */
#include "vorn_utils/QCore/tables/CellList.h"

#include <cstdlib>

namespace vornutils {

// Appends each group as often as the absolute value of `repeat`. With a limit of 5 and a group of
// 2 cells repeated 3 times, the list grows to 2, 4 and 6, and is then cut to 5.
void CellList::expandConfig() {
    for (const Group& group : cellGroups) {
        for (int i = 0; i < std::abs(group.repeat); ++i) {
            cellInfos->insert(cellInfos->end(), group.cells.begin(), group.cells.end());
            if (CellCount() < maxCellCount) continue;
            cellInfos->resize(size_t(std::max(maxCellCount, 0)));
            return;
        }
    }
}

engine::Size CellList::TableSize() const {
    if (cellInfos->empty()) return {};
    engine::Size size = info(0).size;
    for (int cell = 1; cell < CellCount(); ++cell) {
        (direction ? size.height : size.width) += direction ? info(cell).size.height : info(cell).size.width;
    }
    return size;
}

int CellList::FrameCount() const {
    int frames = 0;
    getGlobalIndexForFirstFrameInCell(CellCount(), frames);
    return frames;
}

// Tells how many cells it takes to hold so many frames: with counts 3 and 3, 4 frames need 2
// cells. Answers 0 when all cells together are too few.
int CellList::CellCount(int frames) const {
    for (int cell = 0; cell < CellCount(); ++cell) {
        frames -= info(cell).count;
        if (frames <= 0) return cell + 1;
    }
    return 0;
}

int CellList::FrameNeedCountForFullCell(int frames) const {
    int cell = 0, local = 0;
    if (!checkFrameExist(frames)) return 0;
    get_cell_and_localFrameIndex_by_globalFrameIndex(cell, local, frames);
    // With counts 3 and 3, frame 4 is at place 1 of the second cell, which leaves 2.
    return info(cell).count - local;
}

// Leaves `cell` and `local` untouched when the frame lies past the end, so callers must set them
// before.
void CellList::get_cell_and_localFrameIndex_by_globalFrameIndex(int& cell, int& local, int frame) const {
    for (int i = 0; i < CellCount(); frame -= info(i++).count) {
        if (frame >= info(i).count) continue;
        cell = i;
        local = frame;
        return;
    }
}

void CellList::getCellIndexByFrameGlobalIndex(int frame, int& cell) const {
    int local = 0;
    // The last cell is the answer for a frame past the end. The result counts from 1, and is 0 for
    // an empty list.
    cell = CellCount() - 1;
    get_cell_and_localFrameIndex_by_globalFrameIndex(cell, local, frame);
    ++cell;
}

void CellList::getGlobalIndexForFirstFrameInCell(int cell, int& first) const {
    first = 0;
    for (int i = 0; i < std::min(cell, CellCount()); ++i) first += info(i).count;
}

// Includes the cell itself: with widths of 10, cell 1 gives 20.
void CellList::getOffsetByCellGlobalIndex(int cell, float& offset) const {
    offset = 0;
    for (int i = 0; i <= std::min(cell, CellCount() - 1); ++i) offset += info(i).size.width;
}

void CellList::get_type_and_count_by_cellIdx(int cell, int& count, std::string& type) const {
    count = info(cell).count;
    type = info(cell).type;
}

void CellList::singleCycle(int last, const std::function<bool(int)>& step) {
    for (int index = 0; index <= last && step(index); ++index) {
    }
}

void CellList::mutiCycle(int period, const std::function<bool(int, int)>& step) {
    // `phase` runs from 0 to `period` inclusive, so 2 gives 0, 1, 2, 0 and so on. Only `step` can
    // end the loop.
    for (int phase = 0, count = 0; step(phase, count); ++count) phase = phase < period ? phase + 1 : 0;
}

}  // namespace vornutils
