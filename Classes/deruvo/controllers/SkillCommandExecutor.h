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
    /// In order, teleports last and all at once. Without a view only the board changes.
    static void execute(IGameModel* game, BoardModel* board, IBoardView* view,
                        const std::vector<SkillCommand>& commands);
};

}  // namespace Vellora
