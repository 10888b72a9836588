#include "Support/Stage.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/views/BlockFocusHandler.h"
#include "deruvo/views/board/BoardView.h"

using namespace Vellora;
using engine::Vec2;

namespace {

/// A board of the given size in a room of 1000 units, whose middle lies at 1000.
BoardMeasurement board(float width, float height) {
    return {.topOffset = height / 2,
            .bottomOffset = -height / 2,
            .leftOffset = -width / 2,
            .rightOffset = width / 2,
            .areaTopY = 1500,
            .areaBottomY = 500,
            .gridOriginY = 1000,
            .gridOriginX = 500,
            .boardHeight = height,
            .boardWidth = width};
}

struct ZoomTest : tests::Stage {
    ZoomTest() : Stage({1000, 2000}) {
        GlobalConfig::resetToDefaults();
        GlobalConfig::currentLevelId = 2;
    }

    /// A shown board of 10 x 10 cells between two edges, and its camera.
    void show() {
        BoardView* view = add(BoardView::create(), "board", {500, 1000});
        view->setZoomPipeline(&camera);
        view->setOnZoomChanged([this](float scale, Vec2 position) { camera.onUserZoomChanged(scale, position); });
        view->show({std::vector<int>(100, -1), std::vector<int>(100, 1), 10, 10, "default"});
        camera = ZoomPipeline(view);
        top = add(tests::Node::create(), "", {0, 1600});
        bottom = add(tests::Node::create(), "", {0, 400});
        camera.setEdgeNodes(top, bottom);
    }
    float topY() { return find<BoardView>("board")->getBoardTopWorldY(); }
    float bottomY() { return find<BoardView>("board")->getBoardBottomWorldY(); }

    ZoomPipeline camera{nullptr};
    tests::Node *top = nullptr, *bottom = nullptr;
};

TEST_F(ZoomTest, ABoardShrinksToItsRoom) {
    for (const auto& [height, scale] : {std::pair(500.0f, 1.0f), {1000, 1}, {2000, 0.5f}, {10000, 0.3f}, {0, 1}})
        EXPECT_FLOAT_EQ(ZoomPipeline::computeMinScale(board(800, height)), scale) << height;
}

TEST_F(ZoomTest, ANarrowBoardGrowsUntilItsSidesKeepTheMargin) {
    struct {
        float width, height, scale;
        int level = 2;
    } cases[] = {{400, 400, 2}, {400, 800, 1.25f}, {900, 900, 1}, {400, 2000, 0.5f}, {400, 400, 1, 1}};
    for (const auto& [width, height, scale, level] : cases) {
        GlobalConfig::currentLevelId = level;
        const GridTransform transform = camera.computeInitialCenterTransform(board(width, height));
        EXPECT_FLOAT_EQ(transform.scale, scale) << width << " x " << height;
        EXPECT_EQ(transform.position, Vec2());
    }
}

TEST_F(ZoomTest, ABlockFillsTheScreen) {
    const BlockMeasurement block{.centerX = 100, .centerY = -50, .width = 200, .height = 100};
    const GridTransform transform = camera.computeBlockFocusTransform(block, 1500, 500, 500, 1000);
    EXPECT_FLOAT_EQ(transform.scale, 5);
    EXPECT_EQ(transform.position, Vec2(-500, 250));
    EXPECT_FLOAT_EQ(camera.computeBlockFocusTransform({}, 1500, 500, 500, 1000).scale, 1);
}

TEST_F(ZoomTest, TheUpperEdgeStaysWhenTheRoomShrinks) {
    show();
    camera.alignToBufferBottom();
    const float before = topY();
    EXPECT_FLOAT_EQ(topY() - 1000, 1000 - bottomY());
    bottom->setPositionY(900);
    camera.alignToBufferBottom();
    EXPECT_NEAR(topY(), before, 0.01f);
    EXPECT_NEAR(bottomY(), 900, 0.01f);

    // Who has zoomed in is left alone.
    camera.getGridRoot()->setScale(2);
    camera.onUserZoomChanged(2, camera.getCurrentPosition());
    bottom->setPositionY(700);
    camera.alignToBufferBottom();
    EXPECT_FLOAT_EQ(camera.getGridRoot()->getScale(), 2);
}

TEST_F(ZoomTest, TheCameraTravelsByWayOfTheWholeBoard) {
    show();
    BlockFocusHandler focus(&camera);
    focus.setBoardOverviewTransform(camera.alignToBufferBottom());
    const float whole = camera.getGridRoot()->getScale();

    bool hasArrived = false;
    focus.playBlockFocusAnimation({}, [&] { hasArrived = true; });
    EXPECT_TRUE(std::exchange(hasArrived, false));
    focus.playBlockTransitionAnimation({0, 1, 10, 11}, [&] { hasArrived = true; });
    seconds(1.1f);
    EXPECT_NEAR(camera.getGridRoot()->getScale(), whole, 0.001f);
    EXPECT_EQ(camera.getFocusState(), FocusState::Transitioning);
    EXPECT_FALSE(hasArrived);
    seconds(1.3f);
    EXPECT_TRUE(hasArrived);
    EXPECT_GT(camera.getGridRoot()->getScale(), whole);

    // Looking around in a block doesn't leave it.
    camera.onUserZoomChanged(camera.getCurrentScale() + 1, {});
    EXPECT_EQ(camera.getFocusState(), FocusState::BlockFocused);

    focus.playZoomOutToBoardOverview(nullptr);
    seconds(1.1f);
    EXPECT_EQ(camera.getFocusState(), FocusState::Idle);
    EXPECT_NEAR(bottomY(), 400, 0.01f);
}

TEST_F(ZoomTest, StatesHaveNames) {
    EXPECT_STREQ(focusStateName(FocusState::UserZoom), "UserZoom");
    EXPECT_STREQ(focusStateName(FocusState(7)), "Unknown");
}

}  // namespace
