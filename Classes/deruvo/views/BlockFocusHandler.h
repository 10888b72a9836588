#pragma once

#include <functional>
#include <vector>

#include "deruvo/views/ZoomPipeline.h"

namespace Vellora {

/// Moves the camera onto a block, from block to block, and back to the whole board. The player can't drag meanwhile.
///
/// A move that starts ends the one before, whose completion then never comes. Without a camera or board, or for no
/// cells, it comes at once. Completions may be empty.
class BlockFocusHandler {
public:
    using Done = std::function<void()>;

    explicit BlockFocusHandler(ZoomPipeline* pipeline) : _pipeline(pipeline) {}

    /// For a new level.
    void reset();
    /// Ends a move where it is, and frames no block any longer.
    void letGo();
    /// Where the whole board is in sight.
    void setBoardOverviewTransform(const GridTransform& transform) { _overview = transform; }

    void playBlockFocusAnimation(const std::vector<int>& cells, Done done);
    /// By way of the whole board.
    void playBlockTransitionAnimation(const std::vector<int>& cells, Done done);
    void playZoomOutToBoardOverview(Done done);

    /// The room for the board has changed: frames the block anew unless the player has zoomed in. False when no block
    /// is framed.
    bool handleBlockFocusAlign();

private:
    /// What the camera moves; null while there is nothing.
    engine::Node* getGridRoot() const;
    /// Locks the board and starts the move; `arrived` finds the board at its place and free again.
    void moveTo(const GridTransform& target, float pause, Done arrived);
    GridTransform frame(const BlockMeasurement& block) const;

    ZoomPipeline* _pipeline;
    std::vector<int> _focusedCells;
    GridTransform _overview;
};

}  // namespace Vellora
