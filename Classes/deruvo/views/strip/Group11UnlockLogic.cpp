/*
 * Adds a button to the flying growth that opens further cells for a video. The strip's
 * notifications supply its anchor, and `updateButton` decides from the level's settings and the
 * room left whether it is there, again after each batch, new row or refresh. A video that succeeds
 * calls the manager's `unlockCellsAd`; the method of that name here queues the cells as video
 * requests.
 */
#include "deruvo/views/strip/Group11UnlockLogic.h"

#include "base/Chance.h"
#include "deruvo/data/GlobalConfig.h"

namespace Vellora {

void Group11UnlockLogic::handleNotify(const vornutils::QuiverNotifyData& data) {
    // The base class goes first, so that a row that has just come in is counted before the button
    // is judged.
    FlyUnlockLogic::handleNotify(data);
    if (data.name == "绑定节点" && data.param == "解锁按钮定位点" && data.node) _adButtonAnchor = data.node;
    if (data.name == "解锁按钮消失") _deleteAdUnlockButton();
    if (data.name == "按钮消失动画播放完毕" || data.name == "下一行出现动画播放完毕") updateButton();
}

void Group11UnlockLogic::refreshAllCellStates() {
    FlyUnlockLogic::refreshAllCellStates();
    updateButton();
}

void Group11UnlockLogic::onBatchOver() {
    FlyUnlockLogic::onBatchOver();
    updateButton();
}

void Group11UnlockLogic::stopAllFlying() {
    // Makes the answer to a video asked for earlier stale: asked at 3, it finds 4 and opens
    // nothing.
    ++_level;
    _deleteAdUnlockButton();
    FlyUnlockLogic::stopAllFlying();
}

// ---- The button

void Group11UnlockLogic::updateButton() {
    const bool isFirstOfGroup = GlobalConfig::currentGroupId == 11 && GlobalConfig::currentLevelId == 1;
    const bool hasRoom = _manager.getUnlockedCellCount() < _manager.getMostCells();
    if (GlobalConfig::isSlotExpansionEnabledForCurrentLevel() && !isFirstOfGroup && hasRoom)
        _createAdUnlockButton();
    else
        _deleteAdUnlockButton();
}

void Group11UnlockLogic::_createAdUnlockButton() {
    // Safe to repeat while the button is open. Without an anchor nothing happens, and a later
    // `updateButton` tries again.
    if (_adButton.isOpen() || !_adButtonAnchor || !_adButtonAnchor->getParent()) return;
    const auto onNotify = [this](const vornutils::QuiverNotifyData& data) {
        if (data.name == "12格解锁按钮被点击") askForVideo();
    };
    const std::string file = getGroupPrefix("分组11") + "_Lirasto_棋盘模块_缓存区_12格解锁按钮.drovik";
    if (_adButton.open(file, _adButtonAnchor->getParent(), _adButtonAnchor->getLocalZOrder(), onNotify))
        _adButton.getLayer()->setPosition(_adButtonAnchor->getPosition());
}

void Group11UnlockLogic::_deleteAdUnlockButton() {
    _adButton.closeSoon();
}

void Group11UnlockLogic::askForVideo() {
    const auto request = _manager.getVideoRequest();
    // With no way to show a video, the cells open without one.
    if (!request) return _manager.unlockCellsAd();
    // The game answers no more once the strip is gone.
    request("SlotUnlock", [this, level = _level](bool success) {
        if (success && level == _level) _manager.unlockCellsAd();
    });
}

// ---- Its cells

/// They come from the middle of the board, each from a place of its own.
void Group11UnlockLogic::unlockCellsAd() {
    // Drawn anew for each axis and cell, so a start lies up to 100 below the centre's value on
    // either axis.
    const auto shift = [] { return float(base::chance::integer(-100, 0)); };
    const engine::Vec2 center = _manager.getSurroundings().getBoardCenter();
    accept(
        GlobalConfig::adUnlockSlotCount, [&](int) { return center + engine::Vec2(shift(), shift()); }, true);
}

}  // namespace Vellora
