#include "Gallery/Page.h"
#include "engine/sprites/NineSliceSprite.h"
#include "engine/text/Label.h"
#include "engine/widgets/TableView.h"

namespace gallery {

static const char* const gems[] = {"amber", "coral", "leaf", "sky", "violet"};

static Node* ground() {
    NineSliceSprite* ground = NineSliceSprite::createWithSpriteFrame(frame("well"));
    ground->setPreferredSize({232, 144});
    return ground;
}

static const Page scrolling({
    .order = 50,
    .title = "Scroll view",
    .build =
        [](Node& card) {
            card.addChild(ground());
            ScrollView* view = ScrollView::create({220, 132});
            view->setPosition(-110, -66);
            view->setContentSize({440, 400});
            view->setMaxScale(2);
            view->setMinScale(0.5f);
            for (int i = 0; i < 20; ++i) {
                view->addChild(picture(gems[i * 3 % 5], {55 + i % 4 * 110.f, 45 + i / 4 * 78.f}, 0.75f));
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
            cell->addChild(picture("amber", {30, 24}, 0.36f), 0, "gem");
            cell->addChild(note("", {60, 24}, 20), 0, "text");
            cell->getChildByName("text")->setAnchorPoint({0, 0.5f});
        }
        cell->setName("level " + std::to_string(index + 1));
        static_cast<Sprite*>(cell->getChildByName("gem"))->setSpriteFrame(frame(gems[index % 5]));
        static_cast<Label*>(cell->getChildByName("text"))->setString("Level " + std::to_string(index + 1));
        return cell;
    }
};

}  // namespace

static const Page table({
    .order = 51,
    .title = "Table",
    .build =
        [](Node& card) {
            card.addChild(ground());
            const RefPtr<Rows> rows = make<Rows>();
            TableView* table = TableView::create(rows.get(), {220, 132});
            table->setUserObject(rows.get());
            table->setVerticalFillOrder(TableView::VerticalFillOrder::TopDown);
            table->reloadData();
            table->setPosition(-110, -66);
            card.addChild(table, 0, "levels");
        },
});

}  // namespace gallery
