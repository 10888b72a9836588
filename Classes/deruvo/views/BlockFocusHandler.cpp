#include "deruvo/views/BlockFocusHandler.h"

#include "deruvo/views/board/BoardView.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Instants.h"

namespace Vellora {

namespace {

constexpr int MoveTag = 1179599699;

void call(const BlockFocusHandler::Done& done) {
    if (done) done();
}

}  // namespace

engine::Node* BlockFocusHandler::getGridRoot() const {
    return _pipeline ? _pipeline->getGridRoot() : nullptr;
}

void BlockFocusHandler::reset() {
    if (engine::Node* grid = getGridRoot()) grid->stopAllActionsByTag(MoveTag);
    _focusedCells.clear();
    _overview = {};
}

void BlockFocusHandler::letGo() {
    if (!_pipeline) return;
    const FocusState state = _pipeline->getFocusState();
    if (state != FocusState::Transitioning && state != FocusState::BlockFocused) return;
    if (engine::Node* grid = _pipeline->getGridRoot()) grid->stopAllActionsByTag(MoveTag);
    _pipeline->setFocusState(FocusState::Idle);
    _pipeline->getBoardView()->clearTouchContentBounds();
    _pipeline->getBoardView()->setDragLocked(false);
}

void BlockFocusHandler::moveTo(const GridTransform& target, float pause, Done arrived) {
    engine::Node& grid = *_pipeline->getGridRoot();
    grid.stopAllActionsByTag(MoveTag);
    _pipeline->setFocusState(FocusState::Transitioning);
    _pipeline->getBoardView()->setDragLocked(true);

    const auto land = [this, target, arrived = std::move(arrived)] {
        _pipeline->applyTransform(target);
        arrived();
    };
    auto* move =
        engine::Spawn::create(engine::ScaleTo::create(1, target.scale), engine::MoveTo::create(1, target.position));
    std::vector<engine::IntervalAction*> way{engine::Ease::create(move, engine::Curve::RateInOut, 2)};
    if (pause > 0) way.push_back(engine::Delay::create(pause));
    way.push_back(engine::Call::create(land));
    grid.runAction(engine::Sequence::create(way))->setTag(MoveTag);
}

GridTransform BlockFocusHandler::frame(const BlockMeasurement& block) const {
    const BoardMeasurement board = _pipeline->measureBoardBounds();
    return _pipeline->computeBlockFocusTransform(block, board.areaTopY, board.areaBottomY, board.gridOriginX,
                                                 board.gridOriginY);
}

void BlockFocusHandler::playBlockFocusAnimation(const std::vector<int>& cells, Done done) {
    if (!getGridRoot() || cells.empty()) return call(done);
    _focusedCells = cells;
    const BlockMeasurement block = _pipeline->measureBlockBounds(cells);
    const GridTransform target = frame(block);
    moveTo(target, 0, [this, target, block, done = std::move(done)] {
        BoardView& board = *_pipeline->getBoardView();
        _pipeline->setFocusState(FocusState::BlockFocused);
        _pipeline->syncTouchHandler(target.scale, target.position);
        board.setTouchContentBounds(block.minX, block.maxX, block.minY, block.maxY);
        board.setDragLocked(false);
        call(done);
    });
}

void BlockFocusHandler::playBlockTransitionAnimation(const std::vector<int>& cells, Done done) {
    if (!getGridRoot() || cells.empty()) return call(done);
    moveTo(_overview, 0.3f, [this, cells, done = std::move(done)] { playBlockFocusAnimation(cells, std::move(done)); });
}

void BlockFocusHandler::playZoomOutToBoardOverview(Done done) {
    if (!getGridRoot()) return call(done);
    const BoardMeasurement board = _pipeline->measureBoardBounds();
    const float scale = ZoomPipeline::computeMinScale(board);
    const float y = board.areaBottomY - board.gridOriginY - board.bottomOffset * scale;
    const GridTransform target{scale, {0, y / _pipeline->getBoardViewScale()}};
    moveTo(target, 0, [this, target, done = std::move(done)] {
        _pipeline->syncTouchHandlerMinScale(target.scale);
        letGo();
        call(done);
    });
}

bool BlockFocusHandler::handleBlockFocusAlign() {
    if (!_pipeline) return false;
    if (_pipeline->getFocusState() == FocusState::Transitioning) return true;  // The move ends in the right place.
    engine::Node* grid = _pipeline->getGridRoot();
    if (_pipeline->getFocusState() != FocusState::BlockFocused || _focusedCells.empty() || !grid) return false;
    const BoardView& board = *_pipeline->getBoardView();
    const bool hasZoomedIn = board.getZoom() > board.getMinScale() + 0.001f;
    const GridTransform target = frame(_pipeline->measureBlockBounds(_focusedCells));
    _pipeline->syncTouchHandler(target.scale, target.position);
    if (!hasZoomedIn) _pipeline->applyTransform(target);
    return true;
}

}  // namespace Vellora
