/*
 * Works out the scale and position at which the board fits between two edge nodes, moves its grid
 * root there, and keeps the touch handler's limits in step. Measuring puts the grid at rest, so
 * results do not depend on the present zoom; the sums turn a measurement into a target, and
 * applyTransform carries it out. alignToBufferBottom joins these: the first call after a reset
 * centres the board and records its upper edge and scale, and later calls build on both. The edge
 * nodes must be set before that, as the board's measurement is all zero without them.
 */
#include "deruvo/views/ZoomPipeline.h"

#include "deruvo/data/GlobalConfig.h"
#include "deruvo/views/board/BoardView.h"
#include "engine/stage/Director.h"

namespace Vellora {

using engine::Vec2;

namespace {

constexpr float SmallestScale = 0.3f;
// Also the limit below which a height, width or view scale counts as zero, which keeps it out of
// divisions.
constexpr float Tolerance = 0.001f;
constexpr float SideMargin = 0.1f;  ///< Of the screen's width.

/// Puts the grid root to rest while something is measured.
class AtRest {
public:
    // The present transform is saved before the body changes it, and the destructor puts it back
    // on every way out.
    explicit AtRest(engine::Node& grid) : _grid(grid), _before{grid.getScale(), grid.getPosition()} {
        _grid.setScale(1);
        _grid.setPosition(Vec2());
    }
    ~AtRest() {
        _grid.setScale(_before.scale);
        _grid.setPosition(_before.position);
    }

private:
    engine::Node& _grid;
    GridTransform _before;
};

float worldY(const engine::Node& marker) {
    return marker.convertToWorldSpace(Vec2()).y;
}

float available(const BoardMeasurement& board) {
    return board.areaTopY - board.areaBottomY;
}

/// Whether the board fits into its room at this scale.
bool fits(const BoardMeasurement& board, float scale) {
    // A board without height fits at any scale, so callers divide by the height only when it is
    // above the tolerance.
    return board.boardHeight <= Tolerance || scale * board.boardHeight <= available(board);
}

/// From `scale` towards `wanted`, as far as the height of the room allows.
float growWithin(const BoardMeasurement& board, float scale, float wanted) {
    // Never answers less than `scale`. With a room of 600 and a board of 400, a wish for 2 would
    // need 800, so the answer is 600 / 400 = 1.5.
    return std::max(scale, fits(board, wanted) ? wanted : available(board) / board.boardHeight);
}

}  // namespace

const char* focusStateName(FocusState state) {
    static constexpr const char* names[] = {"Idle", "BlockFocused", "Transitioning", "UserZoom"};
    const int number = int(state);
    // An enum can hold a number outside its names, so the range is checked before the lookup.
    return number >= 0 && number < 4 ? names[number] : "Unknown";
}

ZoomPipeline::ZoomPipeline(BoardView* board) : _board(board), _maxScale(GlobalConfig::boardMaxScale) {}

void ZoomPipeline::setEdgeNodes(engine::Node* top, engine::Node* bottom) {
    _topEdgeNode = top;
    _bottomEdgeNode = bottom;
}

void ZoomPipeline::reset() {
    // A fresh object brings back all defaults, above all the initial centring. Whatever must
    // survive a level change has to be copied over here.
    ZoomPipeline fresh(_board);
    fresh.setEdgeNodes(_topEdgeNode.get(), _bottomEdgeNode.get());
    fresh._maxScale = _maxScale;
    *this = fresh;
}

void ZoomPipeline::onUserZoomChanged(float scale, Vec2 position) {
    // Only takes note; the grid is not moved from here.
    _current = {scale, position};
    // Who looks around in a block is still in it.
    if (_focusState != FocusState::BlockFocused) _focusState = FocusState::UserZoom;
}

engine::Node* ZoomPipeline::getGridRoot() const {
    return _board ? _board->getGridRoot() : nullptr;
}

float ZoomPipeline::getBoardViewScale() const {
    // Sums divide by this, so a view scaled to nearly nothing counts as 1.
    return _board && _board->getScale() >= Tolerance ? _board->getScale() : 1;
}

void ZoomPipeline::setLevelEntryTransform(const GridTransform& transform) {
    _levelEntry = transform;
    _hasLevelEntrySnapshot = true;
}

// ---- Measures

BoardMeasurement ZoomPipeline::measureBoardBounds() const {
    engine::Node* grid = getGridRoot();
    if (!grid || !hasEdgeNodes()) return {};
    // Must stand before the first reading. The returned values are computed before it puts the
    // grid back.
    const AtRest rest(*grid);
    const Vec2 origin = grid->convertToWorldSpace(Vec2());
    const float top = _board->getBoardTopWorldY(), bottom = _board->getBoardBottomWorldY();
    const float left = _board->getBoardLeftWorldX(), right = _board->getBoardRightWorldX();
    return {.topOffset = top - origin.y,
            .bottomOffset = bottom - origin.y,
            .leftOffset = left - origin.x,
            .rightOffset = right - origin.x,
            .areaTopY = worldY(*_topEdgeNode.get()),
            .areaBottomY = worldY(*_bottomEdgeNode.get()),
            .gridOriginY = origin.y,
            .gridOriginX = origin.x,
            .boardHeight = top - bottom,
            .boardWidth = right - left};
}

BlockMeasurement ZoomPipeline::measureBlockBounds(const std::vector<int>& cells) const {
    engine::Node* grid = getGridRoot();
    if (!grid || cells.empty()) return {};
    const Vec2 half = Vec2(BoardLayout::CellSize, BoardLayout::CellSize) / 2;
    // Starts as a single corner of the first cell and is widened by the loop, which visits that
    // cell again. Cells of size 10 centred at (5, 5) and (25, 5) give (0, 0) to (30, 10).
    Vec2 low = _board->getLayout().getCellPos(cells[0]) - half, high = low;
    for (const int cell : cells) {
        const Vec2 center = _board->getLayout().getCellPos(cell);
        low = {std::min(low.x, center.x - half.x), std::min(low.y, center.y - half.y)};
        high = {std::max(high.x, center.x + half.x), std::max(high.y, center.y + half.y)};
    }

    const AtRest rest(*grid);
    const Vec2 origin = grid->convertToWorldSpace(Vec2());
    // Converted with the grid at rest, so the offsets still contain the scale of the nodes above
    // it.
    const Vec2 lowOffset = grid->convertToWorldSpace(low) - origin;
    const Vec2 highOffset = grid->convertToWorldSpace(high) - origin;
    return {.minX = low.x,
            .maxX = high.x,
            .minY = low.y,
            .maxY = high.y,
            .topOffset = highOffset.y,
            .bottomOffset = lowOffset.y,
            .leftOffset = lowOffset.x,
            .rightOffset = highOffset.x,
            .centerX = (lowOffset.x + highOffset.x) / 2,
            .centerY = (lowOffset.y + highOffset.y) / 2,
            .width = highOffset.x - lowOffset.x,
            .height = highOffset.y - lowOffset.y};
}

// ---- Sums

float ZoomPipeline::computeMinScale(const BoardMeasurement& board) {
    // Only shrinks: a room of 600 for a board of 800 gives 0.75. A board of 3000 would need 0.2
    // and is held at 0.3, where it no longer fits.
    const float fit = fits(board, 1) ? 1 : available(board) / board.boardHeight;
    return std::max(fit, SmallestScale);
}

/// Narrow boards grow until their sides keep the margin, as far as the height allows. Not on the first level, where a
/// hand points to fixed places.
GridTransform ZoomPipeline::computeInitialCenterTransform(const BoardMeasurement& board) const {
    float scale = computeMinScale(board);
    if (GlobalConfig::currentLevelId != 1 && board.boardWidth > 0) {
        const float width = engine::Director::get().getVisibleSize().width;
        // With a screen 1000 wide the sides may take 800, so a board 500 wide wishes for 1.6 and
        // gets it if the height allows.
        scale = growWithin(board, scale, width * (1 - 2 * SideMargin) / board.boardWidth);
    }
    const float middle = (board.areaTopY + board.areaBottomY) / 2;
    // The board's middle need not be the grid's origin, and its offset grows with the scale. For a
    // room from 200 to 1000, an origin at 500 and offsets of 300 and -200 at scale 1, this is 600
    // - 500 - 50 = 50, and the board then spans 350 to 850.
    const float y = middle - board.gridOriginY - scale * (board.topOffset + board.bottomOffset) / 2;
    return {scale, {0, y / getBoardViewScale()}};
}

GridTransform ZoomPipeline::computeTopAlignedTransform(const BoardMeasurement& board, float topY,
                                                       float preferredScale) const {
    float scale = growWithin(board, computeMinScale(board), preferredScale);
    // The upper edge may lie below the top of the room, so a scale that fits the whole room can
    // still reach too low. With `topY` at 900, a bottom of 300 and a height of 800, scale 1 would
    // end at 100; 600 / 800 = 0.75 ends at 300.
    if (board.boardHeight > Tolerance && topY - board.boardHeight * scale < board.areaBottomY)
        scale = std::max(SmallestScale, (topY - board.areaBottomY) / board.boardHeight);
    return {scale, {0, (topY - board.gridOriginY - board.topOffset * scale) / getBoardViewScale()}};
}

GridTransform ZoomPipeline::computeBlockFocusTransform(const BlockMeasurement& block, float areaTopY, float areaBottomY,
                                                       float gridOriginX, float gridOriginY) const {
    const float width = engine::Director::get().getWinSize().width;
    const float heightFit = block.height > Tolerance ? (areaTopY - areaBottomY) / block.height : 1;
    const float widthFit = block.width > Tolerance ? width / block.width : 1;
    // The smaller of the two fits keeps the block inside in both directions. A side without extent
    // asks for 1.
    const float scale = std::max(SmallestScale, std::min(widthFit, heightFit));
    const Vec2 target(width / 2, (areaTopY + areaBottomY) / 2);
    const Vec2 center(block.centerX, block.centerY);
    // Scaling moves the block's centre away from the grid's origin, so the scaled centre is what
    // has to land on the target.
    return {scale, (target - Vec2(gridOriginX, gridOriginY) - center * scale) / getBoardViewScale()};
}

// ---- Moving the board

void ZoomPipeline::applyTransform(const GridTransform& transform) {
    engine::Node* grid = getGridRoot();
    // Without a grid `_current` stays as it is too, so it never claims a move that did not happen.
    if (!grid) return;
    grid->setScale(transform.scale);
    grid->setPosition(transform.position);
    _current = transform;
}

GridTransform ZoomPipeline::alignToBufferBottom() {
    const BoardMeasurement board = measureBoardBounds();
    if (_initialCentering) return centerBoard(board);

    // Wishing for the scale of the first centring lets the board grow back when the strip shrinks
    // again.
    const GridTransform target = computeTopAlignedTransform(board, _recordedTopY, _initialUpscaledMinScale);
    // The old minimum is needed to tell whether the player has zoomed in. If it falls from 1 to
    // 0.8 while the board stands at 1, comparing with the new one would look like zooming, and the
    // board would not shrink.
    const float minScaleBefore = std::exchange(_minScale, target.scale);
    const bool hasZoomedIn = _current.scale > minScaleBefore + Tolerance;
    const bool isElsewhere =
        std::abs(target.position.y - _current.position.y) > 0.5f || std::abs(target.scale - _current.scale) > Tolerance;
    if (!hasZoomedIn && isElsewhere) applyTransform(target);
    // Also when the board was left alone, so that zooming out leads to the new place and not to an
    // outdated one.
    restAt(target);
    return target;
}

GridTransform ZoomPipeline::centerBoard(const BoardMeasurement& board) {
    const GridTransform target = computeInitialCenterTransform(board);
    _minScale = _initialUpscaledMinScale = target.scale;
    applyTransform(target);
    // Read after the move, since later alignments hold the board to the edge where it now stands.
    if (_board) _recordedTopY = _board->getBoardTopWorldY();
    _initialCentering = false;
    _hasRecordedTopY = true;
    _focusState = FocusState::Idle;
    restAt(target);
    return target;
}

/// Zooming out leads back there.
void ZoomPipeline::restAt(const GridTransform& transform) {
    _topAlignedPosition = transform.position;
    _hasTopAlignedPosition = true;
    syncTouchHandler(transform.scale, transform.position);
}

void ZoomPipeline::syncTouchHandlerMinScale(float scale) {
    if (_board) _board->updateMinScale(scale);
}

void ZoomPipeline::syncTouchHandler(float scale, Vec2 topAlignedPosition) {
    if (!_board) return;
    // The minimum and the resting position come from one transform and are handed over together.
    _board->updateMinScale(scale);
    _board->setTouchHandlerTopAlignedPosition(topAlignedPosition);
}

void ZoomPipeline::clearTouchHandlerTopAlignedPosition() {
    if (_board) _board->clearTouchHandlerTopAlignedPosition();
}

}  // namespace Vellora
