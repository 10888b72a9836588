#pragma once

#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/drawing/DrawNode.h"
#include "engine/values/Ref.h"
#include "vorn_utils/QCore/grid/RhombusableItem.h"

namespace vornutils {

/// One step of a path.
struct RhombusPathNode {
    engine::Vec2 position;
    bool flag = false;
};

/// A map of rhombus cells: what stands where, what is drawn in front of what, and how to get from cell to cell.
///
/// A cell is known by its place on a lattice of half cells, (i, j) with i + j odd; its centre is (i·W/2, j·H/2). Cells
/// that differ by (±1, ±1) share an edge, by (±2, 0) or (0, ±2) a corner. What is outside the map, or no cell, counts
/// as occupied. Items are not owned.
class MapRhombusGrid : public engine::Ref {
public:
    struct PositionOrder {
        bool operator()(engine::Vec2 a, engine::Vec2 b) const { return a.x != b.x ? a.x < b.x : a.y < b.y; }
    };
    using Positions = std::set<engine::Vec2, PositionOrder>;

    /// Comes first, once. With corner steps, paths may cross corners too.
    void initialize(engine::Size mapSize, engine::Size cellSize, bool cornerSteps);

    // ---- Places

    engine::Vec2 getGridPosition(engine::Vec2 mapPoint) const;
    /// (0, 0) for what is no cell; outside the map it is right all the same.
    engine::Vec2 getGridCenter(engine::Vec2 position) const;
    /// Left, top, right, bottom.
    std::vector<engine::Vec2> getGridPointsAt(engine::Vec2 position) const;

    // ---- Items

    bool itemAdded(RhombusableItem* item);
    /// Its cells are free afterwards, also when another item blocks them too.
    void itemRemoved(RhombusableItem* item);
    void setGridObstacle(engine::Vec2 position);
    bool isGridOccupied(engine::Vec2 position) const;

    int getCntInOverlay(engine::Vec2 position) const;
    std::vector<std::string> getItemsInGrid(engine::Vec2 position) const;
    RhombusableItem* getItem(const std::string& name) const;
    /// Adds the free cells at the edges of those that the item blocks.
    void findAdjEmptyPoses(RhombusableItem* item, engine::Vec2, Positions& result) const;

    // ---- Drawing order

    void addArea(const std::vector<engine::Vec2>& positions, int zOrder);
    void setDefaultZOrder(int zOrder) { _defaultZOrder = zOrder; }
    /// The order of the first area with this cell.
    int getDefaultZOrder(engine::Vec2 position) const;
    bool isBehindItem(engine::Vec2 position, RhombusableItem* item) const;
    /// For something that stands on a cell. `behind` tells whether an item covers it.
    int getGridZorder(engine::Vec2 position, bool& behind, RhombusableItem* excluded, bool skipOverlayTest) const;

    // ---- Paths, from the start to the target, which comes twice. They are put in front of what `path` holds.

    /// 0 found; 3 no way; 1 a blocked target, or 4 with `blockedCode`. Passable items are crossed when there is no
    /// other way, or at once when asked.
    int findAPath(engine::Vec2 from, engine::Vec2 to, std::vector<RhombusPathNode>& path, bool passThroughAtOnce,
                  bool blockedCode) const;
    /// Over everything. 0 found; 2 a target off the map; 3 no way.
    int findFlyAPath(engine::Vec2 from, engine::Vec2 to, std::vector<RhombusPathNode>& path) const;
    int findAPathInternal(engine::Vec2 from, engine::Vec2 to, std::vector<RhombusPathNode>& path,
                          bool passThrough) const;
    int findFlyAPathInternal(engine::Vec2 from, engine::Vec2 to, std::vector<RhombusPathNode>& path) const;

    // ---- Cells made visible, for whoever builds a map. The parent is not owned.

    void debugGridAt(engine::Node* parent);
    void refreshDebugGrid(bool on);
    void drawGridWith(engine::Vec2 position, const engine::Color4F& color, bool filled);
    void drawGridNode(engine::Vec2 position, const engine::Color4F& color, bool removeLater, float delay);

private:
    using Items = std::unordered_map<int, std::vector<RhombusableItem*>>;

    struct Area {
        Positions positions;
        int zOrder;
    };

    bool isCell(engine::Vec2 position) const;
    int keyOf(engine::Vec2 position) const { return 2 * _columns * int(position.y) + int(position.x); }
    const std::vector<RhombusableItem*>& itemsAt(const Items& items, engine::Vec2 position) const;
    bool canPass(engine::Vec2 position) const;
    RhombusableItem* findCoveringItem(engine::Vec2 position, engine::Vec2 cell, int base,
                                      RhombusableItem* excluded) const;
    int findPath(engine::Vec2 from, engine::Vec2 to, std::vector<RhombusPathNode>& path, bool isFlying,
                 bool passThrough) const;
    engine::DrawNode* addDrawNode(int zOrder) const;
    void drawAllCells(const engine::Color4F& color);

    engine::Size _mapSize, _cellSize;
    int _columns = 1, _rows = 1;
    bool _cornerSteps = false;
    Items _overlayItems, _cellItems;
    std::vector<bool> _occupied;                ///< By key; empty before `initialize`.
    std::unordered_map<int, int> _passThrough;  ///< Cells that walkers may cross, with the number of passable items.
    int _defaultZOrder = 0;
    std::vector<Area> _areas;

    engine::WeakPtr<engine::Node> _debugParent;
    engine::WeakPtr<engine::DrawNode> _debugDrawNode;
    bool _debugOn = false;
};

}  // namespace vornutils
