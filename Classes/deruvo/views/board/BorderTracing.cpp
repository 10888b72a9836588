#include "deruvo/views/board/BorderTracing.h"

namespace Vellora {

BorderTracing::BorderTracing(std::vector<int> cells, int rows, int cols)
    : _cells(std::move(cells)), _rows(rows), _cols(cols) {}

bool BorderTracing::isCellValid(int row, int col) const {
    if (row < 0 || row >= _rows || col < 0 || col >= _cols) return false;
    const size_t index = size_t(row) * size_t(_cols) + size_t(col);
    return index < _cells.size() && _cells[index] >= 0;
}

std::vector<BorderTracing::BorderEdge> BorderTracing::detectEdges() const {
    std::vector<BorderEdge> edges;
    for (int row = 0; row < _rows; ++row)
        for (int col = 0; col < _cols; ++col) {
            if (!isCellValid(row, col)) continue;
            if (!isCellValid(row - 1, col)) edges.push_back({row, col, EdgeDir::Bottom});
            if (!isCellValid(row + 1, col)) edges.push_back({row, col, EdgeDir::Top});
            if (!isCellValid(row, col - 1)) edges.push_back({row, col, EdgeDir::Left});
            if (!isCellValid(row, col + 1)) edges.push_back({row, col, EdgeDir::Right});
        }
    return edges;
}

std::vector<BorderTracing::CellCorner> BorderTracing::detectCorners() const {
    struct Corner {
        int up, right;
        CornerType outer, inner;
    };
    static constexpr Corner corners[] = {{1, -1, CornerType::OuterTopLeft, CornerType::InnerTopLeft},
                                         {1, 1, CornerType::OuterTopRight, CornerType::InnerTopRight},
                                         {-1, -1, CornerType::OuterBottomLeft, CornerType::InnerBottomLeft},
                                         {-1, 1, CornerType::OuterBottomRight, CornerType::InnerBottomRight}};
    std::vector<CellCorner> found;
    for (int row = 0; row < _rows; ++row)
        for (int col = 0; col < _cols; ++col) {
            if (!isCellValid(row, col)) continue;
            for (const auto& [up, right, outer, inner] : corners) {
                const bool vertical = isCellValid(row + up, col), sideways = isCellValid(row, col + right);
                if (!vertical && !sideways) found.push_back({row, col, outer});
                if (vertical && sideways && !isCellValid(row + up, col + right)) found.push_back({row, col, inner});
            }
        }
    return found;
}

}  // namespace Vellora
