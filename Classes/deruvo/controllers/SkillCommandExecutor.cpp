#include "deruvo/controllers/SkillCommandExecutor.h"

#include "deruvo/controllers/BoardVisualHelper.h"
#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/model/BoardModel.h"

namespace Vellora {

namespace {

void sweepIfHome(const BoardModel& board, IBoardView& view, int index) {
    if (board.getCell(index).state == PieceState::Correct) view.playSingleGemSweep(index);
}

}  // namespace

void SkillCommandExecutor::execute(IGameModel* game, BoardModel* board, IBoardView* view,
                                   const std::vector<SkillCommand>& commands) {
    if (!game || !board || !view) return;
    std::vector<SkillCommand> teleports;
    std::set<int> touched;
    for (const auto& command : commands) {
        touched.insert({command.fromIndex, command.toIndex});
        if (command.type == SkillCommandType::Teleport)
            teleports.push_back(command);
        else
            executeSingleCommand(*board, *view, command);
    }
    if (!teleports.empty()) executeTeleportBatch(*board, *view, teleports);

    for (const int index : touched)
        if (const auto picture = BoardVisualHelper::getGemPicture(*game, *board, index); !picture.empty())
            view->updateGemImage(index, picture);
}

void SkillCommandExecutor::executeSingleCommand(BoardModel& board, IBoardView& view, const SkillCommand& command) {
    const int from = command.fromIndex;
    const int to = command.toIndex;
    switch (command.type) {
        case SkillCommandType::CreateGem:
            board.createGem(to, command.gemColor, command.gemColor);
            view.createGem(to, command.gemColor >= 0 ? command.gemColor : command.fallbackColor);
            break;
        case SkillCommandType::Move:
            board.movePiece(from, to);
            view.playMoveAnim(
                from, to, [&board, &view, to] { sweepIfHome(board, view, to); }, true);
            break;
        case SkillCommandType::Swap:
            board.swapPieces(from, to);
            view.playSwapAnim(
                from, to,
                [&board, &view, from, to] {
                    sweepIfHome(board, view, from);
                    sweepIfHome(board, view, to);
                },
                false);
            break;
        case SkillCommandType::ExpandSlots:
            board.expandSlot(std::max(command.slotCount, 1));
            break;
        case SkillCommandType::Teleport:
            break;
    }
}

void SkillCommandExecutor::executeTeleportBatch(BoardModel& board, IBoardView& view,
                                                const std::vector<SkillCommand>& teleports) {
    std::vector<std::pair<int, int>> moves;
    std::vector<int> colors;
    for (const auto& teleport : teleports) {
        const int color = board.getGemColor(teleport.fromIndex);
        if (color < 0) continue;
        moves.emplace_back(teleport.fromIndex, teleport.toIndex);
        colors.push_back(color);
    }
    // All are lifted before the first is set down, since they go to one another's cells.
    for (const auto& move : moves) board.removePiece(move.first);
    for (size_t i = 0; i < moves.size(); ++i) board.createGem(moves[i].second, colors[i], colors[i]);
    view.playBatchTeleportAnim(moves, [&board, &view](int index) { sweepIfHome(board, view, index); });
}

}  // namespace Vellora
