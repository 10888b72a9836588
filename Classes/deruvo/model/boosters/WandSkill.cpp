#include "deruvo/model/boosters/WandSkill.h"

#include <set>

#include "deruvo/model/BoardModel.h"

namespace Vellora {

namespace {

class Exchange {
public:
    Exchange(const BoardModel& board, const std::vector<int>& range)
        : _board(board), _range(range.begin(), range.end()), _gems(board.getGridData()) {}

    void mend(int cell, std::vector<SkillCommand>& commands) {
        const int wanted = _board.getCellColor(cell);
        if (_gems[size_t(cell)] != wanted) {
            const int source = findSource(cell, wanted);
            if (source < 0) return;
            commands.push_back(
                {.type = SkillCommandType::Swap, .fromIndex = source, .toIndex = cell, .landsOnMatch = true});
            std::swap(_gems[size_t(source)], _gems[size_t(cell)]);
        }
        _mended.insert(cell);
    }

private:
    /// The strip gives first, then the board beyond the range, then the range itself; from the last index down.
    int findSource(int cell, int wanted) const {
        int inRange = -1;
        for (int i = int(_gems.size()) - 1; i >= 0; --i) {
            if (_gems[size_t(i)] != wanted || i == cell || _mended.contains(i)) continue;
            if (!_board.isBoardIndex(i)) return i;
            if (_board.getCell(i).state == PieceState::Disabled || _board.getCellColor(i) == wanted) continue;
            if (!_range.contains(i)) return i;
            if (inRange < 0) inRange = i;
        }
        return inRange;
    }

    const BoardModel& _board;
    std::set<int> _range;
    std::vector<int> _gems;  // As they lie after the swaps so far.
    std::set<int> _mended;
};

}  // namespace

std::vector<int> WandSkill::getRange(const BoardModel& board, int target) {
    std::vector<int> range;
    if (target < 0 || target >= board.getCellCount() || board.getCols() == 0) return range;
    const int row = target / board.getCols();
    const int col = target % board.getCols();
    for (int r = row - 3; r <= row + 2; ++r)
        for (int c = col - 3; c <= col + 2; ++c)
            if (const int index = board.rowColToIndex(r, c); index >= 0) range.push_back(index);
    return range;
}

std::vector<SkillCommand> WandSkill::calculate(const BoardModel& board, int target) {
    const auto range = getRange(board, target);
    std::vector<int> broken;
    for (const int index : range)
        if (board.getCell(index).state != PieceState::Disabled && board.getCellColor(index) >= 0 &&
            board.getGemColor(index) != board.getCellColor(index))
            broken.push_back(index);

    std::vector<SkillCommand> commands;
    Exchange exchange(board, range);
    for (const int cell : broken) exchange.mend(cell, commands);
    return commands;
}

}  // namespace Vellora
