#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/widgets/TableView.h"

namespace {

using namespace engine;
using testing::ElementsAre;
using Order = TableView::VerticalFillOrder;

/// Rows 20 high in a window of 90, each named after what it shows.
struct TableViewTest : tests::Stage, TableViewDataSource, TableViewDelegate {
    TableViewTest() {
        for (int i = 0; i < 30; ++i) rows.push_back("row " + std::to_string(i));
        table = add(TableView::create(this, {100, 90}), "table", {50, 50});
        table->setTableViewDelegate(this);
        table->reloadData();
    }

    Size cellSizeForTable(TableView*) override { return {100, 20}; }
    long numberOfCellsInTableView(TableView*) override { return long(rows.size()); }
    TableViewCell* tableCellAtIndex(TableView* table, long index) override {
        TableViewCell* cell = table->dequeueCell();
        if (!cell) {
            cell = TableViewCell::create();
            ++made;
        }
        cell->setName(rows[index]);
        return cell;
    }
    void tableCellTouched(TableView*, TableViewCell* cell) override { told.push_back("touched " + cell->getName()); }
    void tableCellHighlight(TableView*, TableViewCell*) override { told.push_back("lit"); }
    void tableCellUnhighlight(TableView*, TableViewCell*) override { told.push_back("unlit"); }

    /// The rows in sight from the top down, and that each lies where its number says.
    std::vector<std::string> inSight() {
        std::map<float, std::string, std::greater<>> byHeight;
        for (const auto& child : table->getContainer()->getChildren()) {
            const auto* cell = static_cast<TableViewCell*>(child.get());
            EXPECT_EQ(cell->getName(), rows[cell->getIdx()]);
            EXPECT_TRUE(byHeight.emplace(cell->getPositionY(), cell->getName()).second) << "two rows at one place";
        }
        std::vector<std::string> names;
        for (const auto& [height, name] : byHeight) names.push_back(name);
        return names;
    }

    std::vector<std::string> rows, told;
    TableView* table;
    int made = 0;
};

TEST_F(TableViewTest, StartsAtTheTopAndMakesOnlyWhatIsSeen) {
    EXPECT_THAT(inSight(), ElementsAre("row 29", "row 28", "row 27", "row 26", "row 25"));
    table->setVerticalFillOrder(Order::TopDown);
    EXPECT_THAT(inSight(), ElementsAre("row 0", "row 1", "row 2", "row 3", "row 4"));
    for (float y = -500; y < 0; y += 7) table->setContentOffset({0, y});
    EXPECT_LE(made, 8);
}

TEST_F(TableViewTest, InsertedAndRemovedRowsLeaveNoneTwiceAndNoneMissing) {
    for (const Order order : {Order::TopDown, Order::BottomUp}) {
        table->setVerticalFillOrder(order);
        table->setContentOffset({0, -210});
        const long middle = static_cast<TableViewCell*>(table->getContainer()->getChildren()[2].get())->getIdx();

        rows.insert(rows.begin() + middle, "new");
        table->insertCellAtIndex(middle);
        inSight();
        rows.erase(rows.begin() + middle + 1);
        table->removeCellAtIndex(middle + 1);
        inSight();
        for (const float y : {-230.f, -150.f, -210.f}) {
            table->setContentOffset({0, y});
            EXPECT_GE(inSight().size(), 5u) << "at " << y;
        }
    }
}

TEST_F(TableViewTest, TheLastRowCanBeRemoved) {
    rows = {"only"};
    table->reloadData();
    rows.clear();
    table->removeCellAtIndex(0);
    EXPECT_EQ(table->getContainer()->getChildrenCount(), 0u);
}

TEST_F(TableViewTest, ATapSelectsAndADragDoesNot) {
    tap({60, 130});
    EXPECT_THAT(std::exchange(told, {}), ElementsAre("lit", "unlit", "touched row 29"));
    drag({60, 60}, {60, 120});
    EXPECT_THAT(told, ElementsAre("lit", "unlit"));
}

}  // namespace
