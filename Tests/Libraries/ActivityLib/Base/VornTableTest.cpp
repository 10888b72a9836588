/*
 * Checks two promises of the table view: a clone keeps the layout and delegate of its source, and
 * `isScrolling` speaks of scrolling by command, not of the glide after a drag.
 */
#include "ActivityLib/VornTable/VornTableDataModel.h"
#include "ActivityLib/VornTable/VornTableView.h"
#include "Support/Stage.h"

using namespace actlib;
using VornTable = tests::Stage;

TEST_F(VornTable, ACloneShowsTheSameRowsTheSameWay) {
    VornTableDataModel model;
    model.cellSizeForIndexFunc = [](auto*, long) { return engine::Size(100, 50); };
    for (int row = 0; row < 6; ++row) model.insertCell(row, engine::Node::create());
    VornTableView* list = VornTableView::create(&model, {100, 120});
    list->setDirection(engine::ScrollView::Direction::Vertical);
    list->setVerticalFillOrder(VornTableView::VerticalFillOrder::TopDown, false);
    list->setTableViewDelegate(&model);
    list->reloadData(false);

    VornTableView* copy = list->clone();
    // The clone is as high as its content, 6 rows of 50, and not 120 like the source.
    EXPECT_EQ(copy->getViewSize(), engine::Size(100, 300));
    EXPECT_EQ(copy->getContentSize(), list->getContentSize());
    EXPECT_EQ(copy->getVerticalFillOrder(), VornTableView::VerticalFillOrder::TopDown);
    EXPECT_EQ(copy->getTableViewDelegate(), &model);
    frames();
}

TEST_F(VornTable, AGlideIsNoScroll) {
    VornTableDataModel model;
    model.numberOfCellsFunc = [](auto*) { return 50; };
    model.cellSizeForIndexFunc = [](auto*, long) { return engine::Size(200, 40); };
    VornTableView* list = add(VornTableView::create(&model, {200, 200}), "list", {100, 100});
    drag("list", {0, -60}, 0.1f);
    const engine::Vec2 released = list->getContentOffset();
    EXPECT_FALSE(list->isScrolling());
    frames(5);
    // The offset still changes after the release although `isScrolling` was false.
    EXPECT_NE(list->getContentOffset().y, released.y);
    list->scrollToCellIndex(20, 0.3f, false);
    EXPECT_TRUE(list->isScrolling());
    // The model is a local that the list points to, so the list has to leave the stage before the
    // test returns.
    list->removeFromParent();
}
