#include <gmock/gmock.h>

#include "Classes/deruvo/World.h"
#include "Classes/deruvo/model/Boards.h"
#include "deruvo/controllers/interfaces/ITutorialView.h"
#include "deruvo/controllers/screens/TutorialController.h"
#include "deruvo/model/BoardModel.h"

using namespace Vellora;

namespace {

/// A mask whose guides leave when the test says so.
class FakeMask : public ITutorialView {
public:
    std::string shown;
    TutorialStepConfig guide;
    bool isLocked = false, isHit = false;

    void leave() { _onDismissComplete(); }

    void showMask() override { shown += "mask "; }
    void removeMask() override { shown += "none "; }
    void applyTutorialGuide(const TutorialStepConfig& step) override { guide = step; }
    void updateStep(int step) override { shown += std::to_string(step) + " "; }
    void playDismissAnimation() override { shown += "leaves "; }
    void setOnDismissComplete(Callback callback) override { _onDismissComplete = callback; }
    void setOnStepAdvanced(Callback) override {}
    bool consumeGuideHitToken() override { return std::exchange(isHit, false); }
    void setTouchLocked(bool locked) override { isLocked = locked; }
    void scheduleUnlock(float, Callback) override {}
    void cancelScheduledUnlock() override {}
    void setTouchInterceptEnabled(bool) override {}
    bool isTouchInterceptEnabled() const override { return true; }
    void setBoardView(IBoardView*) override {}
    void setGameAreaBottomEdgeNode(engine::Node*) override {}

private:
    Callback _onDismissComplete;
};

struct TutorialTest : testing::Test {
    TutorialTest() { tutorial.init(&mask); }

    bool load(const std::string& steps) {
        world.files["guide.json"] = R"({"新手引导": {"触发关卡": 3, "步骤": [)" + steps + "]}}";
        return tutorial.load("guide.json");
    }

    World world;
    FakeMask mask;
    TutorialController tutorial;
};

TEST_F(TutorialTest, LeadsFromStepToStep) {
    ASSERT_TRUE(load(R"({"类型": "点击棋盘格", "点击范围": [[1, 0]]}, {"类型": "点击暂存区"}, 7)"));
    EXPECT_FALSE(tutorial.tryStart(1));
    ASSERT_TRUE(tutorial.tryStart(3));
    mask.shown.clear();

    tutorial.advanceByGameplay();  // Done somewhere else: doesn't count.
    EXPECT_EQ(mask.shown, "");
    mask.isHit = true;
    tutorial.advanceByGameplay();
    EXPECT_TRUE(mask.isLocked);
    EXPECT_FALSE(tutorial.isCurrentStepBoardGridGuide());

    // What happens while the guide leaves is asked about in the next step.
    bool isDone = false;
    tutorial.setStepAdvanceCondition(1, [&] { return isDone; });
    tutorial.notifyResultEvent();
    isDone = true;
    mask.leave();
    EXPECT_EQ(mask.shown, "leaves 2 leaves ");
    mask.leave();
    EXPECT_FALSE(mask.isLocked);

    bool isOver = false;
    tutorial.setOnComplete([&] { isOver = true; });
    mask.isHit = true;
    tutorial.advanceByGameplay();
    mask.leave();
    EXPECT_EQ(mask.shown, "leaves 2 leaves 3 leaves none ");
    EXPECT_TRUE(isOver);
    EXPECT_FALSE(tutorial.isActive());
}

TEST_F(TutorialTest, AStepThatCantBeDoneEndsIt) {
    const std::string pick = R"({"类型": "点击棋盘格", "点击范围": [[0, 0]]})", strip = R"({"类型": "点击暂存区"})";
    BoardModel board;
    tutorial.setBoard(&board);
    const auto show = [&](const char* gem, const std::string& steps) {
        board.initializeFromLevelData(boards::level({"12"}, {gem}));
        tutorial.reset();
        return load(steps) && tutorial.tryStart(3);
    };
    EXPECT_FALSE(show("12", pick)) << "The gem is at home.";
    EXPECT_FALSE(show("21", strip)) << "Nothing is in hand, and nothing is parked.";
    EXPECT_THAT(world.log, testing::HasSubstr("Step 1"));
    EXPECT_FALSE(show("21", pick + R"(,{"类型": "点击棋盘格", "点击范围": [[1, 0]]})")) << "Made for a larger picture.";

    ASSERT_TRUE(show("21", pick + "," + strip + "," + pick));
    const auto finishStep = [&] {
        mask.isHit = true;
        tutorial.advanceByGameplay();
        mask.leave();
        return tutorial.isActive();
    };
    board.setGemSelected(0, true);
    EXPECT_TRUE(finishStep()) << "The strip takes what is in hand.";
    board.movePiece(0, board.getSlotIndex(0));
    EXPECT_FALSE(finishStep()) << "The cell is empty, and so is the hand.";
    EXPECT_EQ(mask.shown.substr(mask.shown.size() - 5), "none ");
}

TEST_F(TutorialTest, ReadsItsFile) {
    struct {
        const char* step;
        int type;
        std::vector<BoardCell> cells;
    } cases[] = {
        {R"({"类型": "点击棋盘格", "点击范围": [[2, 3], [1], [4, 5]]})", 1, {{2, 3}, {4, 5}}},
        {R"({"类型": "点击棋盘格", "点击范围坐标顺序": "列行", "点击范围": [[3, 2]]})", 1, {{2, 3}}},
        {R"({"类型": "点击棋盘格", "点击范围": [[1]]})", 0, {}},
        {R"({"类型": "点击暂存区"})", 2, {}},
        {R"({"类型": "?"})", 0, {}},
        {"7", 0, {}},
    };
    for (const auto& [step, type, cells] : cases) {
        ASSERT_TRUE(load(step)) << step;
        tutorial.tryStart(3);
        EXPECT_EQ(mask.guide.type, type) << step;
        EXPECT_EQ(mask.guide.clickCells, cells) << step;
    }
}

TEST_F(TutorialTest, ABrokenFileChangesNothing) {
    ASSERT_TRUE(load("1"));
    for (const char* text : {"", "{", "[]", "{}", R"({"新手引导": 1})"}) {
        world.files["bad.json"] = text;
        EXPECT_FALSE(tutorial.load("bad.json")) << text;
    }
    EXPECT_TRUE(tutorial.tryStart(3));
    EXPECT_FALSE(load(""));
    EXPECT_FALSE(tutorial.tryStart(3));
}

}  // namespace
