#include "deruvo/model/boosters/SkillCommand.h"

#include "deruvo/model/BoardModel.h"

namespace Vellora {

namespace {

void apply(BoardModel& board, const SkillCommand& command) {
    switch (command.type) {
        case SkillCommandType::CreateGem:
            return board.createGem(command.toIndex, command.gemColor, command.gemColor);
        case SkillCommandType::Move:
            return board.movePiece(command.fromIndex, command.toIndex);
        case SkillCommandType::Swap:
            return board.swapPieces(command.fromIndex, command.toIndex);
        case SkillCommandType::ExpandSlots:
            return board.expandSlot(std::max(command.slotCount, 1));
        case SkillCommandType::Teleport:
            return;
    }
}

}  // namespace

std::vector<std::pair<int, int>> applyCommands(BoardModel& board, const std::vector<SkillCommand>& commands) {
    for (const auto& command : commands) apply(board, command);
    // All are lifted before the first is set down, since they go to one another's cells.
    std::vector<std::pair<int, int>> teleports;
    std::vector<int> colors;
    for (const auto& command : commands) {
        if (command.type != SkillCommandType::Teleport || !board.isCellOccupied(command.fromIndex)) continue;
        teleports.emplace_back(command.fromIndex, command.toIndex);
        colors.push_back(board.getGemColor(command.fromIndex));
        board.removePiece(command.fromIndex);
    }
    for (size_t i = 0; i < colors.size(); ++i) board.createGem(teleports[i].second, colors[i], colors[i]);
    return teleports;
}

}  // namespace Vellora
