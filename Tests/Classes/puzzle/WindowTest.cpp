/*
 * Plays the first level in windows of several shapes and turns the mouse wheel over a board.
 * Places are taken in world coordinates and converted into those of the grid, the parent of
 * "SweepRoot", so that the expected numbers hold at any window size or zoom.
 */
#include <SDL2/SDL.h>

#include "Support/Game/Game.h"
#include "deruvo/flow/GameController.h"
#include "deruvo/flow/GameDirector.h"
#include "engine/nodes/Node.h"
#include "engine/stage/Director.h"
#include "engine/stage/View.h"

namespace {

using engine::Steps, engine::Vec2;

struct WindowTest : Game {
    static Vec2 placeOf(std::string_view name) { return Steps::find(name)->convertToWorldSpace(Vec2()); }
    static const engine::Node& grid() { return *Steps::find("SweepRoot")->getParent(); }

    void turnWheel(int x, int y, int notches) {
        // The wheel event built below carries no position, so the pointer has to be moved first.
        SDL_Event move{.motion = {.type = SDL_MOUSEMOTION, .x = x, .y = y}};
        SDL_PushEvent(&move);
        SDL_Event turn{.wheel = {.type = SDL_MOUSEWHEEL, .y = notches > 0 ? 1 : -1}};
        // Each notch is an event of its own, as -5 becomes five events with y = -1.
        for (int i = 0; i < std::abs(notches); ++i) SDL_PushEvent(&turn);
        frames(2);
    }
};

struct Shape {
    engine::Size window, safeArea{1, 1};
};
struct WindowShapeTest : WindowTest, testing::WithParamInterface<Shape> {};

TEST_P(WindowShapeTest, WhoTapsWhereTheHandPointsWinsTheFirstLevel) {
    setWindow(GetParam().window);
    beforeLaunch([] { engine::View::setup().safeArea = GetParam().safeArea; });
    start([&] {
        for (int step = 1; step <= 6; ++step) {
            wait(1.5f);
            // Steps without a hand are passed by tapping the tray; the others follow the hand.
            if (!sees("hand")) {
                tap(placeOf("tray"));
                continue;
            }
            const Vec2 inGrid = grid().convertToNodeSpace(placeOf("board"));
            // The hand must point within 8 units of (-80, 80) in steps 3 and 6, and of (-80, 0) in
            // the others.
            EXPECT_LT(inGrid.distance({-80, step == 3 || step == 6 ? 80.f : 0.f}), 8) << "step " << step;
            EXPECT_GT(placeOf("words").y - 85, grid().convertToWorldSpace(Vec2(0, 120)).y) << "The words cover gems.";
            tap(placeOf("board"));
        }
        EXPECT_LE(placeOf("pause").y + 120, engine::Director::get().getView()->getSafeAreaRect().maxY());
        EXPECT_TRUE(waitFor("next"));
    });
}

INSTANTIATE_TEST_SUITE_P(Shapes, WindowShapeTest,
                         testing::Values(Shape{{200, 550}}, Shape{{270, 520}}, Shape{{700, 520}},
                                         Shape{{270, 585}, {1, 0.93f}}));

TEST_F(WindowTest, TheWheelZoomsAroundThePointerAndTapsNothing) {
    beginAt(20);
    start([&] {
        tapOnceThere("play");
        wait(1.5f);
        // Remembers which point of the grid lies under the pointer, to see after zooming that it
        // has hardly moved.
        const Vec2 pointer(400, 1280), cell = grid().convertToNodeSpace(pointer);
        const float atRest = grid().getScale();
        const std::string before = gems();

        turnWheel(100, 200, 2);
        // Two notches enlarge by 1.2 each: 1.2 * 1.2 = 1.44.
        EXPECT_NEAR(grid().getScale(), atRest * 1.44f, 0.01f);
        EXPECT_LT(grid().convertToWorldSpace(cell).distance(pointer), 20);
        // Five notches back after two forward would end below the scale at rest, at 1.2 to the
        // power of -3, if nothing stopped them. The scale at rest is the lower limit.
        turnWheel(100, 200, -5);
        EXPECT_NEAR(grid().getScale(), atRest, 0.001f);

        turnWheel(222, 21, 1);  // one finger comes down on the pause button
        wait(1);
        EXPECT_FALSE(Vellora::GameDirector::create()->getController()->isGamePaused());
        EXPECT_EQ(gems(), before);
    });
}

}  // namespace
