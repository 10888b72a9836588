/*
 * Plays levels on a running game and checks its rules for blocks, for areas against the clock and
 * for the guide of the first level. The fixture adds shortcuts to the model and a way to solve a
 * time area without touches. Game time passes in frames() and seconds(), so a test lets enough of
 * it go by before it looks at what an animation leads to. Several tests leave a level and play it
 * again, to see what was kept.
 */
#include <fstream>

#include "GameStage.h"
#include "deruvo/controllers/interfaces/IGameHUDController.h"
#include "deruvo/controllers/interfaces/ITutorialView.h"
#include "deruvo/flow/GameRuleHelper.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/CoinModel.h"
#include "deruvo/model/GameModel.h"
#include "deruvo/model/StorageModel.h"

using namespace Vellora;

namespace {

struct RulesTest : GameStage {
    IGameModel& model() { return *shell->game().getModel(); }
    int coins() { return model().getCoinModel()->getCoins(); }
    int currentBlock() { return model().getStorageModel()->getCurrentBlockIndex(); }

    // Takes the first cell of a time area that wants a colour. The search has no end of its own,
    // so the level must have such a cell.
    int areaCell() {
        int cell = 0;
        while (!shell->board().getCell(cell).inTimeChallengeArea || shell->board().getCellColor(cell) < 0) ++cell;
        return cell;
    }

    /// Brings home every gem of the area, in exchange for those that lie there.
    void fillArea() {
        BoardModel& board = shell->board();
        // A cell that wants a colour and holds another one, or none.
        const auto isWrong = [&](int i) {
            return board.getCellColor(i) >= 0 && board.getGemColor(i) != board.getCellColor(i);
        };
        // The inner search also runs over the strip, since getCellCount() goes beyond the cells of
        // the board. A partner must itself be wrong or lie in a slot, so no gem is taken from a
        // cell where it is right. isWrong(i) is asked again before each step, which ends the
        // search after the swap that helps.
        for (int i = 0; i < board.getBoardCellCount(); ++i)
            for (int other = 0; board.getCell(i).inTimeChallengeArea && isWrong(i) && other < board.getCellCount();
                 ++other)
                if (board.getGemColor(other) == board.getCellColor(i) && (isWrong(other) || board.isSlotIndex(other)))
                    board.swapPieces(i, other);
    }
};

// ---- Blocks

TEST_F(RulesTest, BlocksOpenOneAfterAnother) {
    shell->play(13);
    // Judges a block by its first cell that holds a gem. A block without gems counts as open.
    const auto isLocked = [this](int block) {
        for (int i = 0; i < shell->board().getBoardCellCount(); ++i)
            if (shell->board().getCell(i).blockId == block && shell->board().isCellOccupied(i))
                return shell->board().getCell(i).state == PieceState::Disabled;
        return false;
    };
    EXPECT_EQ(isLocked(1), false);
    EXPECT_EQ(isLocked(2), true);
    while (currentBlock() == 1) playOn(1);
    EXPECT_EQ(isLocked(2), true);  // Until the camera is there.
    seconds(3.5f);
    EXPECT_EQ(isLocked(2), false);
    EXPECT_EQ(isLocked(3), true);

    // The current block must outlast leaving: on return the second one is open at once, with no
    // wait for the camera.
    shell->leave();
    shell->play(13);
    EXPECT_EQ(currentBlock(), 2);
    EXPECT_EQ(isLocked(2), false);
    playOn();
    EXPECT_TRUE(shell->game().isGameEnded());
}

TEST_F(RulesTest, ABoardThatIsOlderThanItsBlocksCanBeFinished) {
    shell->play(13);
    while (currentBlock() == 1) playOn(1);
    seconds(3);
    // Set back just before leaving, so that the index says 1 while the gems of block 1 are all
    // home. On return the game has to move on to 2 by itself.
    model().getStorageModel()->setCurrentBlockIndex(1);
    shell->leave();
    shell->play(13);
    EXPECT_EQ(currentBlock(), 2);  // Nothing is left to do in the first.

    BoardModel& board = shell->board();
    // Finds a cell of the block whose gem is wrong and not of the colour notOf, or -1. With -1 as
    // notOf it passes over cells without a gem.
    const auto findWrong = [&](int block, int notOf) {
        for (int i = 0; i < board.getBoardCellCount(); ++i)
            if (board.getCell(i).blockId == block && board.getCellColor(i) >= 0 &&
                board.getGemColor(i) != board.getCellColor(i) && board.getGemColor(i) != notOf)
                return i;
        return -1;
    };
    const int gem = findWrong(2, -1);
    // Two different colours change places between blocks 2 and 3, so neither block can be finished
    // from its own gems alone.
    board.swapPieces(gem, findWrong(3, board.getGemColor(gem)));
    shell->leave();
    shell->play(13);
    // Without a finger, since the camera shows one block at a time.
    IBoardController& controller = *shell->game().getBoardController();
    // Gives up after 9000 frames, which are 150 seconds at 60 a second. A gem is touched only when
    // none is in flight.
    for (int i = 0; i < 9000 && !shell->game().isGameEnded(); ++i) {
        const int next = controller.hasInFlightGems() ? -1 : levels::nextTap(board);
        if (next >= 0) controller.handleGemInteraction({next});
        frames();
    }
    EXPECT_TRUE(shell->game().isGameEnded());
}

TEST_F(RulesTest, GemsThatLieRightAreRightOnceTheirBlockOpens) {
    shell->play(13);
    BoardModel& board = shell->board();
    GameRuleHelper::Blocks blocks;
    for (int i = 0; i < board.getBoardCellCount(); ++i) blocks[board.getCell(i).blockId].push_back(i);
    GameRuleHelper::unlockBlock(&model(), nullptr, blocks, 3, false);
    // Checks one direction only: a gem of the right colour must be marked Correct. Empty cells and
    // wrong gems pass.
    for (const int i : blocks[3]) {
        const bool isRight = board.getGemColor(i) >= 0 && board.getGemColor(i) == board.getCellColor(i);
        EXPECT_TRUE(!isRight || board.getCell(i).state == PieceState::Correct) << i;
    }
}

TEST_F(RulesTest, BlocksThatAreRightOrMissingArePassedAndOpened) {
    // Each column is a block: 1, 2 and 9. Column 0 wants 2 and 3 but holds 3 and 2, column 1 is
    // right from the start, and column 2 is wrong like the first.
    std::ofstream(dataFolder() + "/layout.json") << R"({"row": 2, "column": 3, "layers": [
        {"name": "", "type": "celllayer",      "data": [2, 2, 2, 3, 3, 3]},
        {"name": "", "type": "stonelayer",     "data": [3, 2, 3, 2, 3, 2]},
        {"name": "", "type": "partitionlayer", "data": [1, 2, 9, 1, 2, 9]}]})";
    const std::string file = dataFolder() + "/level.json";
    std::ofstream(file) << R"({"基本信息": {"布局文件ID": ")" << dataFolder() << R"(/layout.json"}})";
    ASSERT_TRUE(shell->play(file, 30));
    seconds(2);
    // Cells 0 and 3 are the whole of block 1, so this one swap solves it. Block 2 is already right
    // and 3 to 8 don't exist, which makes 9 the next.
    shell->board().swapPieces(0, 3);
    EXPECT_EQ(currentBlock(), 9);
    seconds(3.5f);
    EXPECT_EQ(shell->board().getCell(1).state, PieceState::Correct);
    EXPECT_EQ(shell->board().getCell(2).state, PieceState::Wrong);
}

TEST_F(RulesTest, TheBoardGlidesToRestWhenItsLastBlockIsWon) {
    shell->play(13);
    playOn();
    ASSERT_TRUE(shell->game().isGameEnded());
    const engine::Node& grid = *view().getBoardView()->getGridRoot();
    // The longest way that the grid moves within one frame, over five seconds. A jump at the end
    // would show up here, however short it is.
    float largestStep = 0;
    for (int i = 0; i < 5 * 60; ++i) {
        const tests::Vec2 before = grid.getPositionIn(nullptr);
        frames();
        largestStep = std::max(largestStep, before.distance(grid.getPositionIn(nullptr)));
    }
    EXPECT_LT(largestStep, 50);
}

TEST_F(RulesTest, TheWandAppearsWhereTheCameraLooksAndGoesBackInAPause) {
    shell->play(13);
    seconds(2);
    tap("wandButton");
    const engine::Node& area = *view().getGameHUDView()->getBoardParentNode();
    const tests::Vec2 middle = area.convertToWorldSpace(area.getContentSize().asPoint() / 2);
    EXPECT_LT(find("WandNode")->getPositionIn(nullptr).distance(middle), 150);

    tap("pause");
    seconds(1);
    // Taken during the pause and compared at the end, so a wand that still did its work behind the
    // popup would be noticed.
    const auto gems = shell->board().getGridData();
    for (const char* button : {"soundButton", "soundButton", "shakeButton", "shakeButton"}) tap(button);
    seconds(3);
    EXPECT_EQ(shell->game().getGameHUDController()->getAimingPropId(), "");
    EXPECT_EQ(shell->board().getGridData(), gems);
}

// ---- Time areas

TEST_F(RulesTest, AnAreaFilledInTimePaysOnce) {
    shell->play("限时关卡.json", 19);
    seconds(3);
    text("left", "120");  // It waits for the first tap.
    playOn(1);
    seconds(2);
    text("left", "117");

    const int before = coins();
    fillArea();
    seconds(4);
    const int area = shell->board().getCell(areaCell()).timeChallengeAreaId;
    // Reports the finished area again, and the id after it, and asks for their views. Neither may
    // pay a second time or bring back the countdown.
    for (const int id : {area, area + 1}) {
        shell->game().onChallengeComplete(id, true);
        shell->game().createChallengeView(id);
    }
    EXPECT_EQ(coins(), before + 100);
    EXPECT_FALSE(engine::Steps::find("left"));

    shell->leave();
    // Comes between two visits, when the level has been left. The next visit must still show no
    // countdown and pay nothing more.
    shell->game().onChallengeComplete(area, true);
    shell->play("限时关卡.json", 19);
    EXPECT_FALSE(engine::Steps::find("left"));
    playOn(1);
    seconds(4);
    EXPECT_EQ(coins(), before + 100);
}

TEST_F(RulesTest, AnAreaThatIsStartedByHandGetsItsCountdown) {
    shell->play(19);
    EXPECT_FALSE(engine::Steps::find("left"));
    // Takes a cell, not the id of an area, so any cell that lies in the area would do.
    shell->game().tryStartChallenge(areaCell());
    EXPECT_TRUE(engine::Steps::find("left"));
}

TEST_F(RulesTest, APauseStopsTheCountdown) {
    shell->play("限时关卡.json", 19);
    seconds(1);
    playOn(1);
    tap("pause");
    // The pause lasts five seconds, yet the countdown still shows 119 after it.
    seconds(5);
    text("left", "119");
    tap("go");
    seconds(3);
    text("left", "117");
}

TEST_F(RulesTest, TimeRunsOutWithoutAWord) {
    shell->play("限时关卡.json", 19);
    seconds(1);
    playOn(1);
    const int before = coins();
    // One step of 200 seconds is more than the 120 that the area gives, so the time is up before
    // the area is filled.
    shell->game().update(200);
    seconds(3);
    EXPECT_FALSE(engine::Steps::find("left"));
    fillArea();
    seconds(3);
    EXPECT_EQ(coins(), before);
}

// ---- The first level

TEST_F(RulesTest, TheFirstLevelLetsOnlyItsGuideBeTapped) {
    shell->play(1);
    seconds(0.5f);
    const tests::Vec2 cell = shell->getPlaceOf(3);
    engine::Rect rect;
    view().getBoardView()->getBoardGridCellWorldRect(1, 0, &rect);
    const auto isSelected = [this] { return shell->board().getCell(3).state == PieceState::Selected; };
    ITutorialView& mask = *view().getTutorialView();

    tap(shell->getPlaceOf(6));
    EXPECT_EQ(shell->board().getCell(6).state, PieceState::Wrong);
    // The guide reaches a little beyond its cell: 13 to the left is outside, 10 is still a hit.
    // Its margin ends somewhere between.
    tap({rect.minX() - 13, cell.y});
    EXPECT_FALSE(mask.consumeGuideHitToken());
    tap({rect.minX() - 10, cell.y});
    EXPECT_TRUE(mask.consumeGuideHitToken());
    tap(cell);
    EXPECT_TRUE(isSelected());
    tap(shell->getPlaceOf(9));  // The guide is on its way to the next step.
    EXPECT_TRUE(isSelected());
    seconds(0.5f);
    playOn();
    seconds(0.5f);
    EXPECT_TRUE(shell->game().isGameEnded());
    EXPECT_FALSE(engine::Steps::find("words"));
}

TEST_F(RulesTest, ATapAtTheEdgeOfTheGuidesCellLiftsNoNeighbour) {
    shell->play(1);
    seconds(0.5f);
    engine::Rect cell;
    view().getBoardView()->getBoardGridCellWorldRect(1, 0, &cell);
    // Eight above the cell is within reach of the guide but no longer on the cell, so the touch
    // must not go to cell 6 above it.
    const tests::Vec2 above(cell.midX(), cell.maxY() + 8);
    tap(above);
    EXPECT_EQ(shell->board().getCell(6).state, PieceState::Wrong);
    drag(above - tests::Vec2(0, 12), above);  // It comes down inside, and slips.
    EXPECT_EQ(shell->board().getCell(6).state, PieceState::Wrong);
    EXPECT_EQ(shell->board().getCell(3).state, PieceState::Selected);
}

}  // namespace
