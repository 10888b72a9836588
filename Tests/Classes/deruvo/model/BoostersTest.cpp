/*
 * Checks the plans of the broom, the magnet and the wand. Each skill works out a list of moves
 * from a board without changing it, and applyCommands() then carries them out. The first test
 * plays thousands of random boards and checks what must hold for all three, and the others use
 * small boards on which each rule can be followed by hand.
 */
#include <ctime>
#include <numeric>

#include <gmock/gmock.h>

#include "Boards.h"
#include "base/Chance.h"
#include "deruvo/model/boosters/BroomSkill.h"
#include "deruvo/model/boosters/MagnetSkill.h"
#include "deruvo/model/boosters/Shuffle.h"
#include "deruvo/model/boosters/WandSkill.h"

using namespace Vellora;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

/// A board of four colours with some gems out of place, in the strip, or locked.
void fillAtRandom(BoardModel& board) {
    const auto draw = [](int low, int high) { return int(base::chance::integer(low, high)); };
    const int rows = draw(2, 9), columns = draw(2, 9);
    boards::Grid cells(size_t(rows), std::string(size_t(columns), '.'));
    for (auto& row : cells)
        for (auto& cell : row) cell = draw(0, 9) == 0 ? '.' : char('1' + draw(0, 3));
    // The board starts solved and is then mixed by swaps, so there are as many gems of each colour
    // as cells that want it.
    board.initializeFromLevelData(boards::level(cells, cells));
    for (int i = draw(0, rows * columns); i > 0; --i)
        board.swapPieces(draw(0, rows * columns - 1), draw(0, rows * columns - 1));
    // Sends about one in three of the wrong gems to the strip, until its 12 slots are taken.
    for (int i = 0, slot = 0; i < rows * columns && slot < 12; ++i)
        if (board.getGemColor(i) >= 0 && board.getCell(i).state == PieceState::Wrong && draw(0, 2) == 0)
            board.movePiece(i, board.getSlotIndex(slot++));
    // Locks about one gem in ten, whether it lies right or wrong.
    for (int i = 0; i < rows * columns; ++i)
        if (board.isCellOccupied(i) && draw(0, 9) == 0) board.setGemDisabled(i, true);
}

// Without their order, two boards are equal if they hold the same gems, wherever these lie.
std::vector<int> sortedGems(const BoardModel& board) {
    auto gems = board.getGridData();
    std::sort(gems.begin(), gems.end());
    return gems;
}

}  // namespace

TEST(Boosters, LoseNoGemAndLeaveAloneWhatLiesRight) {
    // A fixed seed gives the same boards on each run, so a round that fails can be repeated.
    base::chance::seed(5);
    int uses[3] = {};
    for (int round = 0; round < 3000; ++round) {
        BoardModel board;
        fillAtRandom(board);
        const auto before = sortedGems(board);
        // Gems that lie right or are locked, by cell. No plan may change the colour there.
        std::map<int, int> fixed;
        for (int i = 0; i < board.getBoardCellCount(); ++i)
            if (board.getCell(i).state == PieceState::Correct || board.getCell(i).state == PieceState::Disabled)
                fixed[i] = board.getGemColor(i);

        const int booster = round % 3;
        const int target = int(base::chance::integer(0, board.getBoardCellCount() - 1));
        const auto plan = booster == 0   ? BroomSkill::calculate(board)
                          : booster == 1 ? MagnetSkill::calculate(board)
                                         : WandSkill::calculate(board, target);
        // Only the magnet is held to 12 moves. The others put in 0 and always pass.
        EXPECT_LE(booster == 1 ? plan.size() : 0, 12u);
        applyCommands(board, plan);
        uses[booster] += !plan.empty();

        ASSERT_EQ(sortedGems(board), before) << booster << " in round " << round;
        for (const auto& [index, color] : fixed) ASSERT_EQ(board.getGemColor(index), color) << booster;
        // Looked at after the whole plan: a move that promises a match must have left the right
        // colour in its cell. The wand and moves into the strip are exempt.
        for (const auto& command : plan)
            EXPECT_TRUE(!command.landsOnMatch || booster == 2 || board.isSlotIndex(command.toIndex) ||
                        board.getGemColor(command.toIndex) == board.getCellColor(command.toIndex));
        EXPECT_TRUE(booster != 0 || plan.empty() || boards::slots(board).empty());
    }
    // An empty plan passes nearly every check above, so each booster must have found work often
    // enough.
    for (const int count : uses) EXPECT_GT(count, 100);
}

TEST(Broom, MakesRoomOrDoesNothing) {
    // The moves include those that make way. In the second case the 2 goes from cell 0 to cell 1,
    // and then the 1 from the strip to cell 0.
    struct {
        boards::Grid cells, gems;
        const char* slots;
        size_t moves;
    } cases[] = {
        {{"1112"}, {"...2"}, "11", 2},  // Two of three free cells.
        {{"12"}, {"2."}, "1", 2},       // The 2 goes home first.
        {{"123"}, {"2.3"}, "11", 0},    // One 1 too many.
        {{"12"}, {"22"}, "1", 0},       // No room at all.
        {{"134"}, {"2.."}, "1", 2},     // The 2 goes anywhere.
        {{"12"}, {".."}, "", 0},
    };
    for (const auto& row : cases) {
        BoardModel board;
        board.initializeFromLevelData(boards::level(row.cells, row.gems));
        boards::fillSlots(board, row.slots);
        const auto plan = BroomSkill::calculate(board);
        ASSERT_THAT(plan, SizeIs(row.moves)) << row.cells[0] << " " << row.gems[0] << " + " << row.slots;
        applyCommands(board, plan);
        // All or nothing: either the strip ends up empty, or it keeps every gem.
        EXPECT_EQ(boards::slots(board), row.moves ? "" : row.slots);
    }
}

TEST(Magnet, SolvesWholeRingsUpToTwelveGems) {
    const auto count = [](const std::string& cells, const std::string& gems, const char* slots = "") {
        BoardModel board;
        board.initializeFromLevelData(boards::level({cells}, {gems}));
        boards::fillSlots(board, slots);
        return MagnetSkill::calculate(board).size();
    };
    EXPECT_EQ(count("12", "21"), 2u);
    // Nobody holds a 1, so the chain never closes into a ring and stays as it is.
    EXPECT_EQ(count("1234", "234."), 0u);
    // The characters after "9" go on counting, ":" being colour 10 and "=" 13. This ring has 13
    // gems, one more than allowed, and isn't solved in part.
    EXPECT_EQ(count("123456789:;<=", "23456789:;<=1"), 0u);
    EXPECT_EQ(count("123456789:;<", "23456789:;<1"), 12u);
    EXPECT_EQ(count("1", "0", "1"), 2u);  // The strip takes gems of colour 0.
}

TEST(Magnet, IsQuickOnALargeBoardWithoutARing) {
    LevelData level;
    level.rows = level.columns = 60;
    // 3600 cells in 40 colours make 90 of each, so every step of a chain has 90 ways to go on and
    // none leads back.
    for (int i = 0; i < 3600; ++i) {
        // Colour n lies on cells that want n - 1, and nobody wants the last colour.
        const int wanted = i % 40;
        level.cells.push_back({.col = i % 60, .row = i / 60, .cellColor = wanted, .gemColor = wanted + 1});
    }
    BoardModel board;
    board.initializeFromLevelData(level);
    const std::clock_t start = std::clock();  // other programs take none of this time
    EXPECT_THAT(MagnetSkill::calculate(board), IsEmpty());
    EXPECT_LT(std::clock() - start, CLOCKS_PER_SEC / 10);
}

TEST(Wand, ReachesSixBySixCells) {
    BoardModel board;
    board.initializeFromLevelData(boards::level(boards::Grid(10, "1111111111"), boards::Grid(10, "..........")));
    // The range goes three cells back and two forward in each direction: from row 5 and column 5
    // it covers 2 to 7, cells 22 to 77. The edges cut it, to 3 by 3 at cell 0 and 4 by 4 at cell
    // 99.
    EXPECT_THAT(WandSkill::getRange(board, 0), SizeIs(9));
    EXPECT_THAT(WandSkill::getRange(board, 99), SizeIs(16));
    const auto range = WandSkill::getRange(board, 55);
    EXPECT_THAT(range, SizeIs(36));
    EXPECT_EQ(range.front(), 22);
    EXPECT_EQ(range.back(), 77);
    EXPECT_THAT(WandSkill::getRange(board, -1), IsEmpty());
}

TEST(Wand, TakesFromTheStripThenFromAfar) {
    const std::string cells = "1222222222";
    struct {
        std::string gems;
        const char* slots;
        int source;
    } cases[] = {{"3222212221", "11", 11},
                 {"3222212221", "", 9},
                 {"3212222221", "", 9},
                 {"3212222222", "", 2},
                 {"3222222222", "", -1}};
    // Cell 0 wants a 1. With ten cells on the board, source 11 is the second slot, so the strip
    // gives its last gem first. Without a strip the farthest 1 is taken, 9 before 5 or 2, and one
    // within reach of the wand only if there is no other.
    for (const auto& row : cases) {
        BoardModel board;
        board.initializeFromLevelData(boards::level({cells}, {row.gems}));
        boards::fillSlots(board, row.slots);
        const auto plan = WandSkill::calculate(board, 0);
        EXPECT_EQ(plan.empty() ? -1 : plan[0].fromIndex, row.source) << row.gems;
    }
}
