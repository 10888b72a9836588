#include "deruvo/model/boosters/MagnetSkill.h"

#include <bitset>
#include <map>
#include <numeric>

#include "deruvo/model/BoardModel.h"
#include "deruvo/model/boosters/Shuffle.h"

namespace Vellora {

namespace {

constexpr size_t mostGems = 12;

struct MisplacedGem {
    int index;
    int gemColor;
    int cellColor;
};

/// Positions in the list of misplaced gems.
using Ring = std::vector<size_t>;

std::vector<MisplacedGem> findMisplacedGems(const BoardModel& board) {
    std::vector<MisplacedGem> found;
    for (int i = 0; i < board.getCellCount(); ++i) {
        const MisplacedGem gem{i, board.getGemColor(i), board.getCellColor(i)};
        if (board.getCell(i).state != PieceState::Disabled && gem.gemColor >= 0 && gem.cellColor >= 0 &&
            gem.gemColor != gem.cellColor)
            found.push_back(gem);
    }
    return found;
}

/// Finds rings one after another, each of gems that no earlier one has.
class RingSearch {
public:
    explicit RingSearch(const std::vector<MisplacedGem>& gems)
        : _gems(gems), _placeOnPath(gems.size(), NotOnPath), _isDone(gems.size()) {
        for (size_t i = 0; i < gems.size(); ++i) _wanting[gems[i].cellColor].positions.push_back(i);
    }

    /// Empty when no ring is reached from there.
    Ring findCycle(size_t start) {
        if (_isDone[start]) return {};
        std::vector<size_t> path;
        enter(start, path);
        while (!path.empty()) {
            const size_t next = findSuccessor(path.back());
            if (next == _gems.size()) {
                // Whoever was searched in vain leads to no ring later either.
                leave(path.back());
                _isDone[path.back()] = true;
                path.pop_back();
            } else if (_placeOnPath[next] == NotOnPath) {
                enter(next, path);
            } else {
                const Ring ring(path.begin() + long(_placeOnPath[next]), path.end());
                for (const size_t position : path) leave(position);
                for (const size_t position : ring) _isDone[position] = true;
                return ring;
            }
        }
        return {};
    }

private:
    static constexpr size_t NotOnPath = ~size_t(0);

    /// The cells that want one colour. Those before `next` are done.
    struct Wanting {
        std::vector<size_t> positions;
        size_t next = 0;
    };

    size_t findSuccessor(size_t position) {
        auto& [positions, next] = _wanting[_gems[position].gemColor];
        while (next < positions.size() && _isDone[positions[next]]) ++next;
        return next < positions.size() ? positions[next] : _gems.size();
    }

    void enter(size_t position, std::vector<size_t>& path) {
        _placeOnPath[position] = path.size();
        path.push_back(position);
    }

    void leave(size_t position) { _placeOnPath[position] = NotOnPath; }

    const std::vector<MisplacedGem>& _gems;
    std::map<int, Wanting> _wanting;
    std::vector<size_t> _placeOnPath;
    std::vector<bool> _isDone;
};

/// Rings until some of them have 12 gems together.
std::vector<Ring> findRings(const std::vector<MisplacedGem>& gems) {
    std::vector<size_t> starts(gems.size());
    std::iota(starts.begin(), starts.end(), size_t(0));
    shuffle(starts);

    RingSearch search(gems);
    std::vector<Ring> rings;
    std::bitset<mostGems + 1> reachableTotals(1);
    for (const size_t start : starts) {
        auto ring = search.findCycle(start);
        if (ring.empty()) continue;
        reachableTotals |= reachableTotals << ring.size();
        rings.push_back(std::move(ring));
        if (reachableTotals[mostGems]) break;
    }
    return rings;
}

Ring chooseGems(std::vector<Ring> rings) {
    shuffle(rings);
    Ring chosen;
    for (const auto& ring : rings)
        if (chosen.size() + ring.size() <= mostGems) chosen.insert(chosen.end(), ring.begin(), ring.end());
    return chosen;
}

}  // namespace

std::vector<SkillCommand> MagnetSkill::calculate(const BoardModel& board) {
    const auto gems = findMisplacedGems(board);
    const auto chosen = chooseGems(findRings(gems));

    std::map<int, std::vector<int>> cells;  // By the colour that they want.
    for (const size_t position : chosen) cells[gems[position].cellColor].push_back(gems[position].index);
    for (auto& [color, list] : cells) shuffle(list);

    std::vector<SkillCommand> commands;
    for (const size_t position : chosen) {
        auto& list = cells[gems[position].gemColor];
        commands.push_back({.type = SkillCommandType::Teleport,
                            .fromIndex = gems[position].index,
                            .toIndex = list.back(),
                            .landsOnMatch = true});
        list.pop_back();
    }
    return commands;
}

}  // namespace Vellora
