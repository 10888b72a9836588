// Nodes of the scene engine. Each card is a scene of Content/scenes/gallery/.
#ifdef HAS_DROVIK
#include "Gallery/Page.h"
#include "drovik/loaders/NodeLoaderLibrary.h"
#include "drovik/reader/VORNReader.h"
#include "drovik/widgets/TableViewSmooth.h"
#include "engine/text/Label.h"

static std::function<void(Node&)> showScene(const char* name) {
    return [name](Node& card) {
        const auto reader = make<drovik::VORNReader>(drovik::NodeLoaderLibrary::getInstance());
        Node* root = reader->readNodeGraphFromFile(std::string("gallery/") + name, nullptr, {240, 150});
        if (!root) return;
        root->setPosition(-120, -75);
        card.addChild(root);
    };
}

static const gallery::Page pages[] = {
    {{.order = 100, .title = "Frame by frame", .build = showScene("frames"), .probes = {}}},
    {{.order = 101, .title = "Node buttons", .build = showScene("press"), .probes = {}}},
    {{.order = 102, .title = "Touch blocker", .build = showScene("blocker"), .probes = {}}},
    {{.order = 104, .title = "Text box", .build = showScene("typing"), .probes = {}}},
    {{.order = 105,
      .title = "Polygon clip",
      .build = showScene("clips"),
      .probes = {{{60, 0}, {253, 246, 234}}, {{14, 50}, {158, 123, 230}}}}},
    {{.order = 106, .title = "Tiled polygon", .build = showScene("tiles"), .probes = {}}},
    {{.order = 107,
      .title = "Mattes",
      .build = showScene("mattes"),
      .probes = {{{-58, 33}, {247, 164, 64}}, {{58, 33}, {253, 246, 234}}}}},
    {{.order = 108, .title = "Scene particles", .build = showScene("sparks"), .probes = {}}},
    {{.order = 109, .title = "Scene material", .build = showScene("water"), .probes = {}}},
};

namespace {

struct SmoothRows : Ref, drovik::TableViewDataSourceSmooth {
    Size cellSizeForTable(drovik::TableViewSmooth*) override { return {220, 40}; }
    long numberOfCellsInTableView(drovik::TableViewSmooth*) override { return 500; }
    TableViewCell* tableCellAtIndex(drovik::TableViewSmooth* table, long index) override {
        TableViewCell* cell = table->dequeueCell();
        if (!cell) {
            cell = TableViewCell::create();
            cell->addChild(gallery::note("", {110, 20}, 18), 0, "text");
        }
        static_cast<Label*>(cell->getChildByName("text"))->setString("Row " + std::to_string(index + 1));
        return cell;
    }
};

}  // namespace

static const gallery::Page smoothList({
    .order = 103,
    .title = "Smooth list",
    .build =
        [](Node& card) {
            const RefPtr<SmoothRows> rows = make<SmoothRows>();
            drovik::TableViewSmooth* table = drovik::TableViewSmooth::create(rows.get(), {220, 132});
            table->setUserObject(rows.get());
            table->setVerticalFillOrder(drovik::TableViewSmooth::VerticalFillOrder::TopDown);
            table->reloadData();
            table->setPosition(-110, -66);
            card.addChild(table, 0, "rows");
        },
    .probes = {},
});
#endif
