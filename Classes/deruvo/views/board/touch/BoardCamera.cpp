#include "deruvo/data/GlobalConfig.h"
#include "deruvo/views/ZoomPipeline.h"
#include "deruvo/views/board/BoardView.h"
#include "deruvo/views/board/touch/BoardTouchHandler.h"
#include "engine/stage/Director.h"

// The camera: scale and place of the grid root.

namespace Vellora {

using engine::Rect, engine::Size, engine::Vec2;

void BoardView::setZoom(float scale) {
    if (_winSweepTransformLock || !_parts.gridRoot) return;
    const float previous = _parts.gridRoot->getScale();
    _parts.gridRoot->setScale(scale);
    _touchHandler->ensurePositionWithinBounds(previous);
}

float BoardView::getZoom() const {
    return _parts.gridRoot ? _parts.gridRoot->getScale() : 1;
}

void BoardView::setCameraFocus(int row, int col, float scale) {
    if (!_parts.gridRoot) return;
    Size size = getContentSize();
    if (size.width <= 0 || size.height <= 0) size = engine::Director::get().getWinSize();
    const Vec2 cell = _parts.layout.getCellPos(row * _parts.layout.cols + col);
    _parts.gridRoot->setScale(scale);
    _parts.gridRoot->setPosition(size.asPoint() / 2 / getScale() - cell * scale);
    _touchHandler->ensurePositionWithinBounds(scale);
}

void BoardView::focusOnBlockRange(const std::vector<int>& indices) {
    if (!_parts.gridRoot || indices.empty() || !_zoomPipeline) return;
    if (_zoomPipeline->getFocusState() == FocusState::Transitioning) return;
    const BoardMeasurement board = _zoomPipeline->measureBoardBounds();
    const GridTransform target =
        _zoomPipeline->computeBlockFocusTransform(_zoomPipeline->measureBlockBounds(indices), board.areaTopY,
                                                  board.areaBottomY, board.gridOriginX, board.gridOriginY);
    _zoomPipeline->applyTransform(target);
    _zoomPipeline->setFocusState(FocusState::BlockFocused);
    _touchHandler->setScaleLimits(std::min(GlobalConfig::boardMinScale, target.scale), GlobalConfig::boardMaxScale);
    _touchHandler->ensurePositionWithinBounds(target.scale);
}

float BoardView::getMinScale() const {
    return _touchHandler->zoom.getMinScale();
}

void BoardView::updateMinScale(float scale) {
    _touchHandler->setScaleLimits(scale, GlobalConfig::boardMaxScale);
}

void BoardView::setDragLocked(bool locked) {
    _touchHandler->dragLocked = locked;
}

void BoardView::setTouchHandlerTopAlignedPosition(Vec2 position) {
    _touchHandler->zoom.setTopAlignedPosition(position);
}

void BoardView::clearTouchHandlerTopAlignedPosition() {
    _touchHandler->zoom.setTopAlignedPosition(std::nullopt);
}

void BoardView::setEdgeNodes(engine::Node* top, engine::Node* bottom) {
    _parts.topEdge = top;
    _parts.bottomEdge = bottom;
}

void BoardView::setTouchContentBounds(float minX, float maxX, float minY, float maxY) {
    _touchHandler->setContentBounds(minX, maxX, minY, maxY);
}

void BoardView::clearTouchContentBounds() {
    const Vec2 size = Vec2(float(_parts.layout.cols), float(_parts.layout.rows)) * BoardLayout::CellSize;
    _touchHandler->zoom.setContentBounds({-size / 2, Size(size)});
}

void BoardView::setLevelEntryGridTransform(float scale, Vec2 position) {
    if (_zoomPipeline) _zoomPipeline->setLevelEntryTransform({scale, position});
}

void BoardView::setOnZoomChanged(std::function<void(float scale, Vec2 position)> callback) {
    _touchHandler->zoom.onChanged = std::move(callback);
}

void BoardView::markTouchHandled() {
    _touchHandler->markTouchHandled();
}

// ---- Edges

bool BoardView::getBoardGridCellWorldRect(int row, int col, Rect* rect) const {
    const BoardLayout& layout = _parts.layout;
    if (!rect || !_parts.gridRoot || row < 0 || row >= layout.rows || col < 0 || col >= layout.cols) return false;
    constexpr float side = BoardLayout::CellSize;
    const Vec2 corner = layout.getCellPos(row * layout.cols + col) - Vec2(side, side) / 2;
    *rect = _parts.gridRoot->convertToWorldSpace(Rect(corner, {side, side}));
    return true;
}

float BoardView::getBoardTopWorldY() const {
    return _parts.gridRoot ? _parts.gridRoot->convertToWorldSpace(Vec2(0, _parts.layout.getBounds().maxY())).y : 0;
}

float BoardView::getBoardBottomWorldY() const {
    return _parts.gridRoot ? _parts.gridRoot->convertToWorldSpace(Vec2(0, _parts.layout.getBounds().minY())).y : 0;
}

float BoardView::getBoardLeftWorldX() const {
    return _parts.gridRoot ? _parts.gridRoot->convertToWorldSpace(Vec2(_parts.layout.getBounds().minX(), 0)).x : 0;
}

float BoardView::getBoardRightWorldX() const {
    return _parts.gridRoot ? _parts.gridRoot->convertToWorldSpace(Vec2(_parts.layout.getBounds().maxX(), 0)).x : 0;
}

}  // namespace Vellora
