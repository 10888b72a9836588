#include "deruvo/data/ConfigService.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/IGameModel.h"

namespace Vellora {

LevelIdentity LevelIdentityResolver::resolve(IGameModel* game, BoardModel* board, LevelIdentity* known) {
    const LevelIdentity given = known ? *known : LevelIdentity();
    if (given.levelId > 0 || !game || !board || board->getBoardCellCount() == 0) return given;

    const auto* levels = game->getConfigService();
    for (int id = 1; id <= levels->getMaxLevelId(); ++id) {
        const auto* level = levels->getLevelConfig(id);
        if (!level || level->levelId != id || level->rows != board->getRows() || level->columns != board->getCols())
            continue;
        const LevelIdentity found{level->stageId, id};
        if (known) *known = found;
        return found;
    }
    return given;
}

}  // namespace Vellora
