#include "deruvo/model/boosters/BroomSkill.h"

#include <map>
#include <set>

#include "deruvo/model/BoardModel.h"
#include "deruvo/model/Moves.h"
#include "deruvo/model/boosters/Shuffle.h"

namespace Vellora {

namespace {

using ByColor = std::map<int, std::vector<int>>;

class Plan {
public:
    explicit Plan(const BoardModel& board) : _board(board) {
        for (int i = 0; i < board.getBoardCellCount(); ++i) {
            const CellData& cell = board.getCell(i);
            if (cell.cellColor < 0 || cell.state == PieceState::Disabled) continue;
            if (cell.gemColor < 0)
                _emptyCells[cell.cellColor].push_back(i);
            else if (cell.gemColor != cell.cellColor)
                _wrongCells[cell.cellColor].push_back(i);
        }
        for (int slot = 0; slot < board.getSlotCapacity(); ++slot)
            if (board.hasSlotGem(slot)) _parked[board.getSlotGemColor(slot)].push_back(board.getSlotIndex(slot));
        if (_parked.empty()) return;  // Nothing to draw lots for.
        for (auto* table : {&_parked, &_emptyCells, &_wrongCells})
            for (auto& [color, list] : *table) shuffle(list);
    }

    std::vector<SkillCommand> make() {
        if (!assignCells()) return {};
        std::vector<SkillCommand> commands;
        if (!makeRoom(commands)) return {};
        for (const auto& [slot, cell] : _assignments)
            commands.push_back({.fromIndex = slot, .toIndex = cell, .landsOnMatch = true});
        return commands;
    }

private:
    /// Empty cells first, then those of gems that lie wrong.
    bool assignCells() {
        std::vector<MoveOp> ontoWrongCells;
        for (const auto& [color, slots] : _parked) {
            const auto& empty = _emptyCells[color];
            const auto& wrong = _wrongCells[color];
            if (slots.size() > empty.size() + wrong.size()) return false;
            for (size_t i = 0; i < slots.size(); ++i) {
                if (i < empty.size()) {
                    _assignments.push_back({slots[i], empty[i]});
                    continue;
                }
                ontoWrongCells.push_back({slots[i], wrong[i - empty.size()]});
                _displaced.push_back(ontoWrongCells.back().to);
            }
        }
        _assignments.insert(_assignments.end(), ontoWrongCells.begin(), ontoWrongCells.end());
        return true;
    }

    /// Sends the displaced gems home where there is a free cell of their colour, else to any free cell.
    bool makeRoom(std::vector<SkillCommand>& commands) const {
        std::set<int> taken;
        for (const auto& move : _assignments) taken.insert(move.to);
        std::vector<int> free;
        for (const auto& [color, cells] : _emptyCells)
            std::copy_if(cells.begin(), cells.end(), std::back_inserter(free),
                         [&](int cell) { return !taken.contains(cell); });
        if (free.size() < _displaced.size()) return false;

        for (const int cell : _displaced) {
            const int gem = _board.getGemColor(cell);
            shuffle(free);
            auto refuge = std::find_if(free.begin(), free.end(),
                                       [&](int candidate) { return _board.getCellColor(candidate) == gem; });
            const bool isHome = refuge != free.end();
            if (!isHome) refuge = free.begin();
            commands.push_back({.fromIndex = cell, .toIndex = *refuge, .gemColor = gem, .landsOnMatch = isHome});
            free.erase(refuge);
        }
        return true;
    }

    const BoardModel& _board;
    ByColor _parked;      // Slots by the colour of their gem.
    ByColor _emptyCells;  // Cells by the colour that they want.
    ByColor _wrongCells;
    std::vector<MoveOp> _assignments;
    std::vector<int> _displaced;
};

}  // namespace

std::vector<SkillCommand> BroomSkill::calculate(const BoardModel& board) {
    return Plan(board).make();
}

}  // namespace Vellora
