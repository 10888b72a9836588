// Nodes of the scene engine. Most cards are scenes of Content/demos/gallery/.
#include "Gallery/Page.h"
#include "drovik/loaders/NodeLoaderLibrary.h"
#include "drovik/reader/VORNReader.h"
#include "drovik/widgets/TableViewSmooth.h"
#include "engine/sprites/NineSliceSprite.h"
#include "engine/text/Label.h"
#include "text/LocalizationMgr.h"

namespace gallery {

static void addScene(Node& card, const std::string& name) {
    const auto reader = make<drovik::VORNReader>(drovik::NodeLoaderLibrary::getInstance());
    Node* root = reader->readNodeGraphFromFile("gallery/" + name, nullptr, {240, 150});
    if (!root) return;
    root->setPosition(-120, -75);
    card.addChild(root);
}

static Page scene(int order, const char* title, std::string name, std::vector<Probe> probes = {}) {
    const auto build = [name](Node& card) { addScene(card, name); };
    return Page({.order = order, .title = title, .build = build, .probes = std::move(probes)});
}

static const Page scenes[] = {
    scene(100, "Frame by frame", "frames"),
    scene(101, "Node buttons", "press"),
    scene(102, "Touch blocker", "blocker"),
    scene(104, "Text box", "typing"),
    scene(105, "Polygon clip", "clips", {{{60, 0}, {253, 246, 234}}, {{14, 50}, {247, 164, 64}, 40}}),
    scene(106, "Tiled polygon", "tiles"),
    scene(107, "Mattes", "mattes", {{{-58, 33}, {247, 164, 64}}, {{58, 33}, {253, 246, 234}}}),
    scene(108, "Scene particles", "sparks"),
    scene(109, "Scene material", "water"),
    scene(140, "Round emitters", "round_shapes"),
    scene(141, "Other emitters", "other_shapes"),
    scene(142, "Tiles and frames", "sheets"),
    scene(143, "Stretched", "rain"),
    scene(144, "Local and world", "spaces"),
    scene(145, "Particle material", "shining"),
};

static const Page languages({
    .order = 110,
    .title = "Languages",
    .build =
        [](Node& card) {
            const auto speak = [](size_t turn) {
                constexpr const char* Codes[] = {"en", "fr", "zh-cn", "ar"};
                LocalizationMgrV2::getInstance().setCurrentLanguageCode(Codes[turn % std::size(Codes)]);
            };
            speak(0);
            addScene(card, "languages");
            card.schedule([speak, turn = size_t(0)](float) mutable { speak(++turn); }, "next language", 2);
        },
    .probes = {{{-65, 40}, {247, 170, 75}, 30}},
});

struct SmoothRows : Ref, drovik::TableViewDataSourceSmooth {
    Size cellSizeForTable(drovik::TableViewSmooth*) override { return {220, 40}; }
    long numberOfCellsInTableView(drovik::TableViewSmooth*) override { return 500; }
    TableViewCell* tableCellAtIndex(drovik::TableViewSmooth* table, long index) override {
        TableViewCell* cell = table->dequeueCell();
        if (!cell) {
            cell = TableViewCell::create();
            cell->addChild(note("", {110, 20}, 18), 0, "text");
        }
        static_cast<Label*>(cell->getChildByName("text"))->setString("Row " + std::to_string(index + 1));
        return cell;
    }
};

static const Page smoothList({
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
            NineSliceSprite* ground = NineSliceSprite::createWithSpriteFrame(frame("well"));
            ground->setPreferredSize({232, 144});
            card.addChild(ground);
            card.addChild(table, 0, "rows");
        },
    .probes = {},
});

}  // namespace gallery
