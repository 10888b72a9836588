#include "BoardStage.h"
#include "Support/Allocations.h"
#include "deruvo/views/board/effects/SharkAllBatchView.h"
#include "engine/drawing/ProgramCache.h"
#include "engine/drawing/Renderer.h"
#include "engine/stage/Director.h"

using namespace Vellora;
using engine::Color3B, engine::Node;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct LightsTest : DrawnBoardStage {
    LightsTest() {
        Vellora::Outside::get().loadSheet("Lirasto_主游戏模块.plist");
        const auto picture = [](int color) { return "宝石_" + std::to_string(color) + ".png"; };
        show({"11", "11"}, {"11", "11"});
        view->setGemResourceResolver(picture);
        show({"11", "11"}, {"11", "11"});
        frames(2);
    }

    Done note(const std::string& word) {
        return [this, word] { heard += word + " "; };
    }

    /// How bright a cell is, all in all.
    double brightness(int cell) const {
        const engine::Image image = picture();
        const engine::Vec2 middle = placeOf(cell);
        const int reach = int(30 * view->getScale());
        double sum = 0;
        for (int y = -reach; y < reach; ++y)
            for (int x = -reach; x < reach; ++x) {
                const uint8_t* pixel = image.getPixel(int(middle.x) + x, image.getHeight() - 1 - int(middle.y) + y);
                sum += pixel[0] + pixel[1] + pixel[2];
            }
        return sum / (12.0 * reach * reach);
    }

    std::string heard;
};

}  // namespace

TEST_F(LightsTest, AFinishedGroupFlashes) {
    const double before = brightness(0), other = brightness(3);
    EXPECT_EQ(view->playPartialCompleteEffect({0, 1}, true, note("first"), -1), 0.6f);
    seconds(0.25f);
    EXPECT_GT(brightness(0), before + 20);
    EXPECT_NEAR(brightness(3), other, 1);

    // A second flash ends the first, whose end is told.
    view->playPartialCompleteEffect({3}, false, note("second"), 0.5f);
    EXPECT_EQ(heard, "first ");
    seconds(0.6f);
    EXPECT_EQ(heard, "first second ");
    EXPECT_NEAR(brightness(0), before, 1);
    EXPECT_THAT(sounds, ElementsAre("Gem_success", "Gem_othregion_place"));
}

TEST_F(LightsTest, TheShadersOfTheFlashGetCoordinatesThatGrowUpwards) {
    engine::ProgramCache& programs = engine::ProgramCache::get();
    const engine::RefPtr<engine::Program> usual = programs.getProgram(SharkAllBatchView::Shaders);
    programs.addProgram(engine::Program::create(R"(
        attribute vec4 a_position;
        attribute vec2 a_texCoord;
        uniform mat4 u_mvpMatrix;
        varying vec2 v_texCoord;
        void main() { gl_Position = u_mvpMatrix * a_position; v_texCoord = a_texCoord; })",
                                                R"(
        varying vec2 v_texCoord;
        void main() { gl_FragColor = vec4(step(0.5, v_texCoord.y)); })"),
                        SharkAllBatchView::Shaders);
    view->playPartialCompleteEffect({0}, true, nullptr, 0.6f);
    const engine::Vec2 up(0, 25 * view->getScale());
    expectColor(placeOf(0) + up, Color3B::White);
    EXPECT_LT(picture().getPixel(int((placeOf(0) - up).x), int(520 - (placeOf(0) - up).y))[2], 250);
    programs.addProgram(usual.get(), SharkAllBatchView::Shaders);
}

TEST_F(LightsTest, TheSweepRunsFromTheTopLeftToTheBottomRight) {
    view->getGridRoot()->setScale(2);
    const float total = view->playDiagonalSweepEffect({0, 1, 2, 3}, 2, 2, 0.5f, note("done"));
    EXPECT_NEAR(total, 1.6f, 0.001f);
    seconds(0.9f);
    EXPECT_EQ(view->getZoom(), 1) << "the camera goes back to the whole board";
    view->setZoom(2);
    EXPECT_EQ(view->getZoom(), 1) << "and nobody moves it meanwhile";

    const double between = brightness(0), done = brightness(2), ahead = brightness(1);
    EXPECT_GT(between, done + 10);
    EXPECT_NEAR(ahead, done, 1);
    seconds(0.8f);
    EXPECT_EQ(heard, "done ");
    EXPECT_NEAR(brightness(0), done, 1);
    view->setZoom(2);
    EXPECT_EQ(view->getZoom(), 2);
}

TEST_F(LightsTest, ALargeBoardAtRestCostsLittle) {
    const boards::Grid grid(20, std::string(20, '1'));
    show(grid, grid);
    seconds(1);
    const size_t before = tests::countAllocations();
    frames(3);
    EXPECT_EQ(tests::countAllocations(), before);
    EXPECT_LE(engine::Director::get().getRenderer().getStatistics().calls, 3u);
}

TEST_F(LightsTest, WithoutGemsOrPicturesNothingShines) {
    EXPECT_EQ(view->playDiagonalSweepEffect({}, 2, 2, 0.04f, note("empty")), 0);
    EXPECT_THAT(sounds, IsEmpty());
    view->removeGem(0);
    EXPECT_EQ(view->playDiagonalSweepEffect({0}, 2, 2, 0.04f, note("no-gem")), 0);
    EXPECT_EQ(heard, "empty no-gem ");
}

TEST_F(LightsTest, ABoardThatGoesTakesItsLightAlong) {
    view->playPartialCompleteEffect({0}, true, note("flash"), 0.6f);
    view->playDiagonalSweepEffect({0, 1}, 2, 2, 0.04f, note("sweep"));
    frames(3);
    view->cancelAllAnimations();
    view->setZoom(2);
    EXPECT_EQ(view->getZoom(), 2) << "the camera is free again";
    view->playDiagonalSweepEffect({0, 1}, 2, 2, 0.04f, note("sweep"));
    view->removeUI();
    seconds(2);
    EXPECT_EQ(heard, "");
    EXPECT_EQ(view->getChildrenCount(), 0u);
}

TEST_F(LightsTest, ALiftedGemShinesAndIsSetDown) {
    const Node* sweeps = view->getGridRoot()->getChildByName("SweepRoot");
    const auto rest = view->getCellWorldPosAndSize(0).origin;
    view->updateSelection(0, true);
    seconds(0.3f);
    view->_playCompleteOnGem(0);
    EXPECT_EQ(sweeps->getChildrenCount(), 1u);
    seconds(0.5f);
    EXPECT_GT(view->getCellWorldPosAndSize(0).origin.y, rest.y);
    seconds(0.5f);
    EXPECT_NEAR(view->getCellWorldPosAndSize(0).origin.y, rest.y, 0.1f);
    EXPECT_EQ(sweeps->getChildrenCount(), 0u);
}

TEST_F(LightsTest, SweepsOfALevelThatWasLeftShineInTheNext) {
    const auto shineOn = [this](int cell) {
        view->playSingleGemSweep(cell);
        return engine::RefPtr<Node>(view->getGridRoot()->getChildByName("SweepRoot")->getChildren()[0]);
    };
    const auto sweep = shineOn(0);
    frames(3);
    show({"11", "11"}, {"11", "11"});
    EXPECT_FALSE(sweep->getParent());
    EXPECT_EQ(shineOn(3), sweep);
}
