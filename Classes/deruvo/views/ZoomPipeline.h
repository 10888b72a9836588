#pragma once

#include <string>
#include <vector>

#include "engine/nodes/Node.h"

namespace Vellora {

class BoardView;

enum class FocusState {
    Idle = 0,
    BlockFocused = 1,
    Transitioning = 2,  ///< An animation owns the camera.
    UserZoom = 3,
};

/// "Idle" … "UserZoom"; "Unknown" for anything else.
const char* focusStateName(FocusState state);

/// Where the board's grid root stands, in the board view's units.
struct GridTransform {
    float scale = 1;
    engine::Vec2 position;
};

/// The board and the room for it on screen, in world units, with the grid root at rest: scale 1 and position (0, 0).
/// Offsets count from the grid's origin.
struct BoardMeasurement {
    float topOffset = 0, bottomOffset = 0, leftOffset = 0, rightOffset = 0;
    float areaTopY = 0, areaBottomY = 0;
    float gridOriginY = 0, gridOriginX = 0;
    float boardHeight = 0, boardWidth = 0;
};

/// Some cells of the board, measured in the same way. The bounds are in the grid's own units.
struct BlockMeasurement {
    float minX = 0, maxX = 0, minY = 0, maxY = 0;
    float topOffset = 0, bottomOffset = 0, leftOffset = 0, rightOffset = 0;
    float centerX = 0, centerY = 0;
    float width = 0, height = 0;
};

/// The board's camera: how large the board stands and where, between the top of the game area and the buffer strip.
///
/// The first alignment of a level centres the board. Later ones keep its upper edge where it is, and only make it
/// smaller when the strip grows into it. Whoever has zoomed in is left alone.
class ZoomPipeline {
public:
    explicit ZoomPipeline(BoardView* board);

    /// Two nodes that mark the upper and lower edge of the room for the board.
    void setEdgeNodes(engine::Node* top, engine::Node* bottom);
    bool hasEdgeNodes() const { return bool(_topEdgeNode) && bool(_bottomEdgeNode); }

    /// For a new level.
    void reset();
    /// Fits the board into its room. Answers where it belongs, also when it was not moved.
    GridTransform alignToBufferBottom();
    void applyTransform(const GridTransform& transform);
    /// The player zoomed or dragged.
    void onUserZoomChanged(float scale, engine::Vec2 position);

    // ---- Measures; all zero while there is no board

    BoardMeasurement measureBoardBounds() const;
    BlockMeasurement measureBlockBounds(const std::vector<int>& cells) const;

    // ---- Sums

    static float computeMinScale(const BoardMeasurement& board);
    GridTransform computeInitialCenterTransform(const BoardMeasurement& board) const;
    /// With the board's upper edge at `topY`, and as large as `preferredScale` where there is room.
    GridTransform computeTopAlignedTransform(const BoardMeasurement& board, float topY, float preferredScale) const;
    GridTransform computeBlockFocusTransform(const BlockMeasurement& block, float areaTopY, float areaBottomY,
                                             float gridOriginX, float gridOriginY) const;

    // ---- What the player's fingers may do

    void syncTouchHandlerMinScale(float scale);
    void syncTouchHandler(float scale, engine::Vec2 topAlignedPosition);
    void clearTouchHandlerTopAlignedPosition();

    // ---- State

    FocusState getFocusState() const { return _focusState; }
    void setFocusState(FocusState state) { _focusState = state; }
    float getCurrentScale() const { return _current.scale; }
    engine::Vec2 getCurrentPosition() const { return _current.position; }
    float getMinScale() const { return _minScale; }
    float getMaxScale() const { return _maxScale; }
    engine::Vec2 getTopAlignedPosition() const { return _topAlignedPosition; }
    bool hasTopAlignedPosition() const { return _hasTopAlignedPosition; }
    float getInitialUpscaledMinScale() const { return _initialUpscaledMinScale; }
    bool isInitialCentering() const { return _initialCentering; }
    float getRecordedTopY() const { return _recordedTopY; }
    bool hasRecordedTopY() const { return _hasRecordedTopY; }

    void setBoardOverviewTransform(const GridTransform& transform) { _boardOverview = transform; }
    float getBoardOverviewScale() const { return _boardOverview.scale; }
    engine::Vec2 getBoardOverviewPosition() const { return _boardOverview.position; }
    void setLevelEntryTransform(const GridTransform& transform);
    float getLevelEntryScale() const { return _levelEntry.scale; }
    engine::Vec2 getLevelEntryPosition() const { return _levelEntry.position; }
    bool hasLevelEntrySnapshot() const { return _hasLevelEntrySnapshot; }

    BoardView* getBoardView() const { return _board; }
    /// Null before the board is shown.
    engine::Node* getGridRoot() const;
    /// 1 without a board.
    float getBoardViewScale() const;

private:
    GridTransform centerBoard(const BoardMeasurement& board);
    void restAt(const GridTransform& transform);

    BoardView* _board;
    engine::WeakPtr<engine::Node> _topEdgeNode, _bottomEdgeNode;
    FocusState _focusState = FocusState::Idle;
    GridTransform _current;
    float _minScale = 1;
    float _maxScale;
    engine::Vec2 _topAlignedPosition;
    bool _hasTopAlignedPosition = false;
    bool _initialCentering = true;
    bool _hasRecordedTopY = false;
    float _recordedTopY = 0;
    float _initialUpscaledMinScale = 0;
    GridTransform _boardOverview;
    bool _hasLevelEntrySnapshot = false;
    GridTransform _levelEntry;
};

}  // namespace Vellora
