#include "deruvo/views/board/BoardLayoutHelper.h"

#include <algorithm>
#include <cmath>

namespace Vellora {

using engine::Rect, engine::Size, engine::Vec2;

namespace {

constexpr Size Cell{BoardLayout::CellSize, BoardLayout::CellSize};

}  // namespace

Vec2 BoardLayout::getCellPos(int index) const {
    return cols > 0 ? BoardLayoutHelper::getCellPos(index / cols, index % cols, gridOffset, Cell) : Vec2();
}

int BoardLayout::positionToGridIndex(Vec2 place) const {
    const int row = int(std::round((place.y - gridOffset.y) / CellSize));
    const int col = int(std::round((place.x - gridOffset.x) / CellSize));
    return row >= 0 && row < rows && col >= 0 && col < cols ? row * cols + col : -1;
}

Rect BoardLayout::getBounds() const {
    const Vec2 corner = BoardLayoutHelper::getCellPos(lowestRow, leftmostCol, gridOffset, Cell);
    return {corner - Cell.asPoint() / 2,
            {float(rightmostCol - leftmostCol + 1) * CellSize, float(highestRow - lowestRow + 1) * CellSize}};
}

BoardLayout BoardLayoutHelper::calculateLayout(const std::vector<int>& cellColors, int rows, int cols) {
    BoardLayout layout{rows, cols, rows, -1, cols, -1, {}};
    const int count = std::min(int(cellColors.size()), rows * cols);
    for (int i = 0; i < count; ++i) {
        if (cellColors[size_t(i)] < 0) continue;
        layout.lowestRow = std::min(layout.lowestRow, i / cols);
        layout.highestRow = std::max(layout.highestRow, i / cols);
        layout.leftmostCol = std::min(layout.leftmostCol, i % cols);
        layout.rightmostCol = std::max(layout.rightmostCol, i % cols);
    }
    if (layout.highestRow < 0) {
        layout.lowestRow = layout.leftmostCol = 0;
        layout.highestRow = rows - 1;
        layout.rightmostCol = cols - 1;
    }
    const Vec2 middle(float(layout.leftmostCol + layout.rightmostCol + 1 - cols) / 2,
                      float(layout.lowestRow + layout.highestRow + 1 - rows) / 2);
    layout.gridOffset = getGridStartPos(rows, cols, Cell) - middle * BoardLayout::CellSize;
    return layout;
}

float BoardLayoutHelper::calculateScaleToFit(Size content, Size available, float margin) {
    if (available.width <= 0 || available.height <= 0) return 1;
    return std::min((available.width - margin) / content.width, (available.height - margin) / content.height);
}

Vec2 BoardLayoutHelper::getGridStartPos(int rows, int cols, Size cell) {
    return {-float(cols - 1) * cell.width / 2, -float(rows - 1) * cell.height / 2};
}

Vec2 BoardLayoutHelper::getCellPos(int row, int col, Vec2 start, Size cell) {
    return start + Vec2(float(col) * cell.width, float(row) * cell.height);
}

}  // namespace Vellora
