#include "deruvo/controllers/SkillCommandExecutor.h"

#include "deruvo/controllers/BoardVisualHelper.h"
#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/model/BoardModel.h"

namespace Vellora {

void SkillCommandExecutor::execute(IGameModel* game, BoardModel* board, IBoardView* view,
                                   const std::vector<SkillCommand>& commands) {
    if (!game || !board) return;
    const auto teleports = applyCommands(*board, commands);
    if (!view) return;

    const auto sweepIfHome = [board, view](int index) {
        if (board->getCell(index).state == PieceState::Correct) view->playSingleGemSweep(index);
    };
    std::set<int> touched;
    for (const auto& command : commands) {
        const int from = command.fromIndex;
        const int to = command.toIndex;
        touched.insert({from, to});
        if (command.type == SkillCommandType::CreateGem)
            view->createGem(to, command.gemColor >= 0 ? command.gemColor : command.fallbackColor);
        if (command.type == SkillCommandType::Move)
            view->playMoveAnim(
                from, to, [=] { sweepIfHome(to); }, true);
        if (command.type == SkillCommandType::Swap)
            view->playSwapAnim(
                from, to, [=] { sweepIfHome(from), sweepIfHome(to); }, false);
    }
    if (std::ranges::count(commands, SkillCommandType::Teleport, &SkillCommand::type))
        view->playBatchTeleportAnim(teleports, sweepIfHome);

    for (const int index : touched)
        if (const auto picture = BoardVisualHelper::getGemPicture(*game, *board, index); !picture.empty())
            view->updateGemImage(index, picture);
}

}  // namespace Vellora
