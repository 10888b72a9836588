/*
 * Drives a scrolling table by touches and offsets and checks which rows it keeps in its container.
 * The fixture is the table's data source and its delegate at once: the table asks it for sizes,
 * the count and cells, while it counts the cells it makes and notes the rows touched. The tests
 * change the count or the offset, then compare the container's children with places worked out
 * from the row numbers.
 */
#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "drovik/widgets/TableViewSmooth.h"
#include "engine/events/EventDispatcher.h"

using namespace drovik;
using engine::Ref, engine::TableViewCell;

/// Rows of 40 in a window of 200.
struct TableViewSmoothTest : tests::Stage, TableViewDataSourceSmooth, TableViewDelegateSmooth {
    // The table may call back into this object from here on. That works because rows and made have
    // their values before this body runs.
    TableViewSmoothTest() {
        table = add(TableViewSmooth::create(this, {200, 200}), "table", {100, 100});
        table->setTableViewDelegate(this);
        table->reloadData();
        frames();
    }
    engine::Size cellSizeForTable(TableViewSmooth*) override { return {200, 40}; }
    long numberOfCellsInTableView(TableViewSmooth*) override { return rows; }
    // The row number is left aside, since the checks read it from the cell. A reused cell isn't
    // counted, so made grows just when the table has none to spare.
    TableViewCell* tableCellAtIndex(TableViewSmooth* table, long) override {
        if (TableViewCell* cell = table->dequeueCell()) return cell;
        ++made;
        return TableViewCell::create();
    }
    void tableCellTouched(TableViewSmooth*, TableViewCell* cell) override { touched.push_back(cell->getIdx()); }

    /// Every row in sight is there once, at its place.
    void expectWhole(const char* when) {
        SCOPED_TRACE(when);
        const engine::Node& container = *table->getContainer();
        std::set<long> there;
        for (const auto& child : container.getChildren()) {
            const auto& cell = dynamic_cast<TableViewCell&>(*child);
            EXPECT_TRUE(there.insert(cell.getIdx()).second) << "twice: " << cell.getIdx();
            const float start = float(cell.getIdx()) * 40;
            const bool topDown = table->getVerticalFillOrder() == TableViewSmooth::VerticalFillOrder::TopDown;
            EXPECT_EQ(cell.getPositionY(), topDown ? container.getContentSize().height - start - 40 : start);
        }
        // An offset of -300 puts the window's lower edge at 300 in the container. Filled from the
        // bottom, rows 7 (280 to 320) to 12 (480 to 520) must then be there.
        const float bottom = -table->getContentOffset().y;
        for (long index = 0; index < rows; ++index) {
            const float start = float(index) * 40;
            const bool topDown = table->getVerticalFillOrder() == TableViewSmooth::VerticalFillOrder::TopDown;
            const float low = topDown ? container.getContentSize().height - start - 40 : start;
            // One point of slack at either edge: a row that barely touches the window may be there
            // or not.
            const bool isInSight = low + 40 > bottom + 1 && low < bottom + 199;
            EXPECT_TRUE(!isInSight || there.count(index)) << "missing: " << index;
        }
    }

    TableViewSmooth* table;
    long rows = 500;
    int made = 0;
    std::vector<long> touched;
};

TEST_F(TableViewSmoothTest, MakesOnlyTheRowsInSight) {
    table->setVerticalFillOrder(TableViewSmooth::VerticalFillOrder::TopDown);
    for (int i = 0; i < 5; ++i) drag("table", {0, 150}, 0.05f);
    expectWhole("while it glides");
    seconds(3);
    expectWhole("at rest");
    // Six rows of 40 can be partly in sight at once, so 8 leaves two to spare, however far the
    // table has gone through its 500.
    EXPECT_LE(made, 8);
    // The five drags add up to 750, of which 50 may get lost.
    EXPECT_GT(table->getContentOffset().y, table->minContainerOffset().y + 700);
}

TEST_F(TableViewSmoothTest, ATapChoosesAndADragDoesNot) {
    table->setVerticalFillOrder(TableViewSmooth::VerticalFillOrder::TopDown);
    tap({200, 290});
    drag("table", {0, 60});
    EXPECT_THAT(touched, testing::ElementsAre(0));

    engine::EventDispatcher& fingers = engine::EventDispatcher::get();
    // Finger 0 has moved by 40 and is dragging when finger 1 comes down. Lifting finger 0 must not
    // add a second touched row.
    fingers.touchBegan(0, {200, 200});
    fingers.touchMoved(0, {200, 240});
    fingers.touchBegan(1, {200, 150});
    fingers.touchEnded(0, {200, 240});
    EXPECT_EQ(touched.size(), 1u) << "a second finger doesn't choose while the first one drags";
}

TEST_F(TableViewSmoothTest, RowsComeAndGo) {
    rows = 20;
    for (const auto order :
         {TableViewSmooth::VerticalFillOrder::TopDown, TableViewSmooth::VerticalFillOrder::BottomUp}) {
        table->setVerticalFillOrder(order);
        table->reloadData();
        table->setContentOffset({0, -300});
        expectWhole("scrolled");
        // The count changes before the table is told, so whatever it asks during the call gets the
        // new number. The loop puts it back to 20 for the other order.
        ++rows;
        table->insertCellAtIndex(10);
        table->setContentOffset({0, -320});
        expectWhole("with one more");
        --rows;
        table->removeCellAtIndex(9);
        table->setContentOffset({0, -280});
        expectWhole("with one less");
    }
}
