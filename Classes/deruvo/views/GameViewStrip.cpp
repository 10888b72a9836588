#include "deruvo/data/GlobalConfig.h"
#include "deruvo/views/BlockFocusHandler.h"
#include "deruvo/views/GameView.h"
#include "deruvo/views/GameViewQuiverHandler.h"
#include "deruvo/views/ZoomPipeline.h"
#include "deruvo/views/board/BoardView.h"
#include "deruvo/views/hud/GameHUDView.h"
#include "deruvo/views/strip/StripRows.h"

// The buffer strip at the start of a level, and for whoever makes it grow.

namespace Vellora {

void GameView::resetBufferZoneState() {
    _zoomPipeline->reset();
    _blockFocusHandler->reset();
    _quiverHandler->cancelSlotUnlock();
    unscheduleAllCallbacks();
    if (_unlockManager) {
        _unlockManager->initializeAllCells();
        _unlockManager->setUnlockedCellCount(std::max(getSlotCapacity() - SlotsPerRow, 0));
        _unlockManager->syncPendingRowVar();
    }
    showStripRows();
    refreshSlotAnchors();
    if (_unlockManager) _unlockManager->refreshAllCellStates();
    settleStrip();
}

void GameView::showStripRows() {
    const std::string rows = std::to_string(countShownRows(getSlotCapacity(), getMaxSlotCapacity()));
    const std::string isUnlocked = getSlotCapacity() > SlotsPerRow ? "1" : "0";
    vornutils::QUQuiverLayer::setGlobalDataVar("P-行数", rows);
    vornutils::QUQuiverLayer::setGlobalDataVar("P-是否解锁", isUnlocked);
    const std::string mostRows = std::to_string(std::min(getMaxSlotCapacity(), MostSlots) / SlotsPerRow);
    refresh(getStripScene(), {{"P-行数", rows}, {"P-最多行数", mostRows}, {"P-是否解锁", isUnlocked}});
}

/// The strip's scene may still move for some frames; its gems stay on their slots meanwhile.
void GameView::settleStrip() {
    scheduleOnce([this](float) { refreshSlotAnchors(); }, "reset_buffer_delayed_sync");
    schedule([this](float) { _boardView->syncGemsToSlotAnchors(); }, "reset_buffer_continuous_sync",
             {.interval = 0, .repeat = 10});
    scheduleOnce([this](float) { refreshSlotAnchors(); }, "reset_buffer_stop_sync", 0.25f);
}

void GameView::refreshSlotAnchors() {
    _hudView->clearSlotAnchorCache();
    const SlotAnchors anchors = _hudView->getSlotAnchors();
    if (!anchors.empty()) {
        _boardView->setSlotAnchors(anchors);
        _boardView->syncGemsToSlotAnchors();
    }
    _alignBoardScaleToBufferBottom();
}

void GameView::followStrip() {
    _boardView->syncGemsToSlotAnchors();
    _alignBoardScaleToBufferBottom();
}

drovik::QuiverVornManager* GameView::getStripScene() {
    return _hudView->getCacheAreaQuiver();
}

SlotAnchors GameView::getSlotAnchors() {
    return _hudView->getSlotAnchors();
}

engine::Vec2 GameView::getBoardCenter() {
    return _boardView->convertToWorldSpace(_boardView->getContentSize().asPoint() / 2);
}

int GameView::getSlotCapacity() const {
    return _getSlotCapacity ? _getSlotCapacity() : SlotsPerRow;
}

int GameView::getMaxSlotCapacity() {
    return _getMaxSlotCapacity ? _getMaxSlotCapacity() : MostSlots;
}

}  // namespace Vellora
