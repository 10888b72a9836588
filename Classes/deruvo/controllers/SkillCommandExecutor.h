#pragma once

#include <vector>

#include "deruvo/model/boosters/SkillCommand.h"

namespace Vellora {

class BoardModel;
class IBoardView;
class IGameModel;

/// Does what a booster planned: changes the board, starts the animations, and refreshes the gems' pictures.
class SkillCommandExecutor {
public:
    /// In order, teleports last and all at once. Nothing when one of the three is missing.
    static void execute(IGameModel* game, BoardModel* board, IBoardView* view,
                        const std::vector<SkillCommand>& commands);

private:
    static void executeSingleCommand(BoardModel& board, IBoardView& view, const SkillCommand& command);
    static void executeTeleportBatch(BoardModel& board, IBoardView& view, const std::vector<SkillCommand>& teleports);
};

}  // namespace Vellora
