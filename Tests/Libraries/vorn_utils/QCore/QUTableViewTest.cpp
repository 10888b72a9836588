#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/actions/Changes.h"
#include "vorn_utils/QCore/tables/QUTableDataModel.h"
#include "vorn_utils/QCore/tables/QUTableView.h"

using namespace vornutils;
using engine::Vec2;
using Order = QUTableView::VerticalFillOrder;

/// Rows of 100 in a window of 500, the first on top.
struct QUTableViewTest : tests::Stage {
    QUTableView* open(int rows, Order order = Order::TopDown) {
        model.numberOfCellsCallback = [rows](auto*) { return rows; };
        model.cellSizeForIndexCallback = [this](auto*, long) {
            ++sizesAsked;
            return engine::Size(400, 100);
        };
        table = add(QUTableView::create(&model, {400, 500}), "table", {100, 300});
        table->setTableViewDelegate(&model);
        table->setVerticalFillOrder(order);
        table->setBounceable(false);
        frames();
        return table;
    }
    /// Which row has its top edge on that of the view; with a fraction when it stands between two.
    float rowOnTop() const {
        const float top = 500 - table->getContentOffset().y;  // in the container
        return (table->tableSize().height - top) / 100;
    }
    ~QUTableViewTest() override { scene()->removeAllChildren(); }  // the lists go before their model

    QUTableDataModel model;
    QUTableView* table = nullptr;
    int sizesAsked = 0;
};

TEST_F(QUTableViewTest, ScrollsToRows) {
    open(100);
    table->scrollToCellIndex(50, -1, false);
    EXPECT_EQ(rowOnTop(), 50);
    EXPECT_TRUE(table->cellAtIndex(50));
    EXPECT_FALSE(table->scrollToCellIndex(50, -1, false)) << "it is there";
    EXPECT_FALSE(table->scrollToCellIndex(100, -1, false)) << "there is no such row";
    table->scrollToCellIndex(98, -1, false);
    EXPECT_EQ(rowOnTop(), 95) << "the end of the list";

    table->setBounceable(true);
    EXPECT_TRUE(table->scrollToCellIndex(20, -1, false));
    EXPECT_EQ(rowOnTop(), 95) << "a bouncing list doesn't jump";
    for (const bool bounce : {false, true}) {
        const int row = bounce ? 30 : 20;
        table->scrollToCellIndex(row, 0.3f, bounce);
        EXPECT_TRUE(table->isScrolling());
        seconds(0.4f);
        EXPECT_FALSE(table->isScrolling());
        EXPECT_NEAR(rowOnTop(), row, 0.001f);
    }
}

TEST_F(QUTableViewTest, ComesToRestOnARowOnceItIsSlow) {
    open(40);
    table->setBounceable(true);
    table->setAbsorb(true, false, true);
    drag("table", {0, 260}, 0.1f);
    frames(3);
    EXPECT_GT(std::abs(rowOnTop() - 1), 0.5f) << "it flies on";
    seconds(4);
    EXPECT_NEAR(rowOnTop(), 1, 0.001f);
    table->setAbsorb(false, false, false);
    drag("table", {0, 400}, 0.1f);
    seconds(4);
    EXPECT_GT(rowOnTop(), 3) << "it still glides";
}

TEST_F(QUTableViewTest, GoesRoundWithoutAnEnd) {
    for (const Order order : {Order::TopDown, Order::BottomUp}) {
        open(20, order)->setRecycle(true);
        const float start = table->getContentOffset().y;
        float way = 0;
        for (const float step : {50.f, -100.f, 25.f}) {
            for (int i = 0; i < 60; ++i) {
                table->setContentOffset({0, table->getContentOffset().y + step});
                way += step;
                // Ten rows are the whole round: the list shows what an endless one would.
                EXPECT_NEAR(std::remainder(table->getContentOffset().y - start - way, 1000.f), 0, 0.01f) << way;
            }
        }
        table->removeFromParent();
    }
}

TEST_F(QUTableViewTest, RowsGoOnWhenTheyAreBack) {
    const auto row = engine::make<engine::Node>();
    model.insertCell(0, row.get());
    model.insertCell(0, row.get());
    open(30);
    row->runAction(engine::RotateTo::create(1, 100));
    seconds(0.5f);
    const float turned = row->getRotation();
    table->scrollToCellIndex(20, -1, false);
    EXPECT_FALSE(row->isRunning());
    seconds(1);
    EXPECT_EQ(row->getRotation(), turned);
    table->scrollToCellIndex(0, -1, false);
    seconds(1);
    EXPECT_EQ(row->getRotation(), 100);
}

TEST_F(QUTableViewTest, AStepCostsTheSameInAnyList) {
    int asked[2];
    for (int i = 0; i < 2; ++i) {
        open(i ? 10000 : 100);
        table->scrollToCellIndex(50, -1, false);
        sizesAsked = 0;
        for (int step = 0; step < 100; ++step) table->setContentOffset(table->getContentOffset() + Vec2(0, 10));
        asked[i] = sizesAsked;
        EXPECT_LE(table->getUsedCell().size() + table->getFreeCell().size(), 5u + 2);
        table->removeFromParent();
    }
    EXPECT_LE(asked[1], 2 * asked[0]);
}

TEST_F(QUTableViewTest, FingersAreToldAndRefused) {
    open(40)->setBounceable(true);
    std::string heard;
    table->touchBeganCallback = [&] { heard += "began "; };
    table->touchEndedCallback = [&](bool isMoving) { heard += isMoving ? "flies" : "rests"; };
    drag("table", {0, 200}, 0.1f);
    EXPECT_EQ(heard, "began flies");
    table->touchEnabled = false;
    drag("table", {0, 200}, 0.1f);
    EXPECT_EQ(heard, "began flies");
}
