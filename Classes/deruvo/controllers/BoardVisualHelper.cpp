#include "deruvo/controllers/BoardVisualHelper.h"

#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/data/ConfigParser.h"
#include "deruvo/data/ConfigService.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/IGameModel.h"

namespace Vellora {

namespace {

void refreshGem(const IGameModel& game, const BoardModel& board, IBoardView& view, int index) {
    const std::string picture = BoardVisualHelper::getGemPicture(game, board, index);
    if (picture.empty()) return;
    view.createGem(index, board.getGemColor(index));
    view.updateGemImage(index, picture);
}

}  // namespace

void BoardVisualHelper::refreshGemVisuals(const IGameModel* game, const BoardModel* board, IBoardView* view) {
    if (!game || !board || !view) return;
    for (int i = 0; board->isValidIndex(i); ++i) {
        if (board->isCellOccupied(i))
            refreshGem(*game, *board, *view, i);
        else
            view->removeGem(i);
    }
}

void BoardVisualHelper::refreshGemVisualsIncremental(const IGameModel* game, const BoardModel* board, IBoardView* view,
                                                     const std::set<int>& indices) {
    if (!game || !board || !view) return;
    for (const int index : indices)
        if (board->isBoardIndex(index)) refreshGem(*game, *board, *view, index);
}

std::string BoardVisualHelper::getGemPicture(const IGameModel& game, const BoardModel& board, int index) {
    const int gem = board.getGemColor(index);
    if (gem < 0) return {};
    const int wanted = board.getCellColor(index);
    const bool isWrong = board.isSlotIndex(index) || (wanted >= 0 && wanted != gem);
    return game.getConfigService()->getResourcePath(makeGemKey(gem, isWrong));
}

std::string BoardVisualHelper::makeGemKey(int color, bool isWrong) {
    return GlobalParser::makeResourceKey("Gem", color, isWrong ? "Wrong" : "Normal");
}

}  // namespace Vellora
