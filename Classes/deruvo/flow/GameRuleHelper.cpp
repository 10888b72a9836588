#include "deruvo/flow/GameRuleHelper.h"

#include "base/Log.h"
#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/controllers/interfaces/IGameView.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/IGameModel.h"
#include "deruvo/model/StorageModel.h"

namespace Vellora {

void GameRuleHelper::initializeRuleEngine(IGameModel* game, const LevelData& level, Blocks& blocks,
                                          Challenges& challenges, int& currentBlock, int& blockCount) {
    blocks.clear();
    challenges.clear();
    currentBlock = 0;
    for (const auto& area : level.timeChallengeAreas) challenges[area.id] = {.remainingTime = float(area.time)};
    if (!game || level.playMode != Sequential) return;

    currentBlock = blockCount = 1;
    IBoardModel& board = *game->getBoardModel();
    for (const auto& cell : level.cells) {
        if (cell.cellColor < 0) continue;
        blocks[cell.blockId].push_back(board.rowColToIndex(cell.row, cell.col));
        blockCount = std::max(blockCount, cell.blockId);
    }
    for (const auto& [block, cells] : blocks)
        if (block > currentBlock)
            for (const int index : cells) board.setGemDisabled(index, true);
}

int GameRuleHelper::findBlockInPlay(const IBoardModel& board, const LevelData& level, const Blocks& blocks,
                                    int stored) {
    int block = blocks.contains(stored) ? stored : 1;
    for (const auto& cell : level.cells)
        if (cell.cellColor >= 0 && board.getGemColor(board.rowColToIndex(cell.row, cell.col)) != cell.gemColor)
            block = std::max(block, cell.blockId);
    return skipCompleteBlocks(board, blocks, block);
}

int GameRuleHelper::skipCompleteBlocks(const IBoardModel& board, const Blocks& blocks, int block) {
    for (auto next = blocks.upper_bound(block); next != blocks.end() && isBlockComplete(board, blocks, block); ++next)
        block = next->first;
    return block;
}

void GameRuleHelper::unlockBlock(IGameModel* game, IGameView* view, const Blocks& blocks, int block, bool focuses) {
    BoardModel* board = getBoardOf(game);
    const auto found = blocks.find(block);
    if (!board || found == blocks.end()) return;
    const std::vector<int> cells = found->second;
    for (const int index : cells) {
        if (board->getCell(index).state != PieceState::Disabled) continue;
        board->setGemDisabled(index, false);
        board->setGemSelectedSilent(index, false);  // A gem that lies right is right from now on.
    }
    IBoardView* boardView = view ? view->getBoardView() : nullptr;
    if (!boardView) return;
    boardView->setCellsOpen(cells, true);
    if (focuses) boardView->focusOnBlockRange(cells);
}

bool GameRuleHelper::isBlockComplete(const IBoardModel& board, const Blocks& blocks, int block) {
    const auto found = blocks.find(block);
    return found == blocks.end() || std::all_of(found->second.begin(), found->second.end(), [&](int index) {
               return board.getCellColor(index) < 0 || board.getCellColor(index) == board.getGemColor(index);
           });
}

void GameRuleHelper::checkSequentialProgress(IGameModel* game, const Blocks& blocks, int& currentBlock,
                                             int blockCount) {
    if (!game || currentBlock < 1 || currentBlock > blockCount) return;
    const IBoardModel& board = *game->getBoardModel();
    if (!isBlockComplete(board, blocks, currentBlock)) return;
    base::log::info("puzzle", "区块 %d 完成!", currentBlock);
    currentBlock = skipCompleteBlocks(board, blocks, currentBlock);
    game->getStorageModel()->setCurrentBlockIndex(currentBlock);
}

bool GameRuleHelper::isAreaComplete(const IBoardModel& board, const TimeChallengeArea& area) {
    return !area.cellPositions.empty() &&
           std::all_of(area.cellPositions.begin(), area.cellPositions.end(), [&](const BoardCell& cell) {
               const int index = board.rowColToIndex(cell.row, cell.col);
               return index >= 0 && board.getCell(index).state == PieceState::Correct;
           });
}

void GameRuleHelper::updateTimeChallenges(float seconds, Challenges& challenges) {
    for (auto& [area, state] : challenges) {
        if (!state.isActive || state.isFinished) continue;
        state.remainingTime = std::max(state.remainingTime - seconds, 0.0f);
        state.isFinished = state.remainingTime <= 0;
    }
}

void GameRuleHelper::tryStartChallenge(IGameModel* game, int index, const LevelData& level, Challenges& challenges) {
    if (!game) return;
    const IBoardModel& board = *game->getBoardModel();
    const BoardCell cell{board.indexToRow(index), board.indexToCol(index)};
    for (const auto& area : level.timeChallengeAreas) {
        const auto found = challenges.find(area.id);
        if (found == challenges.end() || found->second.isActive || found->second.isFinished) continue;
        if (std::count(area.cellPositions.begin(), area.cellPositions.end(), cell) == 0) continue;
        found->second.isActive = true;
        base::log::info("puzzle", "挑战 %d 开始!", area.id);
        return;
    }
}

}  // namespace Vellora
