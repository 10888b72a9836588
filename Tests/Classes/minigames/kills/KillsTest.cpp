// Killed at any moment, the mini-games are found as they were left, and pay each reward once.
#include "Classes/minigames/Cauldron.h"
#include "Classes/minigames/SlotMachine.h"
#include "Support/Game/Kills.h"

TEST_F(SlotMachine, KilledAfterTheReelsHaveStopped) {
    alwaysThree(Bone);
    change(R"("bigReward": "20")", R"("bigReward": "46")");
    const Kills kills(folder());
    start([&] {
        begin(10);
        tap("spin");
        for (int frame = 0; frame < 300 && machine().data().getCurBoneCnt() == 0; ++frame) frames();
        kills.during([&] { waitForInput(), leaveAndCollect(); });
    });
    kills.afterEach([&] {
        start([&] {
            reopen();
            wait(2);
            EXPECT_EQ(text("boneCount") + " " + text("tokenCount"), "1/30 12");
            leaveAndCollect();
            EXPECT_EQ(coins(), 50);
            EXPECT_NEAR(doubleTime(), 15 * 60, 120);
        });
    });
}

TEST_F(SlotMachine, KilledOnTheWayToTheSettlement) {
    alwaysThree(Bone);
    change(R"("total": "8")", R"("total": "1")");
    const Kills kills(folder());
    start([&] {
        begin(8);
        spin();
        kills.during([&] { leaveAndCollect(); });
    });
    kills.afterEach([&] {
        start([&] {
            waitForMap();
            EXPECT_EQ(coins(), 20 + 7);
        });
    });
}

TEST_F(Cauldron, KilledInAWrongTryTheLastTryOrTheSettlement) {
    change(R"("total": "12")", R"("total": "1")");
    const Kills kills(folder());
    start([&] {
        begin(10);
        kills.during([&] {
            attempt(turned(1));
            solveStep();
            leaveAndCollect();
        });
    });
    kills.afterEach([&] {
        start([&] {
            waitForMap();
            int left = 4;
            if (game().roundIsValid()) reopen();  // which judges a row that was full
            if (!game().areAllStepsDone()) {
                const int tries = int(page().getOperates().size());
                EXPECT_EQ(potions(), 10 - 3 * (tries - 1));
                left = 10 - 3 * tries;
                wait(1);
                solveStep();
            }
            leaveAndCollect();
            EXPECT_EQ(coins(), 20 + 300 + left);
        });
    });
}

TEST_F(Cauldron, KilledInTheGuide) {
    if (!std::getenv("SWEEP")) GTEST_SKIP() << "The cauldron's own test has a kill at one moment.";
    const Kills kills(folder());
    start([&] {
        tapOnceThere("start");
        waitForInput();
        kills.during([&] { solveStep(); });
    });
    kills.afterEach([&] {
        start([&] {
            reopen();
            if (step() == 1) solveStep();
            EXPECT_EQ(step(), 2);
            leave();
            EXPECT_EQ(coins(), 20);
        });
    });
}
