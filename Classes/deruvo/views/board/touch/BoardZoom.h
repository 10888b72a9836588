#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/nodes/Node.h"

namespace Vellora {

/// Scale and place of the board's grid root, as fingers change them, and the limits that keep the board in sight.
///
/// The grid root is a child of the board's node, whose parent is the area that the player sees.
class BoardZoom {
public:
    /// Neither is retained. Without them nothing moves.
    void setNodes(engine::Node* board, engine::Node* gridRoot);
    engine::Node* getGridRoot() const { return _gridRoot.get(); }

    void setScaleLimits(float min, float max);
    float getMinScale() const { return _minScale; }
    float limitScale(float scale) const;
    bool isZoomedIn() const;

    /// What must stay in sight, in units of the grid root.
    void setContentBounds(const engine::Rect& bounds) { _contentBounds = bounds; }
    /// The cells in it, which may leave large corners empty. One of them always stays in sight.
    void setCells(std::vector<engine::Vec2> middles) { _cells = std::move(middles); }

    /// Where the grid root rests when it is zoomed out all the way. Else it lies in the middle of the area.
    void setTopAlignedPosition(std::optional<engine::Vec2> position) { _topAlignedPosition = position; }
    const std::optional<engine::Vec2>& getTopAlignedPosition() const { return _topAlignedPosition; }

    /// While locked, fingers and `ensurePositionWithinBounds` change nothing.
    void setTransformLocked(bool locked) { _locked = locked; }
    bool isTransformLocked() const { return _locked; }

    /// Puts the grid root there, or as near as the limits allow, and tells the listener.
    void dragTo(engine::Vec2 position);
    /// Zooms around a point of the world. Answers whether the scale changed.
    bool applyPinchScale(float scale, engine::Vec2 focalPoint);
    /// To be called after the scale was changed. Zooming out leads the board to where it rests. Below 0 the scale
    /// before is not known.
    void ensurePositionWithinBounds(float previousScale);

    engine::Vec2 clampGridPosition(engine::Vec2 position, float scale) const;
    /// The middle of the area that the player sees, in the space of the board's node.
    engine::Vec2 getVisibleCenter() const { return getVisibleArea().center(); }

    /// Hears what fingers do.
    std::function<void(float scale, engine::Vec2 position)> onChanged;

private:
    engine::Rect getVisibleArea() const;
    engine::Vec2 getRestingPosition() const;
    engine::Vec2 keepCellInSight(engine::Vec2 position, float scale) const;
    /// From 0, zoomed out all the way, to 1.
    float getProgress(float scale) const;
    bool hasOneScale() const { return _maxScale - _minScale <= 0.001f; }

    engine::WeakPtr<engine::Node> _board, _gridRoot;
    float _minScale = 1, _maxScale = 3;
    std::optional<engine::Rect> _contentBounds;
    std::vector<engine::Vec2> _cells;
    std::optional<engine::Vec2> _topAlignedPosition;
    bool _locked = false;
};

}  // namespace Vellora
