#pragma once

#include <string>

#include "deruvo/model/BoardModel.h"

/// Boards for tests, drawn as text: a digit is a colour, "." nothing. Row 0 comes first.
namespace boards {

using Grid = std::vector<std::string>;

inline int colorOf(char letter) {
    return letter == '.' ? -1 : letter - '0';
}

inline Vellora::LevelData level(const Grid& cells, const Grid& gems) {
    Vellora::LevelData level;
    level.rows = int(cells.size());
    level.columns = int(cells[0].size());
    for (int row = 0; row < level.rows; ++row)
        for (int col = 0; col < level.columns; ++col) {
            Vellora::CellData cell{.col = col, .row = row};
            cell.cellColor = colorOf(cells[size_t(row)][size_t(col)]);
            cell.gemColor = colorOf(gems[size_t(row)][size_t(col)]);
            level.cells.push_back(cell);
        }
    return level;
}

/// Lays gems into the strip, from its first slot on.
inline void fillSlots(Vellora::BoardModel& board, const std::string& gems) {
    for (size_t i = 0; i < gems.size(); ++i)
        if (gems[i] != '.') board.createGem(board.getSlotIndex(int(i)), 0, colorOf(gems[i]));
}

/// The gems of the strip, without what is empty at its end.
inline std::string slots(const Vellora::BoardModel& board) {
    std::string text;
    for (int i = 0; i < board.getSlotCapacity(); ++i)
        text += board.isSlotOccupied(i) ? char('0' + board.getSlotGemColor(i)) : '.';
    return text.substr(0, text.find_last_not_of('.') + 1);
}

inline Grid gems(const Vellora::BoardModel& board) {
    Grid grid(size_t(board.getRows()));
    for (int i = 0; i < board.getBoardCellCount(); ++i)
        grid[size_t(board.indexToRow(i))] += board.isCellOccupied(i) ? char('0' + board.getGemColor(i)) : '.';
    return grid;
}

}  // namespace boards
