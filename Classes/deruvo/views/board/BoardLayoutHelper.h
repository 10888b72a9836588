#pragma once

#include <vector>

#include "engine/values/Geometry.h"

namespace Vellora {

/// Where the cells lie, in units of the board's grid root. They are squares that touch; row 0 is the lowest.
struct BoardLayout {
    static constexpr float CellSize = 80;

    int rows = 0, cols = 0;
    /// Around all cells of the picture, or around the whole grid when there are none.
    int lowestRow = 0, highestRow = 0, leftmostCol = 0, rightmostCol = 0;
    engine::Vec2 gridOffset;  ///< The middle of cell (0, 0).

    int getCellCount() const { return rows * cols; }
    bool isCell(int index) const { return index >= 0 && index < getCellCount(); }
    engine::Vec2 getCellPos(int index) const;
    /// The cell there, or -1 beside the grid.
    int positionToGridIndex(engine::Vec2 place) const;
    /// The rectangle around the picture.
    engine::Rect getBounds() const;
};

/// The sums behind the layout.
class BoardLayoutHelper {
public:
    /// Puts the middle of the picture at (0, 0). A cell below 0 is none of the picture's.
    static BoardLayout calculateLayout(const std::vector<int>& cellColors, int rows, int cols);

    /// How much content may grow or must shrink to fit; 1 when there is no room at all.
    static float calculateScaleToFit(engine::Size content, engine::Size available, float margin);

    /// The middle of cell (0, 0) when the middle of the grid is (0, 0).
    static engine::Vec2 getGridStartPos(int rows, int cols, engine::Size cell);

    static engine::Vec2 getCellPos(int row, int col, engine::Vec2 start, engine::Size cell);
};

}  // namespace Vellora
