#include "BoardStage.h"
#include "deruvo/views/board/touch/WandDragHandler.h"
#include "engine/files/Files.h"

using namespace Vellora;
using engine::Node, engine::Vec2;
using testing::ElementsAre;

namespace {

struct BoostersTest : BoardStage {
    BoostersTest() {
        // A wand in a game area that leaves room below for buttons.
        area = add(Node::create(), "area", {0, 500});
        area->setContentSize({1080, 1500});
        view = BoardView::create();
        area->addChild(view);
        view->setPosition(540, 750);
        show({"111", "111", "111"}, {"111", "111", "111"});
        wand = Node::create();
        view->getGridRoot()->addChild(wand);
        view->setWandNode(wand);
        view->setOnWandAction([this](int cell) { struck.push_back(cell); });
    }

    Node *area, *wand;
    std::vector<int> struck;
};

}  // namespace

TEST_F(BoostersTest, TheWandJumpsFromCornerToCorner) {
    view->setWandMode(true);
    EXPECT_TRUE(wand->isVisible());
    const Vec2 start = wand->getPosition();
    drag(wand->getPositionIn(nullptr), placeOf(0));
    EXPECT_THAT(struck, ElementsAre(4)) << "it stays between the cells, and means the one to its upper right";
    drag(wand->getPositionIn(nullptr), placeOf(8) + Vec2(500, 500));
    EXPECT_THAT(struck, ElementsAre(4, 8));
    view->resetWandPosition();
    EXPECT_EQ(wand->getPosition(), start);

    // Beside the game area it lets touches pass, and so it does when it is put back.
    drag({540, 480}, placeOf(0));
    view->setWandMode(false);
    drag(placeOf(4), placeOf(0));
    EXPECT_EQ(struck.size(), 2u);
}

TEST_F(BoostersTest, TheWandMeansOnlyCellsThatAreSeen) {
    view->setEdgeNodes(add(Node::create(), "edge", placeOf(8) - Vec2(0, 40)), nullptr);
    view->setWandMode(true);
    drag(wand->getPositionIn(nullptr), placeOf(8));
    EXPECT_THAT(struck, ElementsAre(5)) << "the row above lies under what covers the board";
}

TEST_F(BoostersTest, ASecondFingerOutOfReachChangesNothing) {
    for (const float side : {-1, 1}) {
        view->setWandMode(true);
        pinch(wand->getPositionIn(nullptr) + Vec2(side * 1000, 0), 2000, 2000);
    }
    EXPECT_EQ(struck.size(), 2u);
}

TEST_F(BoostersTest, SmallBoardsHaveCornersToo) {
    const struct {
        boards::Grid cells;
        Vec2 place, expected;
    } cases[] = {
        {{"1111", "1111"}, {-500, 500}, {-80, 0}},
        {{"1111", "1111"}, {30, 0}, {0, 0}},
        {{"1"}, {0, 0}, {40, 40}},
    };
    for (const auto& [cells, place, expected] : cases) {
        BoardParts parts;
        parts.board = view;
        parts.layout = BoardLayoutHelper::calculateLayout(std::vector<int>(cells.size() * cells[0].size(), 1),
                                                          int(cells.size()), int(cells[0].size()));
        EXPECT_EQ(engine::make<WandDragHandler>(parts)->snapToGrid(place), expected);
    }
}

TEST_F(BoostersTest, TheirEndComesOnceTheirScenesHaveGone) {
    for (const char* folder : {"bin", "bin/res_sound"}) engine::Files::get().addSearchPath(folder);
    int ends = 0;
    const auto done = [&] { ++ends; };
    view->playMagnetEffect(done);
    view->playBroomEmptyInputEffect(done);
    EXPECT_EQ(ends, 0);
    seconds(2.1f);
    EXPECT_EQ(ends, 2);
}

TEST_F(BoostersTest, WithoutScenesTheirEndComesAtOnce) {
    int ends = 0;
    const auto done = [&] { ++ends; };
    view->playWandEffect(done);
    view->playBroomEffect(done);
    EXPECT_EQ(ends, 2);
}
