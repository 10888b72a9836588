// What screens are built from.
#include "Gallery/Page.h"
#include "engine/sprites/NineSliceSprite.h"
#include "engine/text/Label.h"
#include "vorn_utils/QCore/scenes/QCoreBtn.h"
#include "vorn_utils/QCore/tables/QUTableDataModel.h"
#include "vorn_utils/QCore/tables/QUTableView.h"

namespace gallery {

using vornutils::QCoreBtn, vornutils::QUTableDataModel, vornutils::QUTableView;

static const Page button({
    .order = 120,
    .title = "Scene button",
    .build =
        [](Node& card) {
            QCoreBtn* button = QCoreBtn::Layer("demo/button");
            if (!button) return;
            auto* clicks = static_cast<Label*>(note("No click yet", {0, -44}, 18));
            button->setPosition(0, 18);
            button->clickCallback = [clicks, count = 0](QCoreBtn* button, int) mutable {
                clicks->setString(++count == 1 ? "One click" : std::to_string(count) + " clicks");
                button->ResetButton();
            };
            card.addChild(button, 0, "scene button");
            card.addChild(clicks, 0, "clicks");
        },
});

static const Page endless({
    .order = 121,
    .title = "Endless list",
    .build =
        [](Node& card) {
            static constexpr const char* Gems[] = {"amber", "coral", "leaf", "sky", "violet"};
            struct Rows : Ref {
                QUTableDataModel model;
            };
            const RefPtr<Rows> rows = make<Rows>();
            for (int i = 0; i < 20; ++i) {  // ten rows, twice
                const RefPtr<Node> row = make<Node>();
                row->addChild(picture(Gems[i % 5], {36, 24}, 0.4f));
                row->addChild(note("Gem " + std::to_string(i % 10 + 1), {120, 24}, 20));
                rows->model.insertCell(i, row.get());
            }
            rows->model.cellSizeForIndexCallback = [](auto*, long) { return Size(220, 48); };

            QUTableView* list = QUTableView::create(&rows->model, {220, 132});
            list->setUserObject(rows.get());
            list->setTableViewDelegate(&rows->model);
            list->setVerticalFillOrder(QUTableView::VerticalFillOrder::TopDown);
            list->setBounceable(false);
            list->setRecycle(true);
            list->reloadData();
            list->setPosition(-110, -66);
            NineSliceSprite* ground = NineSliceSprite::createWithSpriteFrame(frame("well"));
            ground->setPreferredSize({232, 144});
            card.addChild(ground);
            card.addChild(list, 0, "endless");
        },
});

}  // namespace gallery
