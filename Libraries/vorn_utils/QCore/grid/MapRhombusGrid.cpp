/*
 * Keeps track of which cells of a rhombus map are blocked and which items touch them, and derives
 * places, neighbours and drawing orders from that. Map points become lattice positions, and these
 * become integer keys into the shared tables once `isCell` has accepted them. `initialize` sizes
 * the tables, so it must come before items are added; until then no position counts as a cell.
 * Adding and removing an item walk the same three lists of cells, which is why those lists must
 * not change in between.
 */
#include "vorn_utils/QCore/grid/MapRhombusGrid.h"

#include <algorithm>
#include <limits>

namespace vornutils {

using engine::Vec2;

// Places are counted in half cells both ways, so there are 2·columns by 2·rows of them, and half
// are cells. A map of 1000 by 500 with cells of 100 by 50 has 10 columns and 10 rows, thus 400
// flags. Rounding down drops a column or row that fits only in part.
void MapRhombusGrid::initialize(engine::Size mapSize, engine::Size cellSize, bool cornerSteps) {
    _mapSize = mapSize;
    _cellSize = cellSize;
    _cornerSteps = cornerSteps;
    _columns = int(mapSize.width / cellSize.width);
    _rows = int(mapSize.height / cellSize.height);
    _occupied.assign(size_t(4 * _columns * _rows), false);
}

bool MapRhombusGrid::isCell(Vec2 position) const {
    // The bounds are tested on the floats, as -0.5 would become 0 when cut to an integer and pass
    // for a valid place.
    const bool isInside =
        position.x >= 0 && position.x < float(2 * _columns) && position.y >= 0 && position.y < float(2 * _rows);
    return isInside && !_occupied.empty() && (int(position.x) + int(position.y)) % 2 == 1;
}

/// Each half cell's rectangle is cut by one edge between two cells, falling or rising in turn.
Vec2 MapRhombusGrid::getGridPosition(Vec2 point) const {
    const float width = _cellSize.width / 2, height = _cellSize.height / 2;
    int row = int(point.y / height), column = int(point.x / width);
    const float x = point.x - width * float(column), y = point.y - height * float(row);
    // With cells of 100 by 50 the point (90, 20) falls in column 1, row 0, at (40, 20) within the
    // rectangle. The edge falls from upper left to lower right there. The sum is 750, so the point
    // is above it and belongs to (2, 1), whose centre is (100, 25).
    if ((row + column) % 2 != 0) {
        if ((x - width) * (height - y) + x * y > 0) {
            ++row;
        } else {
            --column;
        }
    } else if (std::abs(x) > 0.000001 && y / x >= _cellSize.height / _cellSize.width) {
        // The edge rises here, and above it lies the cell to the upper left. With the same cells
        // the point (10, 20) has a slope of 2 against 0.5 and gets (0, 1) instead of (1, 0).
        --column;
        ++row;
    }
    return {float(column + 1), float(row)};
}

Vec2 MapRhombusGrid::getGridCenter(Vec2 position) const {
    const int i = int(position.x), j = int(position.y);
    if ((i + j) % 2 == 0) return {};
    return {float(i) * _cellSize.width / 2, float(j) * _cellSize.height / 2};
}

std::vector<Vec2> MapRhombusGrid::getGridPointsAt(Vec2 position) const {
    const Vec2 center = getGridCenter(position), right{_cellSize.width / 2, 0}, top{0, _cellSize.height / 2};
    return {center - right, center + top, center + right, center - top};
}

bool MapRhombusGrid::itemAdded(RhombusableItem* item) {
    for (const Vec2 position : item->getOccupiedGrids()) {
        if (!isCell(position)) continue;
        const int key = keyOf(position);
        // A blocking item ends the crossing of a cell, and a passable one opens only a cell that
        // was free so far, so it cannot open one that is blocked. This needs the old flag, which
        // is why the flag is set afterwards.
        if (!item->isPassable()) {
            _passThrough.erase(key);
        } else if (!_occupied[size_t(key)]) {
            ++_passThrough[key];
        }
        _occupied[size_t(key)] = true;
        // Overlay and attached cells go into this same table below, so whoever wants only blocking
        // items must check `getOccupiedGrids` again, as `getItemsInGrid` does.
        _cellItems[key].push_back(item);
    }
    for (const Vec2 position : item->getOverlayGrids()) {
        if (!isCell(position)) continue;
        _overlayItems[keyOf(position)].push_back(item);
        _cellItems[keyOf(position)].push_back(item);
    }
    for (const Vec2 position : item->getAttachedGrids()) {
        if (isCell(position)) _cellItems[keyOf(position)].push_back(item);
    }
    return true;
}

void MapRhombusGrid::itemRemoved(RhombusableItem* item) {
    for (const Vec2 position : item->getOccupiedGrids()) {
        if (!isCell(position)) continue;
        const int key = keyOf(position);
        _occupied[size_t(key)] = false;
        const auto passing = _passThrough.find(key);
        // The entry may be missing because a blocking item erased it. It goes at zero, since
        // `canPass` asks only whether there is an entry.
        if (item->isPassable() && passing != _passThrough.end() && --passing->second == 0) _passThrough.erase(passing);
        std::erase(_cellItems[key], item);
    }
    for (const Vec2 position : item->getOverlayGrids()) {
        if (!isCell(position)) continue;
        std::erase(_overlayItems[keyOf(position)], item);
        std::erase(_cellItems[keyOf(position)], item);
    }
    for (const Vec2 position : item->getAttachedGrids()) {
        if (isCell(position)) std::erase(_cellItems[keyOf(position)], item);
    }
}

// Blocks a cell without listing an item for it. Items use the same flag, so removing an item from
// that cell clears it.
void MapRhombusGrid::setGridObstacle(Vec2 position) {
    if (isCell(position)) _occupied[size_t(keyOf(position))] = true;
}

bool MapRhombusGrid::isGridOccupied(Vec2 position) const {
    return !isCell(position) || _occupied[size_t(keyOf(position))];
}

bool MapRhombusGrid::canPass(Vec2 position) const {
    return isCell(position) && _passThrough.contains(keyOf(position));
}

const std::vector<RhombusableItem*>& MapRhombusGrid::itemsAt(const Items& items, Vec2 position) const {
    // Stands in for a missing list, so that a reference can be returned and a lookup adds no entry
    // to the table.
    static const std::vector<RhombusableItem*> none;
    const auto found = isCell(position) ? items.find(keyOf(position)) : items.end();
    return found == items.end() ? none : found->second;
}

int MapRhombusGrid::getCntInOverlay(Vec2 position) const {
    return int(itemsAt(_overlayItems, position).size());
}

std::vector<std::string> MapRhombusGrid::getItemsInGrid(Vec2 position) const {
    std::vector<std::string> names;
    for (RhombusableItem* item : itemsAt(_cellItems, position)) {
        const std::vector<Vec2>& occupied = item->getOccupiedGrids();
        if (std::count(occupied.begin(), occupied.end(), position)) names.push_back(item->getItemName());
    }
    return names;
}

// Goes through the table in no fixed order, so with equal names it is open which item is returned.
// An item without a cell on the map is not found.
RhombusableItem* MapRhombusGrid::getItem(const std::string& name) const {
    for (const auto& [key, items] : _cellItems) {
        for (RhombusableItem* item : items) {
            if (item->getItemName() == name) return item;
        }
    }
    return nullptr;
}

void MapRhombusGrid::findAdjEmptyPoses(RhombusableItem* item, Vec2, Positions& result) const {
    if (!item) return;
    for (const Vec2 position : item->getOccupiedGrids()) {
        for (const Vec2 step : {Vec2(-1, 1), Vec2(1, 1), Vec2(1, -1), Vec2(-1, -1)}) {
            // The item's own cells drop out because they are occupied, and the set keeps a cell
            // that borders on two of them just once.
            if (!isGridOccupied(position + step)) result.insert(position + step);
        }
    }
}

void MapRhombusGrid::addArea(const std::vector<Vec2>& positions, int zOrder) {
    _areas.push_back({Positions(positions.begin(), positions.end()), zOrder});
}

int MapRhombusGrid::getDefaultZOrder(Vec2 position) const {
    for (const Area& area : _areas) {
        if (area.positions.contains(position)) return area.zOrder;
    }
    return _defaultZOrder;
}

// A larger y lies further back, so a cell is behind an item that blocks some lower cell of the
// same column.
bool MapRhombusGrid::isBehindItem(Vec2 position, RhombusableItem* item) const {
    const std::vector<Vec2>& occupied = item->getOccupiedGrids();
    return std::any_of(occupied.begin(), occupied.end(),
                       [&](Vec2 cell) { return cell.x == position.x && cell.y < position.y; });
}

/// The lowest item that covers the cell and lies above the ground.
RhombusableItem* MapRhombusGrid::findCoveringItem(Vec2 position, Vec2 cell, int base, RhombusableItem* excluded) const {
    RhombusableItem* lowest = nullptr;
    int lowestZ = std::numeric_limits<int>::max();
    for (RhombusableItem* item : itemsAt(_overlayItems, cell)) {
        // On the cell itself an overlay counts only if the item also stands in front; for cells
        // further down the overlay is enough.
        if (item == excluded || (cell == position && !isBehindItem(position, item))) continue;
        const int z = item->getItemZorder();
        if (z < base || z >= lowestZ) continue;
        lowest = item;
        lowestZ = z;
    }
    return lowest;
}

int MapRhombusGrid::getGridZorder(Vec2 position, bool& behind, RhombusableItem* excluded, bool skipOverlayTest) const {
    const int base = getDefaultZOrder(position);
    behind = false;
    for (int k = 0; k < 4 && !skipOverlayTest; ++k) {
        // Goes down the column by one whole cell each time, as 2 in y is the height of a cell, and
        // ends at the first occupied one.
        const Vec2 below = position - Vec2(0, float(2 * k));
        if (isGridOccupied(below)) break;
        RhombusableItem* item = findCoveringItem(position, below, base, excluded);
        if (!item) continue;
        behind = true;
        // Stays below the covering item, by two more for each cell further down: an item of order
        // 100 found at k = 1 gives 97. The area's order is the lower limit.
        return std::max(item->getItemZorder() - 2 * k - 1, base);
    }

    // Nothing covers it, so it comes before all that stands further back.
    int highest = base, distance = 0;
    for (int row = 1; row <= 8; ++row) {
        // Odd rows have their cells half a cell to the left and right, even rows straight above.
        for (const float side : row % 2 ? std::vector<float>{-1, 1} : std::vector<float>{0}) {
            for (RhombusableItem* item : itemsAt(_cellItems, position + Vec2(side, float(row)))) {
                if (item == excluded || item->getItemZorder() <= highest) continue;
                highest = item->getItemZorder();
                distance = row;
            }
        }
    }
    // Over a base of 0, an item of order 50 found three rows back gives 62. Without a higher item
    // in the eight rows the result is the base plus 9.
    return highest + distance + 9;
}

}  // namespace vornutils
