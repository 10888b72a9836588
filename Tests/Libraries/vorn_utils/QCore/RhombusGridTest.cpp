/*
 * Exercises a staggered grid of diamond cells: lookup of points, path finding on foot and in
 * flight, blocking by items, drawing order and polygon cover. Places are counted in half cells, so
 * columns and rows run from 0 to 19 and a cell exists only where column plus row is odd. House is
 * an item whose answers a test sets through its fields before handing it to the grid. walk runs a
 * search, keeps its result code and returns the places passed.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "vorn_utils/QCore/grid/MapRhombusGrid.h"
#include "vorn_utils/QCore/grid/RhombusPolygon.h"

using namespace vornutils;
using engine::Vec2;
using Places = std::vector<Vec2>;
using testing::ElementsAre;

namespace {

class House : public RhombusableItem {
public:
    int getItemZorder() override { return zOrder; }
    const Places& getOverlayGrids() override { return overlay; }
    const Places& getOccupiedGrids() override { return occupied; }
    const Places& getAttachedGrids() override { return attached; }
    bool isPassable() override { return passable; }
    std::string getItemName() override { return "house"; }

    int zOrder = 0;
    Places overlay, occupied, attached;
    bool passable = false;
};

/// Ten columns and rows of 100 × 50.
class GridTest : public testing::Test {
protected:
    void SetUp() override { grid->initialize({1000, 500}, {100, 50}, false); }

    static Places placesOf(const std::vector<RhombusPathNode>& path) {
        Places places;
        for (const RhombusPathNode& node : path) places.push_back(node.position);
        return places;
    }
    Places walk(Vec2 from, Vec2 to) {
        std::vector<RhombusPathNode> path;
        result = grid->findAPath(from, to, path, false, false);
        return placesOf(path);
    }

    engine::RefPtr<MapRhombusGrid> grid = engine::make<MapRhombusGrid>();
    int result = 0;
};

}  // namespace

TEST_F(GridTest, PointsAndPositions) {
    // The centre of a place lies at 50 times its column and 25 times its row, as {1, 2} at (50,
    // 50). The last two points lie on an edge between two cells and go to the one with the smaller
    // column.
    const std::pair<Vec2, Vec2> cases[] = {
        {{50, 50}, {1, 2}}, {{1, 1}, {0, 1}}, {{60, 10}, {1, 0}}, {{25, 12.5f}, {0, 1}}, {{75, 12.5f}, {1, 0}}};
    for (const auto& [point, position] : cases) EXPECT_EQ(grid->getGridPosition(point), position);
    EXPECT_EQ(grid->getGridCenter({1, 2}), Vec2(50, 50));
    // 2 + 2 is even, so there is no such cell: the centre is a zero vector and the place counts as
    // occupied, as does column 20 beyond the last.
    EXPECT_EQ(grid->getGridCenter({2, 2}), Vec2());
    EXPECT_TRUE(grid->isGridOccupied({2, 2}));
    EXPECT_TRUE(grid->isGridOccupied({20, 1}));
    EXPECT_FALSE(grid->isGridOccupied({19, 0}));
    EXPECT_TRUE(engine::make<MapRhombusGrid>()->isGridOccupied({1, 0})) << "before it is initialised";

    const auto wider = engine::make<MapRhombusGrid>();
    wider->initialize({1000, 500}, {200, 100}, false);
    EXPECT_EQ(wider->getGridPosition({100, 100}), Vec2(1, 2)) << "each grid measures for itself";
}

TEST_F(GridTest, PathsHaveFewStepsAndTurns) {
    // A path starts with its origin and names the target twice, even when both are the same place.
    EXPECT_THAT(walk({1, 0}, {4, 3}), ElementsAre(Vec2(1, 0), Vec2(2, 1), Vec2(3, 2), Vec2(4, 3), Vec2(4, 3)));
    EXPECT_THAT(walk({1, 0}, {3, 0}), ElementsAre(Vec2(1, 0), Vec2(2, 1), Vec2(3, 0), Vec2(3, 0)));
    EXPECT_THAT(walk({1, 0}, {1, 0}), ElementsAre(Vec2(1, 0), Vec2(1, 0)));
    EXPECT_EQ(result, 0);
    // With the last argument true a step may also cross a corner, here two columns along the row.
    grid->initialize({1000, 500}, {100, 50}, true);
    EXPECT_THAT(walk({1, 0}, {3, 0}), ElementsAre(Vec2(1, 0), Vec2(3, 0), Vec2(3, 0)));

    std::vector<RhombusPathNode> path;
    EXPECT_EQ(grid->findFlyAPath({1, 0}, {21, 0}, path), 2);
    // Flight may end in column 20, which isGridOccupied reports as occupied.
    EXPECT_EQ(grid->findFlyAPath({1, 0}, {20, 1}, path), 0);
    EXPECT_EQ(grid->findFlyAPath({1, 0}, {2, 0}, path), 3);
}

TEST_F(GridTest, ItemsBlockAndSomeLetPass) {
    House wall, gate;
    // The pieces zigzag between columns 5 and 4, so that each lies on a real cell and steps over
    // edges find no gap; rows 18 and 19 become the gate.
    for (int row = 0; row < 20; ++row) wall.occupied.emplace_back(row % 2 ? 4 : 5, row);
    gate.occupied = {wall.occupied[18], wall.occupied[19]};
    gate.passable = true;
    wall.occupied.resize(18);
    grid->itemAdded(&wall);
    grid->itemAdded(&gate);
    EXPECT_FALSE(walk({1, 0}, {9, 0}).empty());
    EXPECT_TRUE(walk({1, 0}, gate.occupied[0]).empty());
    EXPECT_EQ(result, 1) << "a gate is no target";
    EXPECT_THAT(grid->getItemsInGrid(gate.occupied[0]), ElementsAre("house"));

    // The same cells without passage shut the only way: the code is then 3, where a blocked target
    // gives 1.
    House closed;
    closed.occupied = gate.occupied;
    grid->itemAdded(&closed);
    EXPECT_TRUE(walk({1, 0}, {9, 0}).empty());
    EXPECT_EQ(result, 3);
    grid->itemRemoved(&closed);
    EXPECT_FALSE(grid->isGridOccupied(gate.occupied[0])) << "free, though the gate still stands there";

    MapRhombusGrid::Positions beside;
    grid->findAdjEmptyPoses(&gate, {}, beside);
    EXPECT_THAT(beside, testing::Contains(Vec2(3, 18)));
}

TEST_F(GridTest, DrawingOrder) {
    bool behind = true;
    grid->addArea({{5, 6}}, 3);
    // A cell with neither area nor item in play gets 9, as below; the area's 3 makes it 12.
    EXPECT_EQ(grid->getGridZorder({5, 6}, behind, nullptr, false), 12);
    EXPECT_FALSE(behind);

    House house;
    house.zOrder = 20;
    house.overlay = {{7, 6}};
    grid->itemAdded(&house);
    EXPECT_EQ(grid->getGridZorder({7, 10}, behind, nullptr, false), 15);
    EXPECT_TRUE(behind);
    // Passing the house itself leaves it out of the reckoning.
    EXPECT_EQ(grid->getGridZorder({7, 10}, behind, &house, false), 9);
    EXPECT_EQ(grid->getGridZorder({7, 4}, behind, nullptr, true), 20 + 2 + 9) << "in front of what stands further back";
    EXPECT_FALSE(behind);

    house.overlay = {{0, 7}};
    grid->itemAdded(&house);
    EXPECT_EQ(grid->getGridZorder({19, 5}, behind, nullptr, true), 9) << "the next row's first cell is no neighbour";
}

TEST_F(GridTest, Polygons) {
    const Places small{{45, 48}, {55, 48}, {50, 52}};
    EXPECT_THAT(getRhombusGridFromPolygon({}, small, grid.get(), true), ElementsAre(Vec2(1, 2)));
    // The offset is taken off the points: 50 - (-100) = 150, where the centre of {3, 2} lies.
    EXPECT_THAT(getRhombusGridFromPolygon({-100, 0}, small, grid.get(), false), ElementsAre(Vec2(3, 2)));
    EXPECT_TRUE(getRhombusGridFromPolygon({}, {}, grid.get(), true).empty());
    EXPECT_TRUE(isPointInPolygon({50, 48}, small)) << "on an edge";
    EXPECT_FALSE(isPointInPolygon({50, 47}, small));
}
