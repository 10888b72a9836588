#include "Trails.h"

namespace {

class Island : public Trails {
protected:
    Island() { open("island_treasure"); }

    void visit() {
        waitForMap();
        openPage("island_treasure");
    }
    void take(int step) {
        tap("step_" + std::to_string(step) + "/take");
        wait(1.1f);
    }
};

TEST_F(Island, EachClaimSlidesTheRaftsOnUntilNoneIsLeft) {
    start([&] {
        visit();
        tap("step_2/locked");
        EXPECT_TRUE(waitFor("lockedTip", 0.5f));
        take(0);
        take(1);
        tap("step_2/take");
        wait(0.4f);
        tap("step_3/take");
        tap("frame/close");
        wait(1);
        EXPECT_EQ(coins(), 60);
        EXPECT_FALSE(sees("step_2"));
        EXPECT_TRUE(sees("step_8"));

        tap("step_7/peek");
        EXPECT_TRUE(waitFor("tip_body", 0.5f));
        for (int step = 3; step < 8; ++step) take(step);
        EXPECT_EQ(coins(), 300);
        EXPECT_FALSE(sees("take"));
        closePage();
        expectNothingStays([&] {
            visit();
            closePage();
        });
    });
}

TEST_F(Island, NoKillInAClaimOrItsSlidePaysTwiceAndTheNextWeekendBeginsAnew) {
    const Kills kills(folder());
    start([&] {
        visit();
        for (int step = 0; step < 3; ++step) take(step);
        kills.during([&] { take(3), wait(2); });
    });
    kills.afterEach([&] {
        start([&] {
            visit();
            if (sees("step_3")) take(3), wait(2);
            EXPECT_EQ(coins(), 60 + 20);
            EXPECT_NEAR(doubleTime(), 590, 10);
            EXPECT_TRUE(sees("step_4/take"));
        });
    });
    setDate("2026-03-13");
    start([&] {
        waitForMap();
        EXPECT_FALSE(sees("island_treasure"));
        wait(1);
        win();
        visit();
        EXPECT_TRUE(sees("step_0/take"));
    });
}

}  // namespace
