#include "deruvo/model/ForceInsertExecutor.h"

#include "deruvo/model/BoardModel.h"

namespace Vellora {

void ForceInsertExecutor::execute(BoardModel* board, int color, int target) {
    if (!board || !board->isValidIndex(target) || board->getGemColor(target) == color) return;
    const int source = findGemIndex(board, color);
    if (source < 0) return board->createGem(target, color, color);

    if (board->isCellOccupied(target)) {
        const int refuge = findEjectTarget(board, target, board->getGemColor(target));
        if (refuge < 0) return;
        board->movePiece(target, refuge);
    }
    board->movePiece(source, target);
}

int ForceInsertExecutor::findGemIndex(const BoardModel* board, int color) {
    if (!board) return -1;
    for (int i = 0; board->isValidIndex(i); ++i)
        if (board->getGemColor(i) == color) return i;
    return -1;
}

int ForceInsertExecutor::findEjectTarget(const BoardModel* board, int occupied, int color) {
    if (!board) return -1;
    int anyFree = -1;
    for (int i = 0; i < board->getBoardCellCount(); ++i) {
        if (i == occupied || board->isCellOccupied(i)) continue;
        if (board->getCellColor(i) == color) return i;
        if (anyFree < 0) anyFree = i;
    }
    return anyFree >= 0 ? anyFree : board->getSlotIndex(board->findLeftmostEmptySlot());
}

}  // namespace Vellora
