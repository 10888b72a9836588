#include <set>

#include "ActivityLib/Lava/LavaCtlRuntime.h"
#include "ActivityLib/Lava/LavaPace.h"
#include "Competitions.h"

using namespace actlib;

TEST(LavaPace, TheFieldThinsOutByThePlayersSpeed) {
    const struct {
        LavaStep step;
        int fewest, most;
    } cases[] = {
        {{1, 79, 99}, 15, 18},  {{1, 80, 99}, 20, 34},        {{1, 120, 99}, 50, 69},       {{1, 300, 99}, 60, 79},
        {{2, 119, 40}, 20, 20}, {{2, 119, 15}, 15, 15},       {{2, 119, 10}, 9, 10},        {{3, 120, 40}, 28, 28},
        {{4, 300, 40}, 32, 32}, {{4, 300, 9}, 9, 9},          {{5, 0, 30}, 15, 15},         {{5, 0, 10}, 9, 10},
        {{6, 0, 4}, 4, 4},      {{7, 0, 3, true, 299}, 2, 3}, {{7, 0, 3, true, 300}, 0, 3}, {{7, 0, 0, true, 1}, 0, 0},
    };
    for (const auto& [step, fewest, most] : cases) {
        std::set<int> drawn;
        for (int i = 0; i < 2000; ++i) drawn.insert(drawFollowers(step));
        EXPECT_EQ(std::pair(*drawn.begin(), *drawn.rbegin()), std::pair(fewest, most))
            << step.stage << ", " << step.field;
    }
}

class LavaTest : public Competitions {
protected:
    LavaCtlRuntime& lava() { return static_cast<LavaCtlRuntime&>(runtime()); }
    void setOut() {
        press("start");
        press("found");
        EXPECT_EQ(text("stage"), "0/7");
        EXPECT_EQ(text("players"), "100/100");
        press("close");
        waitForMap();
    }
};

TEST_F(LavaTest, SevenWinsShareThePrizeAlsoAfterAKill) {
    enter("lava_treasure");
    start([&] {
        setOut();
        for (const int landed : {12, 10, 8, 6, 4, 2}) {
            hour();
            win();
            ASSERT_TRUE(waitFor("onward"));
            wait(3);
            EXPECT_EQ(lava().race().getBotsShowedLastTime(), landed);
            press("onward");
            waitForMap();
        }
        hour();
        win();
        ASSERT_TRUE(waitFor("claim"));
        kill();
    });
    start([&] {
        ASSERT_TRUE(waitFor("claim"));
        const int winners = lava().countBotsFrom(7) + 1;
        wait(1);
        tap("claim");
        tap("claim");
        waitForMap();
        EXPECT_EQ(coins(), 10'000 / winners);
        EXPECT_FALSE(sees("lava_treasure/open"));
        day();
        win();
        EXPECT_TRUE(waitFor("start"));
    });
}

TEST_F(LavaTest, AFallIsWatchedAndCooledDown) {
    enter("lava_treasure");
    start([&] {
        setOut();
        lose();
        press("close");
        EXPECT_TRUE(sees("players"));
        wait(4);
        press("close");
        waitForMap();
    });
    start([&] {
        waitForMap();
        openPage();
        press("cool");
        hour();
        win();
        EXPECT_TRUE(waitFor("start"));
    });
}
