#pragma once

#include <vector>

namespace Vellora {

/// The outline of a board's playable cells, for a board of any shape. "Top" leads towards the next row.
class BorderTracing {
public:
    enum class EdgeDir { Top, Bottom, Left, Right };
    struct BorderEdge {
        int row, col;
        EdgeDir dir;
        bool operator==(const BorderEdge&) const = default;
    };

    /// Outer corners stick out, inner ones lie where a neighbour is missing diagonally.
    // clang-format off
    enum class CornerType {
        OuterTopLeft, OuterTopRight, OuterBottomLeft, OuterBottomRight,
        InnerTopLeft, InnerTopRight, InnerBottomLeft, InnerBottomRight,
    };
    // clang-format on
    struct CellCorner {
        int row, col;  ///< The cell at whose corner it lies.
        CornerType type;
        bool operator==(const CellCorner&) const = default;
    };

    /// A value below 0, or none, marks a cell that isn't playable.
    BorderTracing(std::vector<int> cells, int rows, int cols);

    bool isCellValid(int row, int col) const;
    /// Cell by cell; each has the order bottom, top, left, right.
    std::vector<BorderEdge> detectEdges() const;
    /// Cell by cell. Cells that touch only at a corner have each their own there.
    std::vector<CellCorner> detectCorners() const;

private:
    std::vector<int> _cells;
    int _rows, _cols;
};

}  // namespace Vellora
