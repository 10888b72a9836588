#include "ActivityLib/MocoFortune/MocoCtlDetailPage.h"
#include "Classes/minigames/MiniGame.h"
#include "Support/Game/Living.h"
#include "base/Chance.h"
#include "base/Log.h"

namespace {

using namespace actlib;

class SlotMachine : public MiniGameTest {
protected:
    SlotMachine() : MiniGameTest("moco_fortune") {}

    enum Symbol { Nothing = 0, Bone = 2, Coin = 4, Free = 5 };
    void alwaysThree(Symbol symbol) {
        change(R"("floors": "12")", R"("floors": "0")");
        change(R"("1": "30", "2": "25", "3": "15", "4": "20", "5": "10")",
               '"' + std::to_string(symbol) + R"(": "100")");
    }
    MocoCtlRuntime& machine() { return static_cast<MocoCtlRuntime&>(game()); }
    void spin() {
        tap(sees("free") ? "free" : "spin");
        waitForInput();
    }
};

}  // namespace

TEST_F(SlotMachine, TheGuideLeadsToTheFirstRewards) {
    alwaysThree(Bone);
    start([&] {
        tapOnceThere("start");
        waitForInput();
        EXPECT_EQ(text("tokenCount"), "10");
        tap("spin");
        wait(2);
        for (int taps = 0; taps < 3; ++taps) tap("onward");
        tapOnceThere("guideBar");
        EXPECT_EQ(text("boneCount") + " " + text("tokenCount"), "6/10 9");
        tapOnceThere("steps/close");
        wait(1.2f);
        for (const char* button : {"onward", "guideTokens", "guideStake"}) tap(button);
        EXPECT_EQ(text("stakeValue"), "2");

        spin();
        wait(2);
        EXPECT_EQ(text("boneCount") + " " + text("tokenCount"), "1/30 10");
        tap("leave");
        tap("leave");
        tapOnceThere("claim");
        waitForMap();
        EXPECT_EQ(coins(), 50);
        EXPECT_NEAR(doubleTime(), 900, 10);
    });
}

TEST_F(SlotMachine, AKillAfterTheReelsHaveStoppedLosesNothing) {
    alwaysThree(Bone);
    change(R"("bigReward": "20")", R"("bigReward": "46")");
    start([&] { begin(10); });
    int round = 0;
    for (const float seconds : {2.3f, 6.1f}) {
        ++round;
        start([&] {
            waitForMap();
            machine().data().updateStepIndex(1);
            machine().data().setCurBoneCnt(0);
            reopen();
            tap("spin");
            wait(seconds);
            kill();
        });
        start([&] {
            reopen();
            EXPECT_EQ(text("boneCount"), "1/30") << seconds;
            EXPECT_EQ(game().tokens(), 10 + 2 * round) << seconds;
            tap("leave");
            if (waitFor("claim", 0.5f)) tapOnceThere("claim");
            waitForMap();
            EXPECT_EQ(coins(), 50 * round) << seconds;
        });
    }
}

TEST_F(SlotMachine, HeldItSpinsOnAtASinkingStakeUntilTheTokensAreGone) {
    alwaysThree(Nothing);
    start([&] {
        begin(9);
        for (int taps = 0; taps < 3; ++taps) tap("bet");
        engine::Steps fingers;
        fingers.drag("spin", {1, 0}, 1);
        wait(2);
        tap("spin");
        waitForInput();
        EXPECT_EQ(text("stakeValue") + " " + text("tokenCount"), "3 1");
        fingers.drag("spin", {1, 0}, 1);
        waitForInput();
        EXPECT_EQ(game().tokens(), 0);
        EXPECT_TRUE(sees("noTokens"));
    });
}

TEST_F(SlotMachine, FreeSpinsCostNothingAndHoldTheStake) {
    alwaysThree(Free);
    start([&] {
        begin(1);
        spin();
        wait(0.5f);
        tap("bet");
        spin();
        EXPECT_EQ(machine().data().getFreeCnt(), 5);
        EXPECT_EQ(text("stakeValue") + " " + text("tokenCount"), "1 0");
    });
}

TEST_F(SlotMachine, WinsInARowRaiseTheRatioAndALossDropsItAlsoAfterARestart) {
    start([&] {
        begin(0);
        leave();
        for (const int tokens : {1, 3, 6, 11, 16}) {
            win();
            waitForMap();
            EXPECT_EQ(game().tokens(), tokens);
        }
        wait(2);
        EXPECT_EQ(text("moco_fortune/ratio"), "x5");
    });
    start([&] {
        lose();
        wait(2);
        waitForMap();
        EXPECT_EQ(text("moco_fortune/ratio"), "x1");
    });
}

TEST_F(SlotMachine, AfterTheLastStepComeRewardsAndSettlement) {
    alwaysThree(Bone);
    change(R"("total": "8")", R"("total": "1")");
    start([&] {
        begin(8);
        spin();
        spin();
        EXPECT_EQ(text("boneCount") + " " + text("tokenCount"), "10/10 7");
        for (const char* button : {"leave", "claim", "trade", "claim"}) tapOnceThere(button);
        waitForMap();
        EXPECT_EQ(coins(), 27);
        EXPECT_FALSE(sees("moco_fortune"));
    });
}

TEST_F(SlotMachine, TheNextStartPaysAFinishedRoundOnce) {
    alwaysThree(Bone);
    change(R"("total": "8")", R"("total": "1")");
    start([&] {
        begin(8);
        spin();
        kill();
    });
    for (int starts = 0; starts < 2; ++starts)
        start([&] {
            waitForMap();
            EXPECT_EQ(coins(), 27);
        });
}

TEST_F(SlotMachine, WhenTheTimeIsOverLeavingAsksFirst) {
    alwaysThree(Coin);
    start([&] {
        begin(2);
        day(3);
        hour();
        for (const char* button : {"leave", "stay"}) tapOnceThere(button);
        spin();
        for (const char* button : {"leave", "forfeit", "claim"}) tapOnceThere(button);
        waitForMap();
        EXPECT_EQ(coins(), 25);
        EXPECT_FALSE(sees("moco_fortune"));
    });
}

TEST_F(SlotMachine, WithoutItsLesserScenesItStillPays) {
    alwaysThree(Coin);
    for (const char* scene : {"moco/won_coins", "moco/guide", "moco/list\""}) change(scene, std::string("no") + scene);
    start([&] {
        tapOnceThere("start");
        waitForInput();
        tap("rewards");
        spin();
        for (const char* button : {"leave", "claim"}) tapOnceThere(button);
        waitForMap();
        EXPECT_EQ(coins(), 25);
    });
}

TEST_F(SlotMachine, TheDrawKeepsItsShapesItsFloorAndItsOdds) {
    start([&] {
        waitFor("start");
        base::log::setLowest(base::log::Priority::Info);
        base::chance::seed(7);
        constexpr int Draws = 4000;
        std::array<int, 4> outcomes{};
        int run = 0, free = 0;
        for (int draw = 0; draw < Draws; ++draw) {
            const Spin spin = drawSpin(machine().file(), machine().data());
            ASSERT_EQ(int(std::set(spin.reels.begin(), spin.reels.end()).size()), 4 - spin.sameCnt);
            if (run == 12) {
                ASSERT_EQ(spin.sameCnt, 3);
            } else {
                ++outcomes[size_t(spin.sameCnt)];
                ++free;
            }
            run = spin.sameCnt == 3 ? 0 : run + 1;
        }
        for (const auto& [alike, share] : {std::pair(1u, 0.6), {2u, 0.3}, {3u, 0.1}})
            EXPECT_NEAR(double(outcomes[alike]) / free, share, 0.025);
    });
}

TEST_F(SlotMachine, AFileWithAStakeOfNothingIsRefused) {
    change(R"("5": "10")", R"("5": "0")");
    start([&] {
        waitForMap();
        EXPECT_EQ(countLines("rewardTimes:5"), 1);
        EXPECT_FALSE(sees("moco_fortune"));
    });
}

TEST_F(SlotMachine, LeavesNothingBehind) {
    alwaysThree(Bone);
    change(R"("cnt": "10")", R"("cnt": "100000")");
    start([&] {
        const auto livingAfter = [&](int spins) {
            for (; spins > 0; --spins) spin();
            for (const char* button : {"rewards", "steps/close"}) tapOnceThere(button);
            wait(1.2f);
            machine().data().saveRewardData("");
            leave();
            wait(3);
            return lastingObjects();
        };
        begin(100);
        const size_t first = livingAfter(3);
        reopen();
        EXPECT_LE(livingAfter(3), first);
    });
}
