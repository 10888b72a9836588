/*
 * Checks the board model alone, without views: groups of gems, regions of empty cells, winning,
 * the growth and restoring of the strip, and its events. Boards are drawn as text and numbered row
 * by row from 0, with the slots of the strip after the last cell. Tests that depend on how far the
 * strip can grow first reset the global settings, which other tests share.
 */
#include <gmock/gmock.h>

#include "Boards.h"
#include "deruvo/data/GlobalConfig.h"

using namespace Vellora;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(Board, GroupsTouchAtCornersAndStopAtGemsThatCantMove) {
    BoardModel board;
    // Four columns, so 0, 2, 5 and 10 hold colour 2 and meet only at corners, through 5. Cell 11
    // also holds a 2, but wants it.
    board.initializeFromLevelData(boards::level({"1111", "1111", "1112"}, {"2.23", "3233", "3322"}));
    EXPECT_THAT(board.calculateConnectedGems(0), ElementsAre(0, 2, 5, 10));
    // A gem at home belongs to its own group alone, and to no other.
    EXPECT_THAT(board.calculateConnectedGems(11), ElementsAre(0, 2, 5, 10, 11));
    // Cell 5 is the only link between 0 and the others.
    board.setGemDisabled(5, true);
    EXPECT_THAT(board.calculateConnectedGems(0), ElementsAre(0));
    for (const int nothing : {1, -1, 999}) EXPECT_THAT(board.calculateConnectedGems(nothing), IsEmpty());
}

TEST(Board, TheStripIsOneLine) {
    GlobalConfig::resetToDefaults();
    BoardModel board;
    board.initializeFromLevelData(boards::level({"1"}, {"1"}));
    ASSERT_TRUE(board.tryExpandSlotOneRow());
    // Slots 0, 11 and 12. The last of the first row and the first of the second are neighbours,
    // while 0 and 12 are not, although one row lies beside the other.
    boards::fillSlots(board, "4..........44");
    const int first = board.getSlotIndex(0);
    EXPECT_THAT(board.calculateConnectedGems(first + 11), ElementsAre(first + 11, first + 12));
    EXPECT_THAT(board.calculateConnectedGems(first), ElementsAre(first));
}

TEST(Board, EmptyRegionsAreOfOneColour) {
    BoardModel board;
    board.initializeFromLevelData(boards::level({"112", "211", "1.1"}, {"..1", "1..", "..1"}));
    // Cell 6 is reached from 4 across a corner. Cells 2, 3 and 8 hold gems, and 7 wants no colour.
    EXPECT_THAT(board.calculateConnectedEmptyCells(0, 1), ElementsAre(0, 1, 4, 5, 6));
    EXPECT_THAT(board.calculateConnectedEmptyCells(0, 2), IsEmpty());
    EXPECT_THAT(board.calculateConnectedEmptyCells(2, 2), IsEmpty());
    EXPECT_THAT(board.calculateConnectedEmptyCells(board.getSlotIndex(0), 0), IsEmpty());
    EXPECT_THAT(board.getNineGridNeighbors(0), ElementsAre(0, 1, 3, 4));
}

TEST(Board, IsWonWhenEveryCellOfThePictureHoldsItsColour) {
    BoardModel board;
    board.initializeFromLevelData(boards::level({"1.2"}, {"1.1"}));
    EXPECT_FALSE(board.isAllGemsCorrectlyPlaced());
    // An empty cell that wants a colour counts as unsolved, just like a wrong gem. Cell 1 wants
    // none and never matters.
    board.removePiece(2);
    EXPECT_FALSE(board.isAllGemsCorrectlyPlaced());
    board.createGem(2, 0, 2);
    EXPECT_TRUE(board.isAllGemsCorrectlyPlaced());
}

TEST(Board, TheStripGrowsByRowAndByCell) {
    GlobalConfig::resetToDefaults();
    struct {
        int cellsFirst;
        bool rowFits;
        int capacity;
        bool anotherRowFits;
        bool anotherCellFits;
    } cases[] = {{0, true, 24, false, false}, {1, true, 25, false, false}, {12, false, 24, false, false}};
    // A row fits as long as the strip has fewer than 24 slots, even if it ends beyond them: 13 and
    // a row make 25. At 24 or more neither a row nor a cell fits.
    for (const auto& row : cases) {
        BoardModel board;
        board.initializeFromLevelData(boards::level({"1"}, {"1"}));
        for (int i = 0; i < row.cellsFirst; ++i) EXPECT_TRUE(board.tryExpandSlotOneCell());
        // New cells count for the capacity at once, but not as visually unlocked.
        EXPECT_EQ(board.getVisuallyUnlockedSlotCount(), 12);
        EXPECT_EQ(board.tryExpandSlotOneRow(), row.rowFits) << row.cellsFirst;
        EXPECT_EQ(board.getSlotCapacity(), row.capacity) << row.cellsFirst;
        EXPECT_EQ(board.tryExpandSlotOneRow(), row.anotherRowFits) << row.cellsFirst;
        EXPECT_EQ(board.tryExpandSlotOneCell(), row.anotherCellFits) << row.cellsFirst;
    }
}

TEST(Board, NoGemGoesToASlotThatIsStillOpening) {
    GlobalConfig::resetToDefaults();
    BoardModel board;
    board.initializeFromLevelData(boards::level({"1"}, {"1"}));
    boards::fillSlots(board, "111111111111");
    ASSERT_TRUE(board.tryExpandSlotOneCell());
    EXPECT_EQ(board.findLeftmostEmptySlot(), -1);
    // Slot 12 was already part of the capacity. Only now may a gem go there.
    board.setVisuallyUnlockedSlotCount(13);
    EXPECT_EQ(board.findLeftmostEmptySlot(), 12);
}

TEST(Board, ASavedStripOfAnySizeIsHarmless) {
    BoardModel board;
    board.initializeFromLevelData(boards::level({"12"}, {"21"}));
    // A negative size becomes 0, and the gems of the board are restored all the same.
    board.restoreBoardState({1, 2}, -5);
    EXPECT_EQ(board.getSlotCapacity(), 0);
    EXPECT_TRUE(board.isAllGemsCorrectlyPlaced());
    // The size is cut to 24. The first two values fill the board, the third goes to slot 0 and the
    // rest stay empty.
    board.restoreBoardState({2, 1, 7}, 1 << 30);
    EXPECT_EQ(board.getSlotCapacity(), 24);
    EXPECT_EQ(boards::slots(board), "7");
}

TEST(Board, HandlersMayComeAndGoDuringAnEvent) {
    BoardModel board;
    board.initializeFromLevelData(boards::level({"11"}, {"1."}));
    std::string heard;
    // Only the addresses matter, as keys for unsubscribing, so there must be three variables.
    const int one = 0, two = 0, three = 0;
    board.subscribeBoardStateChanged(&one, [&](const BoardStateChangedEvent&) {
        heard += "1";
        board.unsubscribe(&one);
        board.unsubscribe(&two);
        board.subscribeBoardStateChanged(&three, [&](const BoardStateChangedEvent&) { heard += "3"; });
        // True in the first call only, or the change made here would call the handlers without
        // end.
        if (heard.size() == 1) board.setGemDisabled(0, true);
    });
    board.subscribeBoardStateChanged(&two, [&](const BoardStateChangedEvent&) { heard += "2"; });
    board.movePiece(0, 1);
    EXPECT_EQ(heard, "13");
}
