#include "Classes/minigames/SlotMachine.h"
#include "base/Chance.h"
#include "base/Log.h"

using namespace actlib;

TEST_F(SlotMachine, TheGuideLeadsToTheFirstRewards) {
    alwaysThree(Bone);
    start([&] {
        tapOnceThere("start");
        waitForInput();
        EXPECT_EQ(text("tokenCount"), "10");
        tap("spin");
        wait(2);
        for (int taps = 0; taps < 3; ++taps) tap("onward");
        tapWithTwoFingers("guideBar");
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
        EXPECT_EQ(text("slot1/amount") + " " + text("slot2/amount"), "50 15m");  // the second tap has claimed them
        waitForMap();
        EXPECT_EQ(coins(), 50);
        EXPECT_NEAR(doubleTime(), 900, 10);
    });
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

TEST_F(SlotMachine, WithoutRatiosEachWinCountsOnce) {
    change(R"("magRatios")", R"("noRatios")");
    start([&] {
        begin(0);
        for (int level = 0; level < 2; ++level) system()->levelFinished(30, true, false, {{"dogCoin", 1}});
        EXPECT_EQ(game().tokens(), 2);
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
        const auto play = [&](int spins) {
            for (; spins > 0; --spins) spin();
            for (const char* button : {"rewards", "steps/close"}) tapOnceThere(button);
            wait(1.2f);
            machine().data().saveRewardData("");
            leave();
        };
        begin(100);
        play(3);
        const auto first = living();
        reopen();
        play(3);
        expectNoMoreThan(first);
    });
}

TEST_F(SlotMachine, TheBarCountsInThirtyTicksAndEndsOnTheSum) {
    alwaysThree(Bone);
    change(R"("cnt": "10")", R"("cnt": "1000")");
    change(R"("bigReward": "20")", R"("bigReward": "300")");
    start([&] {
        begin(1);
        tap("spin");
        std::vector<int> shown{0};
        for (int frame = 0; frame < 1200 && !takesInput(); ++frame) {
            frames();
            if (const int bones = std::stoi(text("boneCount")); bones != shown.back()) shown.push_back(bones);
        }
        EXPECT_GE(shown.size(), 28u);  // a frame is a little longer than a tick
        EXPECT_TRUE(std::ranges::is_sorted(shown));
        EXPECT_EQ(std::pair(shown.end()[-2], shown.back()), std::pair(290, 300));
    });
}

TEST_F(SlotMachine, TheListOpensWithTheCurrentStepInSight) {
    start([&] {
        begin(0);
        for (const int current : {1, 4, 8}) {
            game().progress().updateStepIndex(current);
            press("rewards");
            const engine::Node* list = engine::Steps::find("rows");
            const engine::Vec2 row = placeOf(engine::Steps::find("step" + std::to_string(current) + "/look"));
            EXPECT_TRUE(list->getParent()
                            ->convertToWorldSpace(engine::Rect({}, list->getParent()->getContentSize()))
                            .contains(row))
                << current;
            press("steps/close");
        }
    });
}
