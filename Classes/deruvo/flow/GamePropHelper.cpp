#include "deruvo/flow/GamePropHelper.h"

#include "base/Log.h"
#include "deruvo/controllers/PropTable.h"
#include "deruvo/controllers/interfaces/IBoardController.h"
#include "deruvo/controllers/interfaces/IGameController.h"
#include "deruvo/controllers/interfaces/IGameHUDController.h"
#include "deruvo/controllers/interfaces/IGameView.h"
#include "deruvo/controllers/screens/HUDData.h"
#include "deruvo/model/IGameModel.h"
#include "deruvo/model/PropModel.h"

namespace Vellora {

void GamePropHelper::initPropVisuals(IGameModel* game, IGameView* view) {
    base::log::info("puzzle", "GamePropHelper: [PropInit] 开始道具初始化...");
    refreshPropButtons(game, view);
}

void GamePropHelper::refreshPropButtons(IGameModel* game, IGameView* view) {
    if (!game || !view) return;
    for (const auto& row : propTable) {
        bool isConfigured = false;
        const auto [config, count] = getPropOffer(*game, std::string(row.name), &isConfigured);
        if (isConfigured) view->updatePropVisuals(row.type, count, config.isUnlocked, config.unlockLevel, config.price);
    }
}

void GamePropHelper::populateHUDData(IGameModel* game, IGameView* view, IGameHUDController* hud) {
    if (!game || !view) return;
    const auto data = makeHUDData(*game);
    if (hud)
        hud->showView(data);
    else if (view->getGameHUDView())
        view->getGameHUDView()->show(data);
}

void GamePropHelper::handlePropButtonAction(IGameModel* game, IGameController* controller, int type,
                                            const std::string& name, int) {
    if (!game || !controller) return;
    const PropOffer offer = getPropOffer(*game, name);
    if (!offer.config.isUnlocked) {
        base::log::info("puzzle", "[GamePropHelper] 道具 %s 尚未解锁 (需通关第 %d 关)", name.c_str(),
                        offer.config.unlockLevel);
        return;
    }
    if (game->getPropModel()->getPropCount(name) >= 1) {
        if (auto* board = controller->getBoardController()) board->enterPropMode(type);
        return;
    }
    base::log::info("puzzle", "[GamePropHelper] 道具 %s 数量为0，请求观看激励广告", name.c_str());
    controller->requestWatchAd("prop_" + name, [game, name](bool success) {
        if (!success) return base::log::info("puzzle", "[GamePropHelper] 广告观看失败或取消");
        game->getPropModel()->addProp(name, 1);
        base::log::info("puzzle", "[GamePropHelper] 广告观看成功，补充道具 %s", name.c_str());
    });
}

}  // namespace Vellora
