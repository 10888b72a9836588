#pragma once

#include <map>
#include <vector>

#include "deruvo/data/LevelData.h"

namespace Vellora {

class IBoardModel;
class IGameModel;
class IGameView;

/// A time area in play.
struct ChallengeState {
    float remainingTime = 0;
    bool isActive = false;
    bool isFinished = false;
    bool isSuccess = false;
};

/// The rules of levels that open block by block, and of areas that are to be filled in time. Keeps nothing itself.
class GameRuleHelper {
public:
    using Blocks = std::map<int, std::vector<int>>;    ///< The cells of each block, by its number from 1.
    using Challenges = std::map<int, ChallengeState>;  ///< By area.

    static constexpr const char* Sequential = "Sequential";

    /// Reads blocks and areas from the level and locks all blocks but the first. `currentBlock` is 0 in a level without
    /// them.
    static void initializeRuleEngine(IGameModel* game, const LevelData& level, Blocks& blocks, Challenges& challenges,
                                     int& currentBlock, int& blockCount);

    /// The block to go on with on a board that was left half-way. The level's blocks may have changed since then: where
    /// a gem has moved, the block is open, and what is complete lies behind the player.
    static int findBlockInPlay(const IBoardModel& board, const LevelData& level, const Blocks& blocks, int stored);

    /// Frees the gems of a block. `view` may be null; with `focuses` its camera frames the block.
    static void unlockBlock(IGameModel* game, IGameView* view, const Blocks& blocks, int block, bool focuses);

    /// Also true for a block that has no cells.
    static bool isBlockComplete(const IBoardModel& board, const Blocks& blocks, int block);

    /// Moves on to the next block when the current one is complete, and notes it for the save file.
    static void checkSequentialProgress(IGameModel* game, const Blocks& blocks, int& currentBlock, int blockCount);

    static bool isAreaComplete(const IBoardModel& board, const TimeChallengeArea& area);
    /// Takes time from the areas that run. One that has none left is finished, and still active.
    static void updateTimeChallenges(float seconds, Challenges& challenges);
    /// Starts the area that the cell belongs to.
    static void tryStartChallenge(IGameModel* game, int index, const LevelData& level, Challenges& challenges);

private:
    /// The first from this one on that is not complete, or the last.
    static int skipCompleteBlocks(const IBoardModel& board, const Blocks& blocks, int block);
};

}  // namespace Vellora
