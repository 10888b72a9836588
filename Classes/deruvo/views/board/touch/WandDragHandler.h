#pragma once

#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/views/board/BoardParts.h"
#include "engine/events/Listeners.h"
#include "vorn_utils/QCore/scripts/QUQuiverLayer.h"

namespace Vellora {

/// The magic wand, which the player drags over the board. It jumps from corner to corner between the cells; where it is
/// let go, it names the cell to its upper right.
class WandDragHandler : public engine::Ref {
public:
    static WandDragHandler* create(const BoardParts& parts) { return createBoardHelper<WandDragHandler>(parts); }
    explicit WandDragHandler(const BoardParts& parts) : _parts(parts) {}
    bool init() { return _parts.board; }
    ~WandDragHandler() override { resetWandState(); }

    /// Makes the wand on the grid, unless there is one. Without its scene there is none.
    void ensureWandNode();
    /// Another node for a wand. Null is ignored.
    void setWandNode(engine::Node* wand);

    /// Brings the wand to the middle of what is in sight, or hides it.
    void setWandMode(bool on);
    void resetWandPosition();
    /// Strikes. `done` comes when the scene has played, after three seconds at the latest.
    void playWandUsageAnim(IBoardView::Done done);
    /// Forgets the wand and all that waits for it.
    void resetWandState();
    /// Only stops hearing touches.
    void cleanup();

    /// The side of a cell on the screen. Beside the grid, a finger reaches gems within two and a half cells.
    void updateWandScale(float cellSide);

    /// Hears the cell, or beside the grid the nearest gem.
    std::function<void(int index)> onWandAction;

    // ---- Sums, in the grid root's space

    /// The corner between four cells that is nearest.
    engine::Vec2 snapToGrid(engine::Vec2 place) const;
    /// -1 beside the grid.
    int positionToGridIndex(engine::Vec2 place) const { return _parts.layout.positionToGridIndex(place); }
    /// What the wand points at; a finger that lets it go beside the grid means a gem near it. -1 for nothing.
    int detectWandCollision(engine::Vec2 fingerInWorld) const;

private:
    void _createWandTouchListener();
    /// The part of the screen that shows the board. Null when it has no size.
    const engine::Node* getGameArea() const;
    engine::Vec2 getMiddleInSight() const;
    /// The finger's place on the grid, or the nearest where the wand and the cell that it names are in sight.
    engine::Vec2 getPlaceInSight(engine::Vec2 finger) const;
    bool isWithinReach(const engine::Touch& touch) const;
    void finishUsage();

    const BoardParts& _parts;
    engine::RefPtr<engine::Node> _wandNode;
    engine::RefPtr<vornutils::QUQuiverLayer> _wandLayer;
    engine::RefPtr<engine::TouchListener> _listener;
    IBoardView::Done _pendingCompletion;
    float _wandScale = BoardLayout::CellSize;
    bool _wandMode = false, _dragging = false;
};

}  // namespace Vellora
