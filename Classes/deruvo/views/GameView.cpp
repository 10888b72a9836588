#include "deruvo/views/GameView.h"

#include "deruvo/data/GlobalConfig.h"
#include "deruvo/views/BlockFocusHandler.h"
#include "deruvo/views/GameViewQuiverHandler.h"
#include "deruvo/views/PausePopupView.h"
#include "deruvo/views/SettlementPopupView.h"
#include "deruvo/views/TutorialView.h"
#include "deruvo/views/board/BoardView.h"
#include "deruvo/views/board/effects/EffectPlayer.h"
#include "deruvo/views/hud/GameHUDView.h"
#include "deruvo/views/hud/PropButtonHandler.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"

namespace Vellora {

using engine::Vec2;

GameView* GameView::create() {
    return engine::create<GameView>();
}

GameView::GameView() = default;

bool GameView::init() {
    if (!Layer::init()) return false;
    _boardView = BoardView::create();
    _zoomPipeline = std::make_unique<ZoomPipeline>(_boardView.get());
    _blockFocusHandler = std::make_unique<BlockFocusHandler>(_zoomPipeline.get());
    _hudView = std::make_unique<GameHUDView>(this);
    _propButtonHandler = PropButtonHandler::create();
    _quiverHandler = GameViewQuiverHandler::create(this);
    _pausePopupView = std::make_unique<PausePopupView>(this);
    _settlementPopupView = std::make_unique<SettlementPopupView>(this);
    _tutorialView = std::make_unique<TutorialView>(this);
    _effectPlayer = EffectPlayer::create();
    if (GlobalConfig::slotUnlockMode == "ColorMatch") _unlockManager = UnlockHandlerManager::create(this);
    _tutorialView->setBoardView(_boardView.get());
    _propButtonHandler->setBoardView(_boardView.get());
    wireBoard();
    wireHUD();
    return true;
}

GameView::~GameView() {
    if (_boardView) _boardView->setZoomPipeline(nullptr);
    if (_quiverHandler) _quiverHandler->cancelSlotUnlock();
    _unlockManager = nullptr;
}

void GameView::quit() {
    engine::Director::get().end();
}

// ---- Wiring

void GameView::wireBoard() {
    BoardView& board = *_boardView;
    board.setZoomPipeline(_zoomPipeline.get());
    board.setOnZoomChanged([this](float scale, Vec2 position) { _zoomPipeline->onUserZoomChanged(scale, position); });
    board.onBeforeWinSweep = [this] {
        _blockFocusHandler->letGo();
        _alignBoardScaleToBufferBottom();
    };
    board.setOnSlotUnlockAnimRequest([this](int value) { _handleSlotUnlockAnim(value); });
    board.setOnColorMatchUnlockRequest([this](int count, int, Vec2 from) {
        if (_unlockManager) _unlockManager->unlockCellsFly(count, from);
    });
    board.setOnCellUnlockFlyingQuery([this] { return _unlockManager && _unlockManager->isCellUnlockFlying(); });
    board.setOnFlyEffectRequest([this](int color, Vec2 from, Vec2 to, const std::string& picture, float startScale,
                                       float endScale, Callback arrived, bool flies) {
        _effectPlayer->playFlyAnim(color, from, to, picture, startScale, endScale, std::move(arrived), flies);
    });
}

void GameView::wireHUD() {
    _hudView->setHooks(
        [this](const std::string& name, drovik::QuiverVornManager* scene) {
            _propButtonHandler->handleSubQuiverInit({.subManager = scene, .displayName = name});
            if (_unlockManager) _unlockManager->handleSubQuiverBinding(name, scene);
        },
        [this](const vornutils::QuiverNotifyData& data) {
            _quiverHandler->handleNotify(data);
            if (_unlockManager) _unlockManager->handleNotify(data);
        });
    _hudView->setCallbackClickPause([this] {
        _boardView->markTouchHandled();
        _pausePopupView->show({});
    });
    _hudView->setCallbackClickSlotUnlock([this] {
        _boardView->markTouchHandled();
        _boardView->onSlotUnlockRequest();
    });
}

/// A negative value speaks of cells, each a hundred; else it is the number of rows.
void GameView::_handleSlotUnlockAnim(int value) {
    if (value < 0 && _unlockManager) return _unlockManager->unlockCells(-value / 100);
    _quiverHandler->handleSlotUnlockAnim(value);
    _alignBoardScaleToBufferBottom();
}

// ---- Building

void GameView::buildUI() {
    if (_boardView->getParent() == _hudView->getBoardParentNode()) return;
    _boardView->removeFromParent();  // A hidden screen may live on for a moment.
    _hudView->show({});
    _effectPlayer->setFlyElementNode(_hudView->getElementFlyLayer());
    if (_unlockManager) _unlockManager->setupFlyContainer(this);
    _propButtonHandler->setPropUsageNode(_hudView->getPropUseLayer());
    _mountBoard();
    _configureBufferArea();
}

void GameView::_mountBoard() {
    engine::Node* parent = _hudView->getBoardParentNode();
    const engine::Size size = parent == this ? engine::Director::get().getWinSize() : parent->getContentSize();
    parent->addChild(_boardView.get());
    if (parent != this) m_boardNode = parent;
    _boardView->setIgnoreAnchorPointForPosition(false);
    _boardView->setAnchorPoint({0.5f, 0.5f});
    _boardView->setPosition(size.width > 0 && size.height > 0 ? size.asPoint() / 2 : Vec2());
}

void GameView::_configureBufferArea() {
    _boardView->setCacheQuiverManager(_hudView->getCacheAreaQuiver());
    _boardView->setBroomAnimQuiverManager(_hudView->getBroomAnimQuiver());
    engine::Node* zone = _hudView->getBufferZoneNode();
    if (!zone) return;
    _boardView->setBufferZoneTouchNode(zone);
    _boardView->setBufferContainer(zone);
    refreshSlotAnchors();
}

// ---- As the owner of a scene

bool GameView::onAssignVORNMemberVariable(engine::Ref*, const std::string& name, engine::Node* node) {
    auto* member = name == "m_topUI" ? &m_topUI : name == "m_boardNode" ? &m_boardNode : nullptr;
    if (member) *member = node;
    return member;
}

GameView::MenuItemHandler GameView::onResolveVORNCCMenuItemSelector(engine::Ref* target, const std::string& name) {
    if (target != this || name != "onMenuClicked") return {};
    return [this](engine::Ref* sender) { onMenuClicked(sender); };
}

GameView::ControlHandler GameView::onResolveVORNCCControlSelector(engine::Ref* target, const std::string& name) {
    if (target != this || name != "onControlClicked") return {};
    return [this](engine::Ref* sender, int event) { onControlClicked(sender, event); };
}

// ---- Its parts

IBoardView* GameView::getBoardView() const {
    return _boardView.get();
}

IGameHUDView* GameView::getGameHUDView() const {
    return _hudView.get();
}

IPausePopupView* GameView::getPausePopupView() const {
    return _pausePopupView.get();
}

ISettlementPopupView* GameView::getSettlementPopupView() const {
    return _settlementPopupView.get();
}

ITutorialView* GameView::getTutorialView() const {
    return _tutorialView.get();
}

void GameView::setOnCellVisuallyUnlockedCallback(Callback callback) {
    if (_unlockManager) _unlockManager->onCellVisuallyUnlocked = std::move(callback);
}

void GameView::setOnTargetCapacityChangedCallback(std::function<void(int)> callback) {
    if (_unlockManager) _unlockManager->onTargetCapacityChanged = std::move(callback);
}

void GameView::setOnRequestRewardAdCallback(VideoRequest callback) {
    if (_unlockManager) _unlockManager->setOnRequestRewardAd(std::move(callback));
}

// ---- Boosters and tips

void GameView::setOnItemClick(std::function<void(int)> callback) {
    _propButtonHandler->setOnItemClick([this, callback = std::move(callback)](int type) {
        _boardView->markTouchHandled();
        if (callback) callback(type);
    });
}

void GameView::setOnPropButtonClicked(std::function<void(const std::string&)> callback) {
    _quiverHandler->setOnPropButtonClicked(std::move(callback));
}

void GameView::updatePropVisuals(int type, int count, bool isUnlocked, int unlockLevel, int price) {
    _propButtonHandler->updatePropVisuals(type, count, isUnlocked, unlockLevel, price);
}

void GameView::updateMagicWandState(int count, int price, bool isUnlocked) {
    updatePropVisuals(1, count, isUnlocked, 8, price);
}

void GameView::showPropUsageEffect(int type) {
    _propButtonHandler->showPropUsageEffect(type);
}

void GameView::showNoAdTip() {
    const auto onNotify = [this](const vornutils::QuiverNotifyData& data) {
        if (data.name != "无广告提示动画播放完毕" || !_noAdTip.isOpen()) return;
        const auto fade = engine::FadeOut::create(0.3f);
        const auto leave = engine::Call::create([this] { _noAdTip.closeSoon(); });
        _noAdTip.getLayer()->runAction(engine::Sequence::create(fade, leave));
    };
    if (!_noAdTip.open("Lirasto_通用模块_无广告提示.drovik", engine::Director::get().getRunningScene(), 0, onNotify))
        return;
    _noAdTip.getLayer()->setCascadeOpacityEnabled(true);
    refresh(_noAdTip.getScene());
}

void GameView::showAlert(const std::string&, const std::string&, const Callback& closed) {
    if (closed) closed();
}

void GameView::cancelAllFlyAnimations() {
    _effectPlayer->cancelAllFlyAnimations();
    if (_unlockManager) _unlockManager->stopAllFlying();
    _quiverHandler->cancelSlotUnlock();
    unscheduleAllCallbacks();
    _noAdTip.close();
}

// ---- Camera

void GameView::playBlockFocusAnimation(const std::vector<int>& cells, Callback done) {
    _blockFocusHandler->playBlockFocusAnimation(cells, std::move(done));
}

void GameView::playBlockTransitionAnimation(const std::vector<int>& cells, Callback done) {
    _blockFocusHandler->playBlockTransitionAnimation(cells, std::move(done));
}

void GameView::playZoomOutToBoardOverview(Callback done) {
    _blockFocusHandler->playZoomOutToBoardOverview(std::move(done));
}

void GameView::setGameAreaEdges(engine::Node* top, engine::Node* bottom) {
    _zoomPipeline->setEdgeNodes(top, bottom);
    _boardView->setEdgeNodes(top, bottom);
    _tutorialView->setGameAreaBottomEdgeNode(bottom);
}

void GameView::_alignBoardScaleToBufferBottom() {
    if (!_zoomPipeline->hasEdgeNodes()) return;
    switch (_zoomPipeline->getFocusState()) {
        case FocusState::Transitioning:
            return;
        case FocusState::BlockFocused:
            _blockFocusHandler->handleBlockFocusAlign();
            return;
        case FocusState::Idle:
        case FocusState::UserZoom:
            break;
    }
    const GridTransform rest = _zoomPipeline->alignToBufferBottom();
    _blockFocusHandler->setBoardOverviewTransform(rest);
    _boardView->setLevelEntryGridTransform(rest.scale, rest.position);
}

}  // namespace Vellora
