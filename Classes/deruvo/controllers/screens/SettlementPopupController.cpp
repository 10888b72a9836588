#include "deruvo/controllers/screens/SettlementPopupController.h"

#include "base/Log.h"
#include "base/Numbers.h"
#include "deruvo/controllers/interfaces/IGameController.h"
#include "deruvo/model/CoinModel.h"
#include "deruvo/model/IGameModel.h"
#include "deruvo/model/LifeModel.h"
#include "engine/scheduler/Scheduler.h"

namespace Vellora {

SettlementPopupController::~SettlementPopupController() {
    engine::Scheduler::get().unscheduleAll(this);
}

void SettlementPopupController::init(IGameController* controller, IGameModel* game, ISettlementPopupView* view) {
    _controller = controller;
    _game = game;
    _view = view;
}

void SettlementPopupController::open(int level, std::function<void()> closed) {
    _openInternal(_buildSettlementData(level), std::move(closed));
}

void SettlementPopupController::openWithTestData(const ISettlementPopupView::Data& data, std::function<void()> closed) {
    _openInternal(data, std::move(closed));
}

ISettlementPopupView::Data SettlementPopupController::_buildSettlementData(int level) {
    return {.levelId = level,
            .reserved1 = 3,
            .reserved2 = 12345,
            .coinReward = 100,
            .lifeReward = 10,
            .levelImage = "Lirasto_道具模块_道具底板.png",
            .levelAtlas = "Lirasto_道具模块/Lirasto_道具模块_图片资源.plist"};
}

void SettlementPopupController::_openInternal(const ISettlementPopupView::Data& data, std::function<void()> closed) {
    if (!_view) return;
    ++_opening;
    _isDoubled = false;
    _data = data;
    _coins = _game ? _game->getCoinModel()->getCoins() : 0;
    _lives = _game ? _game->getLifeModel()->getLives() : 0;
    _closed = std::move(closed);
    _setupCallbacks();
    _view->show(_data);
    runLater("init_coins_life_display", 0.2f, [this] { _initCoinsAndLifeDisplay(); });
}

void SettlementPopupController::_initCoinsAndLifeDisplay() {
    if (!_view) return;
    _view->updateCoinsDisplay(_coins);
    _view->updateLifeDisplay(_lives);
}

void SettlementPopupController::_setupCallbacks() {
    _view->setOnNextLevelClick([this] { onNextLevelClick(); });
    _view->setOnDoubleClaimClick([this] { onDoubleClaimClick(); });
    _view->setOnHomeClick([this] { onHomeClick(); });
    _view->setOnCloseComplete([this] { onCloseComplete(); });
    _view->setOnRewardFlyComplete([this](int coins, int lives) { onRewardFlyComplete(coins, lives); });
}

void SettlementPopupController::close() {
    ++_opening;
    engine::Scheduler::get().unscheduleAll(this);
    if (_view) _view->forceCleanup();
}

void SettlementPopupController::onRewardFlyComplete(int coins, int lives) {
    if (!_view) return;
    if (coins >= 1) _view->updateCoinsDisplay(_coins = base::addClamped(_coins, coins));
    if (lives >= 1) _view->updateLifeDisplay(_lives = base::addClamped(_lives, lives));
}

// ---- Buttons

void SettlementPopupController::onDoubleClaimClick() {
    base::log::info("puzzle", "[SettlementPopup] 点击双倍领取");
    if (!_view || _isDoubled) return;
    if (_controller) {
        _controller->requestWatchAd("DoubleReward", [this, single = _data, opening = _opening](bool success) {
            if (success && opening == _opening) return showDoubled(single);
            base::log::info("puzzle", "[SettlementPopup] 双倍奖励广告失败");
        });
        return;
    }
    base::log::info("puzzle", "[SettlementPopup] 测试模式: 模拟广告成功 (无 GameController)");
    runLater("test_ad_success", 0.1f, [this, single = _data] { showDoubled(single); });
}

void SettlementPopupController::showDoubled(const ISettlementPopupView::Data& single) {
    if (!_view) return;
    _isDoubled = true;
    _data.coinReward = 2 * single.coinReward;
    _data.lifeReward = 2 * single.lifeReward;
    base::log::info("puzzle", "[SettlementPopup] 双倍奖励成功, coins=%d, life=%d", _data.coinReward, _data.lifeReward);
    _view->updateRewardDouble(_data.coinReward, _data.lifeReward);
    if (single.coinReward < 1 && single.lifeReward < 1) return;
    runLater("play_delta_reward_fly", 0.15f, [this, single] {
        if (_view) _view->playRewardFly(single.coinReward, single.lifeReward);
    });
}

void SettlementPopupController::onNextLevelClick() {
    base::log::info("puzzle", "[SettlementPopup] 点击下一关, levelId=%d", _data.levelId);
    if (!_view) return;
    _view->removeUI();
    if (_controller) _controller->requestNextLevel();
}

void SettlementPopupController::onHomeClick() {
    base::log::info("puzzle", "[SettlementPopup] 点击主页, 退出关卡");
    if (!_view) return;
    _view->removeUI();
    if (_controller) _controller->requestAbortLevel();
}

void SettlementPopupController::onCloseComplete() {
    base::log::info("puzzle", "[SettlementPopup] 关闭完成");
    if (const auto closed = _closed) closed();
}

void SettlementPopupController::runLater(const char* key, float delay, std::function<void()> job) {
    engine::Scheduler::get().scheduleOnce([job = std::move(job)](float) { job(); }, this, key, delay);
}

}  // namespace Vellora
