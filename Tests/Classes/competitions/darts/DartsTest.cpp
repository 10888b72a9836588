#include "ActivityLib/Darts/DartsCtlRuntime.h"
#include "Classes/competitions/Competitions.h"
#include "engine/nodes/Node.h"

class DartsTest : public Competitions {
protected:
    DartsTest() { enter("darts"); }
    actlib::DartsUserData& darts() { return static_cast<actlib::DartsCtlRuntime&>(runtime()).darts(); }
};

TEST_F(DartsTest, WinsClimbTheRatiosAndFillTheTrail) {
    start([&] {
        join();
        for (const auto& [total, ratio] : {std::pair(1, "x2"), {3, "x3"}, {6, "x5"}}) {
            winQuietly(1);
            EXPECT_EQ(score(), total);
            EXPECT_EQ(text("darts/factor"), ratio);
        }
        tapOnceThere("darts/open");
        wait(0.5f);
        const engine::Node& dart = *engine::Steps::find("extras/dart");
        constexpr float AtThree = 31, AtFive = 189;
        EXPECT_NEAR(dart.getPositionX(), AtThree, 1);
        wait(4);
        EXPECT_NEAR(dart.getPositionX(), AtFive, 1);
        EXPECT_EQ(text("trail/count"), "3/6");
        press("close");
        press("claim");
        waitForMap();
        EXPECT_EQ(coins(), 20);

        lose();
        wait(1);
        waitForMap();
        EXPECT_EQ(text("darts/factor"), "x1");
        winQuietly(5);
        EXPECT_EQ(score(), 22);
        leadTheField();
        day(2);
        openPage();
        EXPECT_FALSE(sees("settle"));  // the bar still moves
        press("settle");
        ASSERT_TRUE(waitFor("claim"));
        wait(2);
        EXPECT_EQ(text("slot1/amount") + " " + text("slot2/amount"), "140 30m");
        press("claim");
        wait(3);
        EXPECT_EQ(coins(), 160);
        EXPECT_NEAR(doubleTime(), 30 * 60, 20);
        press("claim");
        waitForMap();
        EXPECT_EQ(coins(), 160 + 200);
    });
}

TEST_F(DartsTest, ClosedBeforeTheBarStandsTheyAreRankedAtTheNextOpening) {
    start([&] {
        join();
        winQuietly(1);
        day(2);
        tapOnceThere("darts/open");
        wait(0.35f);
        tap("close");
        waitForMap();
        ASSERT_FALSE(runtime().userData->isRankConfirmed());
        openPage();
        EXPECT_TRUE(waitFor("settle"));
        EXPECT_GT(runtime().userData->getRank(), 0);
    });
}

TEST_F(DartsTest, TheRatioMovesOnlyInTheRoundsTime) {
    const struct {
        int ratio;
        bool won, doubled, late;
        int darts, next;
    } cases[] = {
        {5, true, false, false, 20, 5}, {3, true, true, false, 24, 5}, {4, true, false, false, 16, 1},
        {3, false, false, false, 0, 1}, {2, true, false, true, 0, 2},  {3, false, false, true, 0, 3},
    };
    start([&] {
        join();
        for (const auto& [ratio, won, doubled, late, count, next] : cases) {
            if (late) day(2);
            darts().setCurrentMagRatio(ratio);
            const int before = darts().getCnt2Collect();
            system()->levelFinished(30, won, doubled, {{"dart", 4}});
            EXPECT_EQ(std::pair(darts().getCnt2Collect() - before, darts().getCurrentMagRatio()),
                      std::pair(count, next));
        }
    });
}

TEST_F(DartsTest, WithoutRatiosEachWinCountsOnce) {
    change(R"("magRatios")", R"("noRatios")");
    start([&] {
        join();
        winQuietly(2);
        EXPECT_EQ(score(), 2);
    });
}

TEST_F(DartsTest, ThePageLeavesNothingBehind) {
    start([&] {
        join();
        expectNothingLeftBy([&] { visitPage(); }, 4);
    });
}
