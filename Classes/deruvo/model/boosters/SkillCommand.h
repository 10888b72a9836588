#pragma once

#include <vector>

namespace Vellora {

class BoardModel;

enum class SkillCommandType : int {
    CreateGem = 2,
    Move = 3,
    Swap = 4,
    Teleport = 5,     ///< Lifted and set down together with all other teleports of the list.
    ExpandSlots = 6,  ///< At least one slot.
};

/// One step of what a booster does. Indices are those of the board model.
struct SkillCommand {
    SkillCommandType type = SkillCommandType::Move;
    int fromIndex = -1;
    int toIndex = -1;
    int gemColor = -1;      ///< -1: not stated.
    int fallbackColor = 0;  ///< Drawn for a made gem when `gemColor` isn't stated.
    int slotCount = 0;
    bool landsOnMatch = false;
    friend bool operator==(const SkillCommand&, const SkillCommand&) = default;
};

/// Changes the board: in order, teleports last and all at once. Answers from where to where gems were teleported.
std::vector<std::pair<int, int>> applyCommands(BoardModel& board, const std::vector<SkillCommand>& commands);

}  // namespace Vellora
