#include "deruvo/views/board/BoardView.h"

#include "deruvo/data/GlobalConfig.h"
#include "deruvo/views/board/BoardAnimator.h"
#include "deruvo/views/board/BoardBorderRenderer.h"
#include "deruvo/views/board/GemAnimHelper.h"
#include "deruvo/views/board/GemFactory.h"
#include "deruvo/views/board/effects/BoardEffectHandler.h"
#include "deruvo/views/board/effects/SpriteFeedbackNew.h"
#include "deruvo/views/board/touch/BoardTouchHandler.h"
#include "deruvo/views/board/touch/WandDragHandler.h"
#include "engine/events/EventDispatcher.h"
#include "engine/stage/Director.h"

// Building the board and taking it down.

namespace Vellora {

using engine::Node, engine::Size, engine::Vec2;

BoardView* BoardView::create() {
    return engine::create<BoardView>();
}

BoardView::BoardView() {
    _parts.board = this;
    _touchHandler = BoardTouchHandler::create(_parts);
    _animator = BoardAnimator::create(_parts);
    _border = BoardBorderRenderer::create();
    _gemAnimator = GemAnimHelper::create();
    _effectHandler = BoardEffectHandler::create();
    _feedback = SpriteFeedbackNew::create(50, 500, 10);
    _wandHandler = WandDragHandler::create(_parts);
}

BoardView::~BoardView() {
    takeAllDown();
}

void BoardView::show(const Data& data) {
    _cleanupBeforeShow();
    if (data.rows <= 0 || data.cols <= 0) return;
    _cellColors = data.cellColors;
    _parts.layout = BoardLayoutHelper::calculateLayout(_cellColors, data.rows, data.cols);
    _applyAutoScale();
    _createShowRootNodes();
    _renderBases();
    _renderBorder();
    for (size_t i = 0; i < data.gridData.size(); ++i)
        if (data.gridData[i] >= 0) _createAndPlaceGem(int(i), data.gridData[i]);
    _configureTouchHandler();
    setLevelEntryGridTransform(getZoom(), _parts.gridRoot->getPosition());
    _feedback->startAsyncPreload(this);
    prepareLights();
}

void BoardView::_cleanupBeforeShow() {
    takeAllDown();
    stopAllActions();
    unscheduleAllCallbacks();
    engine::EventDispatcher::get().removeListenersOf(this);
}

void BoardView::removeUI() {
    takeAllDown();
}

void BoardView::takeAllDown() {
    _stopWinSweepGridResetAnimation();
    _clearBatchSweepNode();
    _clearSharkAllBatchNode();
    _recycleSweeps();
    _touchHandler->removeTouchListener();
    _feedback->stopAsyncPreload();
    _wandHandler->resetWandState();
    _effectHandler->cancelBroom();
    _gemAnimator->stopAllAnims();
    // Those of the strip lie in a scene that stays.
    while (!_parts.gems.empty()) _parts.remove(_parts.gems.begin()->first);
    _bases.clear();
    removeAllChildren();
    _parts.gridRoot.reset();
    _parts.layout = {};
    _sweepRoot.reset();
    _cellColors.clear();
    _selectionEffectsSuppressed = _pickupSoundPlayed = false;
}

void BoardView::_applyAutoScale() {
    const Size window = engine::Director::get().getWinSize();
    Size available = getParent() ? getParent()->getContentSize() : window;
    if (available.width < window.width / 2 || available.height < window.height * 0.4f) available = window;
    const Size grid(float(_parts.layout.cols) * BoardLayout::CellSize,
                    float(_parts.layout.rows) * BoardLayout::CellSize);
    setScale(BoardLayoutHelper::calculateScaleToFit(grid, available, 40));
}

void BoardView::_createShowRootNodes() {
    _parts.gridRoot = Node::create();
    _parts.gridRoot->setCascadeOpacityEnabled(true);
    addChild(_parts.gridRoot.get(), 0);
    addChild(_gemAnimator.get(), -1);
    _gemAnimator->scheduleUpdate();
    // Above the gems: what lies on them, then the light that runs over them.
    _parts.gridRoot->addChild(Node::create(), 200, "HighlightRoot");
    _sweepRoot = Node::create();
    _parts.gridRoot->addChild(_sweepRoot.get(), 201, "SweepRoot");
}

Vec2 BoardView::getCalculatedPosition(int index) const {
    const Vec2 place = _parts.getCalculatedPosition(index);
    return _parts.isSlot(index) ? convertToNodeSpace(_parts.getHome(index)->convertToWorldSpace(place)) : place;
}

bool BoardView::isPlayable(int cell) const {
    return size_t(cell) < _cellColors.size() && _cellColors[size_t(cell)] >= 0;
}

void BoardView::_renderBases() {
    for (int i = 0; i < _parts.layout.getCellCount(); ++i) {
        if (!isPlayable(i)) continue;
        Node* base = GemFactory::createBase(_cellColors[size_t(i)], _basePicture);
        base->setPosition(_parts.layout.getCellPos(i));
        _parts.gridRoot->addChild(base, -1);
        _bases[i] = base;
    }
}

void BoardView::_renderBorder() {
    const BoardLayout& layout = _parts.layout;
    _border->setBorderParams(6, 12);
    _border->renderBorderForCells(_cellColors, layout.rows, layout.cols, {BoardLayout::CellSize, BoardLayout::CellSize},
                                  layout.gridOffset);
    _parts.gridRoot->addChild(_border.get(), 0);
}

void BoardView::_configureTouchHandler() {
    BoardTouchHandler& touches = *_touchHandler;
    // Where taps are still being learned they must be exact.
    touches.clickTolerance = GlobalConfig::clickTolerance * (GlobalConfig::currentLevelId < 2 ? 0.5f : 1);
    touches.onCellClick = _onCellClick;
    touches.onBlankClick = _onBlankClick;
    touches.zoom.setNodes(this, _parts.gridRoot.get());
    touches.zoom.setScaleLimits(GlobalConfig::boardMinScale, GlobalConfig::boardMaxScale);
    touches.zoom.setContentBounds(_parts.layout.getBounds());
    std::vector<Vec2> cells;
    for (int i = 0; i < _parts.layout.getCellCount(); ++i)
        if (isPlayable(i)) cells.push_back(_parts.layout.getCellPos(i));
    touches.zoom.setCells(std::move(cells));
    touches.setupTouchListener();
}

}  // namespace Vellora
