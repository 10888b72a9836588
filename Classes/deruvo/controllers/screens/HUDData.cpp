#include "deruvo/controllers/screens/HUDData.h"

#include "deruvo/data/ConfigService.h"
#include "deruvo/model/CoinModel.h"
#include "deruvo/model/IGameModel.h"
#include "deruvo/model/LifeModel.h"
#include "deruvo/model/PropModel.h"

namespace Vellora {

PropOffer getPropOffer(const IGameModel& game, const std::string& name, bool* isConfigured) {
    const ItemConfig* item = game.getConfigService()->getItemConfig(name);
    if (isConfigured) *isConfigured = item != nullptr;
    if (!item) return {};
    const bool isUnlocked = game.isLevelUnlocked(item->unlockLevel);
    return {{isUnlocked, item->unlockLevel, item->price},
            isUnlocked ? game.getPropModel()->getPropCount(name) : item->initialCount};
}

IGameHUDView::Data makeHUDData(const IGameModel& game) {
    IGameHUDView::Data data;
    data.coins = game.getCoinModel()->getCoins();
    data.lives = game.getLifeModel()->getLives();
    const auto fill = [&](const char* name, IGameHUDView::PropConfig& config, int& count) {
        const PropOffer offer = getPropOffer(game, name);
        config = offer.config;
        count = offer.count;
    };
    fill("wand", data.wandConfig, data.wandCount);
    fill("broom", data.broomConfig, data.broomCount);
    fill("magnet", data.magnetConfig, data.magnetCount);
    return data;
}

}  // namespace Vellora
