#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// The records of a level, as its files describe it and as the board keeps it.
namespace Vellora {

/// No board has more rows or columns; files that say so are refused.
constexpr int MaxBoardSide = 256;

/// Slots in one row of the buffer strip.
constexpr int SlotsPerRow = 12;

enum class PieceState : uint8_t {
    Empty = 0,
    Wrong = 1,     ///< On a cell of another colour, or in the strip.
    Correct = 2,   ///< On a cell of its own colour.
    Selected = 3,  ///< Part of the current selection.
    Disabled = 7,  ///< In a block that isn't open yet.
};

/// One position of the board or the strip. Colours count from 0.
struct CellData {
    int col = 0;
    int row = 0;        ///< -1 for a slot of the strip.
    int cellColor = 0;  ///< The colour that the cell wants; -1 when it isn't part of the picture.
    int gemColor = 0;   ///< -1 when no gem lies there.
    int blockId = 1;    ///< Blocks count from 1.
    bool inTimeChallengeArea = false;
    int timeChallengeAreaId = -1;
    PieceState state = PieceState::Empty;
};

struct PartitionInfo {
    int id = 0;
    std::string name;
};

struct BoardCell {
    int row = 0;
    int col = 0;
    friend bool operator==(const BoardCell&, const BoardCell&) = default;
};

/// Cells that are to be solved within a time.
struct TimeChallengeArea {
    int id = 0;
    std::string name;
    int time = 0;                          ///< Seconds.
    std::vector<BoardCell> cellPositions;  ///< In row-major order.
};

struct LevelData {
    int levelId = 0;  ///< For a daily challenge its position in the daily list, from 1.
    int stageId = 0;
    uint8_t difficulty = 0;             ///< 0, 1 or 2.
    std::string playMode = "Standard";  ///< "Sequential" opens the blocks one after another.
    bool isAdvanced = false;
    int slotCapacity = 0;  ///< Rows of the strip; the global constant caps it.
    int timeLimit = -1;
    int staminaCost = 1;
    int baseCoins = 0;
    std::vector<std::string> specialMechanics;
    bool timeChallengeEnabled = false;
    std::vector<TimeChallengeArea> timeChallengeAreas;
    int columns = 0;
    int rows = 0;
    std::vector<CellData> cells;  ///< Row-major; empty until the layout is loaded.
    std::vector<PartitionInfo> partitions;
    std::string layoutFile;
};

/// A booster as the configuration offers it.
struct ItemConfig {
    std::string id;  ///< "wand", "broom" or "magnet".
    int price = 0;
    int unlockLevel = 0;
    int initialCount = 0;
};

struct LevelMeta {
    int levelId = 0;
    int stageId = 0;
    std::string name;
    std::string playMode = "Standard";
    int difficulty = 0;
    std::string configFile;
    std::string layoutFile;
};

}  // namespace Vellora
