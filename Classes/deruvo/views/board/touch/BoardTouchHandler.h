#pragma once

#include <functional>
#include <vector>

#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/views/board/BoardParts.h"
#include "deruvo/views/board/touch/BoardZoom.h"
#include "engine/events/Listeners.h"

namespace Vellora {

/// Turns fingers on the board into clicks on cells and slots, into clicks beside them, and into moves of the camera.
///
/// One finger taps, or drags a board that is zoomed in; two fingers zoom.
class BoardTouchHandler : public engine::Ref {
public:
    static BoardTouchHandler* create(const BoardParts& parts) { return createBoardHelper<BoardTouchHandler>(parts); }
    explicit BoardTouchHandler(const BoardParts& parts) : _parts(parts) {}
    bool init() { return _parts.board; }
    ~BoardTouchHandler() override { removeTouchListener(); }

    /// Listens with the place of the board's node in the scene, and takes every touch that reaches it.
    void setupTouchListener();
    /// Forgets the fingers that are down.
    void removeTouchListener();

    BoardZoom zoom;
    float clickTolerance = 1;  ///< Side of the square in which a tap looks for cells, in cells.
    bool dragLocked = false;

    /// Moves over it never drag the board. Not retained.
    void setBufferZoneTouchNode(engine::Node* node) { _bufferZoneTouchNode = node; }

    /// The touch that is under way doesn't count as a tap beside the board.
    void markTouchHandled() { _touchHandled = true; }

    IBoardView::CellClick onCellClick;  ///< The nearest cell comes first.
    IBoardView::Done onBlankClick;

    // ---- The camera; see `BoardZoom`

    void setScaleLimits(float min, float max) { zoom.setScaleLimits(min, max); }
    void setContentBounds(float minX, float maxX, float minY, float maxY) {
        zoom.setContentBounds({minX, minY, maxX - minX, maxY - minY});
    }
    bool applyPinchScale(float scale, engine::Vec2 focalPoint) { return zoom.applyPinchScale(scale, focalPoint); }
    void ensurePositionWithinBounds(float previousScale) { zoom.ensurePositionWithinBounds(previousScale); }
    engine::Vec2 clampGridPosition(engine::Vec2 position, float scale) const {
        return zoom.clampGridPosition(position, scale);
    }
    engine::Vec2 getVisibleCenter() const { return zoom.getVisibleCenter(); }

    // ---- What a tap means

    /// The slot under a point of the world, or -1. One with a gem comes before an empty one.
    int detectSlotHit(engine::Vec2 location) const;
    /// The cells around a place in the grid root's space, the nearest first. Those beside it must be in sight.
    std::vector<int> getCellCandidates(engine::Vec2 place) const;

private:
    bool onTouchBegan(engine::Touch* touch);
    void onTouchMoved(engine::Touch* touch);
    void onTouchEnded(engine::Touch* touch);
    void handleClickDetection(const engine::Touch& touch);
    void handleSingleFingerDrag(const engine::Touch& touch);
    void pinch();
    void anchorDrag(const engine::Touch& touch);
    void anchorPinch();

    engine::Vec2 toGrid(engine::Vec2 location) const;
    bool isInGridZone(engine::Vec2 location) const;
    bool isOnBoard(engine::Vec2 location) const;
    bool isInBufferZone(engine::Vec2 location) const;

    const BoardParts& _parts;
    engine::WeakPtr<engine::Node> _bufferZoneTouchNode;
    engine::RefPtr<engine::TouchListener> _boardListener, _blankTapListener;
    const engine::Touch* _blankTapTouch = nullptr;
    bool _touchHandled = false;
    bool _beganOnBlank = false;

    std::vector<engine::RefPtr<engine::Touch>> _activeTouches;  ///< In the order in which they came.
    bool _dragging = false, _pinching = false;
    engine::Vec2 _dragStartLocation, _dragStartPosition;
    float _pinchStartDistance = 0, _pinchStartScale = 1;
};

}  // namespace Vellora
