/*
 * Lays a mask scene over the game and decides which touches may pass to it. showMask opens the
 * scene and adds a listener; the scene then names its click area by a notice, and
 * applyTutorialGuide sets how places inside that area are tested. A touch that hits the guide
 * passes and leaves a token for consumeGuideHitToken, while a miss is swallowed. Since removeMask
 * resets guide, lock and token, and showMask begins with it, the guide has to be applied after
 * showMask.
 */
#include "deruvo/views/TutorialView.h"

#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/views/PausePopupView.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scheduler/Scheduler.h"

namespace Vellora {

using engine::Rect, engine::Vec2;

namespace {

constexpr const char* UnlockJob = "tutorial_view_unlock";
constexpr const char* DismissJob = "tutorial_view_dismissed";

/// Whether all neighbours of a cell are farther from a place than that.
bool isNearest(const IBoardView& board, BoardCell cell, float distance, Vec2 place) {
    for (int row = cell.row - 1; row <= cell.row + 1; ++row)
        for (int col = cell.col - 1; col <= cell.col + 1; ++col) {
            Rect other;
            const bool isNeighbour =
                (row != cell.row || col != cell.col) && board.getBoardGridCellWorldRect(row, col, &other);
            // A tie counts against the cell: between centres at 0 and 40, a touch at 20 is nearest
            // to neither.
            if (isNeighbour && other.center().distance(place) <= distance) return false;
        }
    return true;
}

}  // namespace

// ---- The mask

void TutorialView::showMask() {
    removeMask();
    const auto onNotify = [this](const auto& data) { _onMaskNotify(data); };
    if (_mask.open("Lirasto_新手模块_玩法引导蒙版.drovik", _parentNode, 9999, onNotify)) _setupTouchBlock();
}

void TutorialView::_setupTouchBlock() {
    _touchListener = engine::TouchListener::create();
    _touchListener->setSwallowTouches(true);
    // True claims the touch, and the listener then swallows it; false leaves it to the game.
    _touchListener->onTouchBegan = [this](engine::Touch* touch, auto*) { return blocks(touch->getLocation()); };
    engine::EventDispatcher::get().addListener(_touchListener.get(), -9999);
}

void TutorialView::removeMask() {
    _guide = {};
    _touchLocked = false;
    _touchInterceptEnabled = true;
    _guideHitToken = false;
    _clickAreaNode = nullptr;
    _cleanupMaskAndListener();
}

void TutorialView::_cleanupMaskAndListener() {
    // Pending unlocks and dismissal reports are dropped too, and their callbacks are not called.
    engine::Scheduler::get().unscheduleAll(this);
    if (const auto listener = std::exchange(_touchListener, nullptr))
        engine::EventDispatcher::get().removeListener(listener.get());
    _mask.close();
}

void TutorialView::_onMaskNotify(const vornutils::QuiverNotifyData& data) {
    if (data.name == "确定点击范围") _clickAreaNode = data.node;
    if (data.name != "新手引导消失动画播放完毕") return;
    // Reported from the scheduler because the callback may remove the mask, whose scene is still
    // sending this notice.
    engine::Scheduler::get().scheduleOnce([this](float) { reportDismissed(); }, this, DismissJob, 0);
}

void TutorialView::reportDismissed() {
    if (const auto callback = _onDismissComplete) callback();
}

// ---- Guides

void TutorialView::applyTutorialGuide(const TutorialStepConfig& step) {
    _guide = step;
    _guideHitToken = false;
}

void TutorialView::updateStep(int step) {
    if (!_mask.isOpen()) return;
    // A hit on the previous step must not count for the new one.
    _guideHitToken = false;
    refresh(_mask.getScene(), {{"P-引导步骤", std::to_string(step)}});
}

// A scene without the function counts as dismissed at once, so that the caller does not wait for a
// notice that cannot come.
void TutorialView::playDismissAnimation() {
    if (hasFunction(_mask.getScene(), "消失"))
        runFunction(_mask.getScene(), "消失");
    else
        reportDismissed();
}

void TutorialView::scheduleUnlock(float delay, Callback done) {
    const auto unlock = [this, done = std::move(done)](float) {
        // Unlocks before `done` runs, so that `done` may lock again.
        _touchLocked = false;
        if (done) done();
    };
    // Without a mask there is nothing to wait for, and `done` runs before this call returns.
    if (!_mask.isOpen()) return unlock(0);
    engine::Scheduler::get().scheduleOnce(unlock, this, UnlockJob, delay);
}

// Leaves the lock as it is; `done` is not called.
void TutorialView::cancelScheduledUnlock() {
    engine::Scheduler::get().unschedule(this, UnlockJob);
}

// ---- Touches

bool TutorialView::blocks(Vec2 place) {
    // Must come before the lock, or a locked tutorial would also deaden the pause popup.
    if (_isPausePopupActive()) return false;
    if (_touchLocked) return true;
    // When the guide cannot be tested, touches pass, so that the player is not shut out.
    if (!_clickAreaNode || !_clickAreaNode->getParent() || !canTestGuide()) return false;
    const bool isInside = _isTouchInClickArea(place);
    // A later miss does not erase an earlier hit; the token stays until it is consumed or reset.
    _guideHitToken |= isInside;
    return !isInside;
}

bool TutorialView::_isPausePopupActive() const {
    return _parentNode && _parentNode->getChildByName(PausePopupView::LayerName);
}

// Asks for just what the hit tests below rely on, so that they may use the board view without
// checking it again.
bool TutorialView::canTestGuide() const {
    switch (_guide.type) {
        case TutorialStepConfig::BoardGrid:
            return _boardView;
        case TutorialStepConfig::SlotStrip:
            return (_boardView && _boardView->getGridRoot()) || hasBottomEdge();
        default:
            return true;
    }
}

bool TutorialView::_isTouchInClickArea(Vec2 place) const {
    // The area named by the scene bounds each kind of guide; cells and strip only narrow it.
    if (!_isTouchInsideClickAreaNode(place)) return false;
    switch (_guide.type) {
        case TutorialStepConfig::BoardGrid:
            return _hitTestBoardGrid(place);
        case TutorialStepConfig::SlotStrip:
            return _hitTestSlotStrip(place);
        default:
            return true;
    }
}

bool TutorialView::_isTouchInsideClickAreaNode(Vec2 place) const {
    return _clickAreaNode->convertToWorldSpace(Rect(Vec2(), _clickAreaNode->getContentSize())).contains(place);
}

/// A cell's margin ends where the board would take the tap for a neighbour.
bool TutorialView::_hitTestBoardGrid(Vec2 place) const {
    // For a cell from 100 to 140, a touch at 145 lies within the margin. A neighbour from 140 to
    // 180 has its centre 15 away against 25 for the cell, so the touch is refused; without that
    // neighbour it counts.
    constexpr float margin = 12;
    return std::any_of(_guide.clickCells.begin(), _guide.clickCells.end(), [&](const BoardCell& cell) {
        Rect rect;
        if (!_boardView->getBoardGridCellWorldRect(cell.row, cell.col, &rect)) return false;
        const Rect around(rect.origin - Vec2(margin, margin),
                          {rect.size.width + 2 * margin, rect.size.height + 2 * margin});
        return around.contains(place) && isNearest(*_boardView, cell, rect.center().distance(place), place);
    });
}

bool TutorialView::_hitTestSlotStrip(Vec2 place) const {
    // With the board's lower edge at 300 the strip begins below 296, so a touch at 297 misses.
    // Without a visible board, the edge node marks the limit.
    if (_boardView && _boardView->getGridRoot()) return place.y < _boardView->getBoardBottomWorldY() - 4;
    return hasBottomEdge() && place.y < _gameAreaBottomEdgeNode->convertToWorldSpace(Vec2()).y;
}

}  // namespace Vellora
