#include "GameStage.h"
#include "base/Ref.h"
#include "deruvo/controllers/interfaces/IGameHUDController.h"

namespace {

/// However a level is left, the next one begins clean and can be won.
struct LeavingTest : GameStage {
    void leaveAndWinAnother() {
        shell->leave();
        shell->reports.clear();
        ASSERT_TRUE(shell->play(3));
        EXPECT_EQ(shell->game().getBoardController()->hasInFlightGems(), false);
        seconds(6);  // Whatever was left of the level before would come now.
        EXPECT_EQ(shell->reports, "started 3, ");
        playOn();
        tapOnceThere("next");
        seconds(0.5f);
        EXPECT_EQ(shell->reports, "started 3, finished 3, exited 3, ");
        EXPECT_EQ(view().getGameHUDView()->getElementFlyLayer()->getChildrenCount(), 0u);
        EXPECT_EQ(view().getChildByName("FlyUnlockFlyContainer")->getChildrenCount(), 0u);
    }

    /// Until the strip opens cells for a finished colour, or brings in a row.
    void playUntilStripGrows(int level) {
        shell->play(level);
        for (int i = 0; i < 4000 && !view().getBoardView()->isCellUnlockFlying(); ++i) {
            const auto place = i % 10 == 0 ? shell->findNextTap() : std::nullopt;
            if (place && !shell->game().getBoardController()->hasInFlightGems()) tap(*place);
            frames();
        }
        ASSERT_TRUE(view().getBoardView()->isCellUnlockFlying());
    }
};

TEST_F(LeavingTest, WhileGemsAreLifted) {
    shell->play(6);
    playOn(1);
    leaveAndWinAnother();
}

TEST_F(LeavingTest, WhileGemsFly) {
    shell->play(6);
    playOn(2);
    ASSERT_TRUE(shell->game().getBoardController()->hasInFlightGems());
    leaveAndWinAnother();
}

TEST_F(LeavingTest, WhileTheStripGrows) {
    playUntilStripGrows(6);
    leaveAndWinAnother();
}

TEST_F(LeavingTest, WhileTheStripGrowsFarther) {
    playUntilStripGrows(6);
    frames(25);
    leaveAndWinAnother();
}

TEST_F(LeavingTest, BeforeAndDuringTheSweep) {
    for (const float moment : {0.5f, 2.3f}) {
        shell->play(2);
        playOn();
        seconds(moment);
        leaveAndWinAnother();
    }
}

TEST_F(LeavingTest, WhileTheSettlementIsOpenOrCloses) {
    for (const bool closes : {false, true}) {
        shell->play(2);
        playOn();
        for (int i = 0; i < 600 && !engine::Steps::find("next"); ++i) frames();
        frames(20);
        if (closes) tap("next");
        leaveAndWinAnother();
    }
}

TEST_F(LeavingTest, WithTheWandInHand) {
    shell->play(8);
    seconds(0.5f);
    tap("wandButton");
    EXPECT_EQ(shell->game().getGameHUDController()->getAimingPropId(), "1001");
    leaveAndWinAnother();
}

TEST_F(LeavingTest, FromAButtonThatHidesTheLevelsScreen) {
    for (const bool showsIt : {false, true}) {
        shell->play(6);
        seconds(0.5f);
        view().getGameHUDView()->setCallbackClickPause([=, this] {
            shell->game().getGameHUDController()->hideView();
            if (showsIt) shell->game().getGameHUDController()->showView();
            shell->leave();
            shell->play(3);
        });
        tap("pause");
        seconds(0.5f);
        EXPECT_TRUE(view().getBoardView()->getBoardNode()->isRunning());
        shell->leave();
    }
}

TEST_F(LeavingTest, WhileTheBroomSweepsOrHints) {
    shell->play(6);
    seconds(0.5f);
    const size_t children = scene()->getChildrenCount();
    const engine::Node* broom = view().getGameHUDView()->getBroomAnimQuiver()->getRootNode();
    view().getBoardView()->playBroomEffect(nullptr);
    view().getBoardView()->playBroomEmptyInputEffect(nullptr);
    seconds(0.5f);
    ASSERT_TRUE(broom->isVisible());
    ASSERT_EQ(scene()->getChildrenCount(), children + 1);
    shell->leave();
    EXPECT_EQ(scene()->getChildrenCount(), children);
    shell->play(6);
    EXPECT_FALSE(broom->isVisible());
}

TEST_F(LeavingTest, WhileAVideoRuns) {
    start("全局配置_分组2.json");
    shell->answers = tests::Shell::Videos::Run;
    shell->play(6);
    seconds(0.5f);
    tap("unlock");
    ASSERT_EQ(shell->videos, std::vector<std::string>{"SlotUnlock"});
    shell->leave();
    shell->play(7);
    shell->endVideo(true);
    seconds(2);
    EXPECT_EQ(shell->board().getSlotCapacity(), 12);
}

TEST_F(LeavingTest, NothingGathersFromLevelToLevel) {
    const auto playHalf = [this](int level) {
        shell->play(level);
        playOn(12);
        shell->leave();
        seconds(1);
        return base::Ref::livingObjects();
    };
    for (const int level : {2, 5, 9, 2, 5, 9}) playHalf(level);
    const size_t before = playHalf(2);
    for (int i = 0; i < 10; ++i) playHalf(i % 2 ? 5 : 9);
    EXPECT_LE(playHalf(2), before);  // Lent effects that still played are gone, and are made anew when needed.
}

}  // namespace
