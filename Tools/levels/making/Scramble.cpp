#include "levels/making/Scramble.h"

#include <algorithm>
#include <random>

namespace levels {

namespace {

struct Cell {
    int row;
    int column;
};

class Scrambler {
public:
    Scrambler(LevelText& level, uint32_t seed) : _level(level), _random(seed) { level.gems = level.picture; }

    /// False when no two patches are left.
    bool exchange() {
        for (int attempt = 0; attempt < 400; ++attempt) {
            const int size = attempt < 300 ? pick(3, 8) : pick(1, 4);
            const auto one = findPatch(size);
            if (one.empty()) continue;
            const auto other = findPatch(size);
            if (other.empty() || colorAt(one[0]) == colorAt(other[0]) || blockAt(one[0]) != blockAt(other[0])) continue;
            for (size_t i = 0; i < one.size(); ++i) std::swap(gemAt(one[i]), gemAt(other[i]));
            return true;
        }
        return false;
    }

private:
    int pick(int low, int high) { return low + int(_random() % unsigned(high - low + 1)); }
    char colorAt(Cell cell) const { return _level.picture[size_t(cell.row)][size_t(cell.column)]; }
    char& gemAt(Cell cell) { return _level.gems[size_t(cell.row)][size_t(cell.column)]; }
    char blockAt(Cell cell) const {
        return _level.blocks.empty() ? '1' : _level.blocks[size_t(cell.row)][size_t(cell.column)];
    }

    /// Cells side by side, all of one colour and one block, none moved yet. Empty when there are too few around the
    /// place that chance chose.
    std::vector<Cell> findPatch(int size) {
        const Cell start{pick(0, _level.rows() - 1), pick(0, _level.columns() - 1)};
        const char color = colorAt(start);
        if (color == '.' || gemAt(start) != color) return {};
        std::vector<Cell> patch{start};
        for (size_t next = 0; next < patch.size() && int(patch.size()) < size; ++next)
            for (const Cell step : {Cell{0, 1}, Cell{1, 0}, Cell{0, -1}, Cell{-1, 0}}) {
                const Cell cell{patch[next].row + step.row, patch[next].column + step.column};
                const bool isInside =
                    cell.row >= 0 && cell.row < _level.rows() && cell.column >= 0 && cell.column < _level.columns();
                if (!isInside || colorAt(cell) != color || gemAt(cell) != color || blockAt(cell) != blockAt(start))
                    continue;
                const bool isNew = std::none_of(patch.begin(), patch.end(), [&](Cell known) {
                    return known.row == cell.row && known.column == cell.column;
                });
                if (isNew && int(patch.size()) < size) patch.push_back(cell);
            }
        return int(patch.size()) == size ? patch : std::vector<Cell>();
    }

    LevelText& _level;
    std::mt19937 _random;
};

}  // namespace

void scramble(LevelText& level, uint32_t seed, int exchanges) {
    Scrambler scrambler(level, seed);
    while (exchanges-- > 0 && scrambler.exchange()) {
    }
}

}  // namespace levels
