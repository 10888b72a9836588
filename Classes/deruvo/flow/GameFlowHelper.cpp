#include "deruvo/flow/GameFlowHelper.h"

#include <utility>

#include "base/Log.h"
#include "deruvo/controllers/interfaces/IBoardController.h"
#include "deruvo/controllers/interfaces/IGameController.h"
#include "deruvo/data/ConfigService.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/data/LevelParser.h"
#include "deruvo/data/LevelSelectService.h"
#include "deruvo/model/IBoardModel.h"
#include "deruvo/model/IGameModel.h"
#include "deruvo/model/LifeModel.h"
#include "deruvo/model/StorageModel.h"
#include "vorn_utils/QCore/time/Durations.h"

namespace Vellora {

namespace {

LevelData* findDailyLevel(IGameModel& game, int level, int& id) {
    IConfigService& levels = *game.getConfigService();
    const int64_t date = -int64_t(level);
    const int year = int(date / 10000), month = int(date % 10000 / 100), day = int(date % 100);
    const int days = vornutils::getDayNumber(year, month, day) - vornutils::getDayNumber(2026, 1, 1);
    id = ~days;
    base::log::info("puzzle", "[DailyChallenge] 日期=%d-%02d-%02d, 天数差=%d, 关卡索引=%d, actualLevelId=%d", year,
                    month, day, days, days + 1, id);
    if (LevelData* found = id < 0 ? levels.getLevelConfig(id) : nullptr) return found;

    const int last = levels.getMaxLevelId();
    const auto findLevelInPlay = [&game] { return game.getStorageModel()->findSavedLevelId(); };
    id = LevelSelectService::resolveLevel(last + days + 1, last, findLevelInPlay);
    base::log::info("puzzle", "[DailyChallenge] 超出每日挑战范围，使用普通关卡循环: actualLevelId=%d", id);
    LevelData* found = levels.getLevelConfig(id);
    if (!found) base::log::error("puzzle", "未找到每日挑战回退关卡 %d 的配置", id);
    return found;
}

LevelData* findNumberedLevel(IConfigService& levels, int level, int& id) {
    id = LevelSelectService::resolveLevel(level, levels.getMaxLevelId());
    if (id != level) base::log::info("puzzle", "[LevelSelect] 关卡 %d 超出配置范围，映射到实际关卡 %d", level, id);
    LevelData* found = levels.getLevelConfig(id);
    if (!found) base::log::error("puzzle", "未找到关卡 %d 的配置 (实际 ID: %d)", level, id);
    return found;
}

/// The layout stays with the record, so it is read once.
bool needLayout(LevelData& record, int level) {
    if (!record.cells.empty()) return true;
    const char* kind = level < 0 ? "daily challenge" : "level";
    if (record.layoutFile.empty()) {
        base::log::error("puzzle", "Error: %s %d has no layout", kind, level);
        return false;
    }
    const bool isLoaded = LevelParser::loadLevelLayout(record.layoutFile, record);
    if (isLoaded)
        base::log::info("puzzle", "Lazy loaded layout for %s %d", kind, level);
    else
        base::log::error("puzzle", "Error: Lazy Loading failed for %s %d at %s", kind, level,
                         record.layoutFile.c_str());
    return isLoaded;
}

LevelData* findLevel(IGameModel& game, int level, int& id) {
    LevelData* found =
        level < 0 ? findDailyLevel(game, level, id) : findNumberedLevel(*game.getConfigService(), level, id);
    return found && needLayout(*found, level) ? found : nullptr;
}

bool payLives(ILifeModel& lives, int cost) {
    if (lives.getLives() < cost) return false;
    for (int i = 0; i < cost; ++i) lives.consumeLife();
    return true;
}

bool enter(IGameModel* game, IGameController* controller, int level, int* resolvedId, bool isFree) {
    if (!game || !controller) return false;
    const LevelData* record = GameFlowHelper::resolveLevelData(*game, level, resolvedId);
    if (!record) return false;
    if (!isFree && GlobalConfig::staminaEnabled && !payLives(*game->getLifeModel(), record->staminaCost)) return false;
    game->initializeLevel({0, level});
    game->getBoardModel()->initializeFromLevelData(*record);
    if (auto* board = controller->getBoardController()) board->reset();
    return true;
}

}  // namespace

LevelData* GameFlowHelper::resolveLevelData(IGameModel& game, int level, int* resolvedId) {
    int id = 0;
    LevelData* record = findLevel(game, level, id);
    // The patch that brought the level may have gone since the lists were read.
    if (!record && game.getConfigService()->reloadLevels()) record = findLevel(game, level, id);
    if (record && resolvedId) *resolvedId = id;
    return record;
}

bool GameFlowHelper::requestEnterLevel(IGameModel* game, IGameView*, IGameController* controller, int level,
                                       int* resolvedId) {
    return enter(game, controller, level, resolvedId, false);
}

bool GameFlowHelper::forceEnterLevel(IGameModel* game, IGameView*, IGameController* controller, int level,
                                     int* resolvedId) {
    if (!enter(game, controller, level, resolvedId, true)) return false;
    base::log::info("puzzle", "[DEBUG] 强制跳转到关卡 %d 成功（数据加载完成）", level);
    return true;
}

void GameFlowHelper::onLevelWin(IGameModel* game, int level, bool& isWon) {
    if (game && !std::exchange(isWon, true)) game->processLevelWinTransaction({0, level});
}

}  // namespace Vellora
