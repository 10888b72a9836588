#include <gtest/gtest.h>

#include "vorn_utils/QCore/tables/CellList.h"

using vornutils::CellList;

TEST(CellList, FramesAndCells) {
    CellList list;
    for (const int count : {3, 2, 4}) {
        list.ownCellInfos.push_back({.count = count, .type = "shelf", .size = {float(10 * count), 5}});
    }
    EXPECT_EQ(list.FrameCount(), 9);
    for (const auto& [frames, cells] : {std::pair(0, 1), {3, 1}, {4, 2}, {9, 3}, {10, 0}}) {
        EXPECT_EQ(list.CellCount(frames), cells) << frames;
    }
    for (const auto& [frames, missing] : {std::pair(4, 1), {5, 4}, {9, 0}}) {
        EXPECT_EQ(list.FrameNeedCountForFullCell(frames), missing) << frames;
    }
    int cell = -1, local = -1, first = 0;
    list.get_cell_and_localFrameIndex_by_globalFrameIndex(cell, local, 6);
    EXPECT_EQ(std::pair(cell, local), std::pair(2, 1));
    list.get_cell_and_localFrameIndex_by_globalFrameIndex(cell, local, 9);
    EXPECT_EQ(std::pair(cell, local), std::pair(2, 1)) << "beyond the end nothing changes";
    list.getGlobalIndexForFirstFrameInCell(2, first);
    EXPECT_EQ(first, 5);
    list.getCellIndexByFrameGlobalIndex(6, cell);
    EXPECT_EQ(cell, 3);
    list.getCellIndexByFrameGlobalIndex(4, cell);
    EXPECT_EQ(cell, 2);
    float offset = 0;
    list.getOffsetByCellGlobalIndex(1, offset);
    EXPECT_EQ(offset, 50);
    EXPECT_EQ(list.TableSize(), engine::Size(90, 5));
    list.direction = 1;
    EXPECT_EQ(list.TableSize(), engine::Size(30, 15));
}

TEST(CellList, GroupsRepeatUpToTheMost) {
    CellList list;
    list.cellGroups = {{.cells = {{.count = 1}, {.count = 2}}, .repeat = 3}};
    list.maxCellCount = 5;
    list.expandConfig();
    EXPECT_EQ(list.CellCount(), 5);
    EXPECT_EQ(list.FrameCount(), 7);
}
