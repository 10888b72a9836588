#include "deruvo/views/GameViewQuiverHandler.h"

#include "deruvo/data/GlobalConfig.h"
#include "deruvo/data/LevelData.h"
#include "deruvo/views/GameView.h"
#include "deruvo/views/board/BoardView.h"
#include "deruvo/views/hud/PropButtonHandler.h"
#include "engine/scheduler/Scheduler.h"

namespace Vellora {

void GameViewQuiverHandler::handleNotify(const vornutils::QuiverNotifyData& data) {
    if (data.name.empty() || data.name == "暂停按钮点击" || data.name == "暂停按钮被点击") return;
    if (data.name == "魔法棒按钮被点击") {
        if (const auto callback = _onPropButtonClicked) callback("magic_wand");
        return;
    }
    if (data.name == "绑定节点") _handleBindNodeNotify(data);
    if (data.name == "未解锁出现动画播放完毕") _view->_alignBoardScaleToBufferBottom();
    if (isUnlockRequest(data)) _view->getBoard()->onSlotUnlockRequest();
    _view->getPropButtons().handleQuiverNotify(data);
}

void GameViewQuiverHandler::_handleBindNodeNotify(const vornutils::QuiverNotifyData& data) {
    if (!data.node) return;
    if (data.param == "游戏区域上边沿") _topEdge = data.node;
    if (data.param == "游戏区域下边沿") _bottomEdge = data.node;
    _view->setGameAreaEdges(_topEdge.get(), _bottomEdge.get());
}

/// The button that reports "未解锁金币按钮被点击" by name has a callback of its own.
bool GameViewQuiverHandler::isUnlockRequest(const vornutils::QuiverNotifyData& data) {
    static const std::string names[] = {"解锁行", "UnlockSlot", "解锁槽位", "请求解锁槽位"};
    if (data.name == "点击" && data.param == "解锁按钮") return true;
    return data.param == "未解锁金币按钮被点击" || std::count(std::begin(names), std::end(names), data.name) > 0;
}

// ---- A new row

void GameViewQuiverHandler::handleSlotUnlockAnim(int rows) {
    const std::string now = std::to_string(rows), next = std::to_string(rows + 1);
    const std::string cost = std::to_string(GlobalConfig::slotUnlockCost);
    const bool hasOpened = _view->getSlotCapacity() > rows * SlotsPerRow;
    vornutils::QUQuiverLayer::setGlobalDataVar("P-金币数量", cost);
    vornutils::QUQuiverLayer::setGlobalDataVar("P-行数", now);
    drovik::QuiverVornManager* strip = _view->getStripScene();
    if (!strip) return;
    setVariables(strip, {{"P-行数", now}, {"P-是否解锁", "1"}, {"P-金币数量", cost}});
    if (!hasOpened) return runFunction(strip, "更新");  // It was full: nothing comes in.
    runFunction(strip, hasFunction(strip, "解锁动画") ? "解锁动画" : "更新");

    auto& scheduler = engine::Scheduler::get();
    const auto countRow = [this, next](float) {
        setVariables(_view->getStripScene(), {{"P-行数", next}});
        vornutils::QUQuiverLayer::setGlobalDataVar("P-行数", next);
    };
    scheduler.scheduleOnce(countRow, this, "slot_unlock_update_rows", 0.5f);
    scheduler.schedule([this](float) { _view->followStrip(); }, this, "slot_unlock_gem_sync", 0);
    const auto settle = [this](float) {
        engine::Scheduler::get().unschedule(this, "slot_unlock_gem_sync");
        _view->refreshSlotAnchors();
    };
    scheduler.scheduleOnce(settle, this, "slot_unlock_refresh_anchors", 1.5f);
}

void GameViewQuiverHandler::cancelSlotUnlock() {
    engine::Scheduler::get().unscheduleAll(this);
}

}  // namespace Vellora
