#include "Support/Events/Events.h"
#include "Support/Game/Kills.h"
#include "puzzle/MetaGameController.h"

namespace {

class WinStreak : public Events {
protected:
    WinStreak() { open("win_streak_ten"); }

    std::string count() {
        waitForMap();
        return text("wins");
    }
    void winNineAndLoseOne() {
        for (int i = 0; i < 9; ++i) win();
        lose();
        EXPECT_EQ(count(), "9");
    }
    void claim() {
        tapOnceThere("claim");
        waitForMap();
        EXPECT_NEAR(doubleTime(), 1800, 5);
    }
};

}  // namespace

TEST_F(WinStreak, TheTenthWinBringsThePrizeAndOnlyThenALossClears) {
    start([&] {
        winNineAndLoseOne();
        tap("win_streak_ten");
        wait(0.5f);
        EXPECT_EQ(text("streak/hint"), "Lanterns left to light: 1");
        EXPECT_TRUE(sees("lit9") && !sees("lit10"));
        tapOnceThere("streak/close");
        waitForMap();

        win();
        claim();
        win();
        EXPECT_EQ(count(), "10");
        EXPECT_LE(doubleTime(), 1800);
        lose();
        EXPECT_EQ(count(), "0");

        tap("win_streak_ten");
        tapOnceThere("go");
        EXPECT_TRUE(MetaGameController::getInstance()->isMetaGameStarted());
        MetaGameController::getInstance()->quitMetaGame(false);
        EXPECT_FALSE(engine::Steps::find("streak"));
    });
}

TEST_F(WinStreak, ThePrizeSurvivesALossAndAnyKill) {
    const Kills kills(folder());
    start([&] {
        winNineAndLoseOne();
        win();
        lose();
        kills.during([&] { claim(); });
    });
    kills.afterEach([&] {
        start([&] {
            if (waitFor("claim", 3)) tapOnceThere("claim");
            waitForMap();
            EXPECT_NEAR(doubleTime(), 1790, 10);
        });
    });
}
