#pragma once

#include "deruvo/controllers/BoardController.h"
#include "deruvo/model/GameModel.h"

namespace levels {

/// Plays levels by taps, through the game's own model and controller and without a screen. Every gem lands at once.
class Table {
public:
    Table();

    /// Lays the gems of a level. Numbers beyond the last one play an earlier level again; negative ones are daily
    /// challenges. False when there is no such level.
    bool enter(int level);

    /// The level on the table, with its layout.
    const Vellora::LevelData& level() const { return *_level; }

    /// A cell or a slot.
    void tap(int index);

    const Vellora::BoardModel& board() const { return *Vellora::getBoardOf(&_game); }
    bool isWon() const { return board().isAllGemsCorrectlyPlaced(); }

private:
    void lockLaterBlocks();
    void openNextBlocks();

    Vellora::GameModel _game;
    Vellora::BoardController _controller;
    const Vellora::LevelData* _level = nullptr;
    int _block = 0;  ///< The one being played, from 1; 0 in a level without blocks.
    int _lastBlock = 0;
};

}  // namespace levels
