#include <gmock/gmock.h>

#include "Boards.h"
#include "deruvo/model/BoardPrioritySorter.h"
#include "deruvo/model/ForceInsertExecutor.h"
#include "deruvo/model/Moves.h"

using namespace Vellora;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::set<int> hold(BoardModel& board, int index) {
    const auto group = board.calculateConnectedGems(index);
    board.setGemsSelectedBatch(group);
    return group;
}

}  // namespace

TEST(Moves, TheNearestCellsComeFirst) {
    BoardModel board;
    board.initializeFromLevelData(boards::level(boards::Grid(6, "111111"), boards::Grid(6, "......")));
    const auto at = [&](int row, int col) { return board.rowColToIndex(row, col); };
    EXPECT_THAT(BoardPrioritySorter::sort(&board, {at(3, 1), at(5, 3), at(2, 4), at(3, 3)}, at(3, 3)),
                ElementsAre(at(3, 3), at(2, 4), at(5, 3), at(3, 1)));
}

TEST(Moves, AGroupFillsItsRegionAndTheRestStaysInHand) {
    BoardModel board;
    board.initializeFromLevelData(boards::level({"112", "222"}, {"..1", "111"}));
    auto held = hold(board, 2);
    EXPECT_THAT(moveGroupToBoard(board, held, 2, 5), IsEmpty());
    EXPECT_EQ(moveGroupToBoard(board, held, 2, 1).size(), 2u);
    EXPECT_THAT(boards::gems(board), ElementsAre("11.", "11."));
    EXPECT_THAT(held, ElementsAre(3, 4));
    EXPECT_EQ(board.getCell(3).state, PieceState::Selected);
}

TEST(Moves, GemsParkBesideTheirColour) {
    struct {
        const char* strip;
        const char* gems;
        const char* result;
        size_t moves;
        std::vector<MoveOp> shifts;  // By slot position.
    } cases[] = {
        {"1123", "1", "11123", 1, {{2, 3}, {3, 4}}},
        {"1123", "4", "11234", 1, {}},
        {"1123", "111", "1111123", 3, {{2, 5}, {3, 6}}},
        {".14", "44", "4144", 2, {}},  // The only 4 lies right of the gap, so the first goes into the gap.
        {"22222222221", "222", "222222222221", 1, {{10, 11}}},
        {"222222222222", "1", "222222222222", 0, {}},
    };
    for (const auto& row : cases) {
        BoardModel board;
        const std::string gems = row.gems;
        board.initializeFromLevelData(boards::level({std::string(gems.size(), '9')}, {gems}));
        boards::fillSlots(board, row.strip);
        auto held = hold(board, 0);
        const auto parking = moveGroupToSlots(board, held, 0);
        EXPECT_EQ(boards::slots(board), row.result) << row.strip << " + " << gems;
        EXPECT_EQ(parking.moves.size(), row.moves);
        EXPECT_EQ(held.size(), gems.size() - row.moves);
        std::vector<MoveOp> shifts = parking.shifts;
        for (auto& shift : shifts) shift = {board.getSlotPosition(shift.from), board.getSlotPosition(shift.to)};
        EXPECT_EQ(shifts, row.shifts) << row.strip << " + " << gems;
    }
}

TEST(Moves, GapsCloseAndHeldGemsStayHeld) {
    BoardModel board;
    board.initializeFromLevelData(boards::level({"1"}, {"1"}));
    boards::fillSlots(board, "1.2.3");
    auto held = hold(board, board.getSlotIndex(4));
    EXPECT_EQ(compactSlots(board, held).size(), 2u);
    EXPECT_EQ(boards::slots(board), "123");
    EXPECT_THAT(held, ElementsAre(board.getSlotIndex(2)));
    EXPECT_EQ(board.getSlotGem(2).state, PieceState::Selected);
    EXPECT_THAT(compactSlots(board, held), IsEmpty());
}

TEST(Moves, SortingStopsAtTheFirstGap) {
    for (const auto& [before, after] :
         std::map<std::string, std::string>{{"312.0", "123.0"}, {"221", "122"}, {"123", "123"}, {"", ""}}) {
        BoardModel board;
        board.initializeFromLevelData(boards::level({"1"}, {"1"}));
        boards::fillSlots(board, before);
        EXPECT_EQ(sortSlotsByColor(board).empty(), before == after) << before;
        EXPECT_EQ(boards::slots(board), after);
    }
}

TEST(Moves, AForcedGemFindsRoomForTheOneInItsWay) {
    struct {
        boards::Grid cells, gems;
        const char* slots;
        int color;
        boards::Grid result;
        const char* resultSlots;
    } cases[] = {
        {{"1234"}, {"2.1."}, "", 1, {"12.."}, ""},                          // To its own cell.
        {{"1334"}, {"2.1."}, "", 1, {"12.."}, ""},                          // To any free cell.
        {{"1234"}, {"2341"}, "", 1, {"134."}, "2"},                         // Into the strip.
        {{"1234"}, {"2341"}, "555555555555", 1, {"2341"}, "555555555555"},  // Nowhere.
        {{"1234"}, {"1..1"}, "", 1, {"1..1"}, ""},                          // It is there already.
        {{"1234"}, {"2..."}, "", 7, {"7..."}, ""},                          // Made, since there is none.
    };
    for (const auto& row : cases) {
        BoardModel board;
        board.initializeFromLevelData(boards::level(row.cells, row.gems));
        boards::fillSlots(board, row.slots);
        ForceInsertExecutor::execute(&board, row.color, 0);
        EXPECT_EQ(boards::gems(board), row.result);
        EXPECT_EQ(boards::slots(board), row.resultSlots);
    }
}
