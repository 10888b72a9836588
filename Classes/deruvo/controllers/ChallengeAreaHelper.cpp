#include "deruvo/controllers/ChallengeAreaHelper.h"

#include "deruvo/data/ConfigService.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/IGameModel.h"

namespace Vellora {

bool ChallengeAreaHelper::isInChallengeArea(const IGameModel* game, const BoardModel* board, int index,
                                            const LevelIdentity& identity) {
    if (!game || !board || !board->isBoardIndex(index) || identity.levelId <= 0) return false;
    const auto* level = game->getConfigService()->getLevelConfig(identity.levelId);
    if (!level) return false;
    return std::any_of(level->cells.begin(), level->cells.end(), [&](const CellData& cell) {
        return cell.inTimeChallengeArea && cell.row == board->indexToRow(index) && cell.col == board->indexToCol(index);
    });
}

}  // namespace Vellora
