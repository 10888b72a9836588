#include "Gallery/Page.h"
#include "engine/text/Label.h"
#include "engine/widgets/TableView.h"

static const char* const gems[] = {"amber", "coral", "leaf", "sky", "violet"};

static const gallery::Page scrolling({
    .order = 50,
    .title = "Scroll view",
    .build =
        [](Node& card) {
            ScrollView* view = ScrollView::create({220, 132});
            view->setPosition(-110, -66);
            view->setContentSize({440, 400});
            view->setMaxScale(2);
            view->setMinScale(0.5f);
            for (int i = 0; i < 20; ++i) {
                view->addChild(gallery::picture(gems[i * 3 % 5], {55 + i % 4 * 110.f, 45 + i / 4 * 78.f}, 0.75f));
            }
            view->setContentOffset({-60, -80});
            card.addChild(view, 0, "map");
        },
});

namespace {

struct Rows : Ref, TableViewDataSource {
    Size cellSizeForTable(TableView*) override { return {220, 48}; }
    long numberOfCellsInTableView(TableView*) override { return 1000; }
    TableViewCell* tableCellAtIndex(TableView* table, long index) override {
        TableViewCell* cell = table->dequeueCell();
        if (!cell) {
            cell = TableViewCell::create();
            cell->addChild(gallery::picture("amber", {30, 24}, 0.36f), 0, "gem");
            cell->addChild(gallery::note("", {125, 24}, 20), 0, "text");
        }
        static_cast<Sprite*>(cell->getChildByName("gem"))->setSpriteFrame(gallery::frame(gems[index % 5]));
        static_cast<Label*>(cell->getChildByName("text"))->setString("Level " + std::to_string(index + 1));
        return cell;
    }
};

}  // namespace

static const gallery::Page table({
    .order = 51,
    .title = "Table",
    .build =
        [](Node& card) {
            const RefPtr<Rows> rows = make<Rows>();
            TableView* table = TableView::create(rows.get(), {220, 132});
            table->setUserObject(rows.get());
            table->setVerticalFillOrder(TableView::VerticalFillOrder::TopDown);
            table->reloadData();
            table->setPosition(-110, -66);
            card.addChild(table, 0, "levels");
        },
});
