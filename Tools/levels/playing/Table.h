#pragma once

#include <set>

#include "deruvo/model/BoardModel.h"

namespace levels {

/// A level laid out for play by taps, without a screen.
class Table {
public:
    explicit Table(const Vellora::LevelData& level);

    /// Picks a group up, puts it down, or sends the held one to this cell or slot.
    void tap(int index);

    const Vellora::BoardModel& board() const { return _board; }
    bool isWon() const { return _board.isAllGemsCorrectlyPlaced(); }

private:
    void hold(int index);
    void release();
    void openNextBlocks();

    Vellora::BoardModel _board;
    std::set<int> _held;
    int _anchor = -1;
    int _block = 0;  ///< The one being played, from 1; 0 in a level without blocks.
    int _lastBlock = 0;
};

}  // namespace levels
