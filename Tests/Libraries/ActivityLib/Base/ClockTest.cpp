#include "Libraries/ActivityLib/Base/EventStage.h"

using base::clock::jump;
using Clock = EventStage;

TEST_F(Clock, CyclesOpenInTheirWindowsFromEightOClock) {
    const struct {
        std::string windows, duration;
        int now, start;
    } cases[] = {
        {"", "3d", march(4, 12), march(4, 12)},
        {"Fri", "1d", march(6, 7, 59), 0},
        {"Fri", "1d", march(7, 7, 59), march(6, 8)},
        {"Fri", "1d", march(7, 8), 0},
        {"Sat,Sun", "1d", march(8, 7), march(7, 8)},
        {"Sat,Sun", "1d", march(8, 9), march(8, 8)},
        {"Sun", "1d", march(9, 7), march(8, 8)},
        {"weekend", "3d", march(5, 12), 0},
        {"weekend", "3d", march(7, 10), march(6, 8)},
        {"weekend", "3d", march(9, 3), march(9, 3)},
        {"weekend", "3d", march(9, 8), 0},
        {"workday", "1d", march(2, 7), 0},
        {"workday", "1d", march(6, 7), march(5, 8)},
        {"workday", "1d", march(6, 8), 0},
        {"weekly", "7d", march(8, 23), march(2, 8)},
        {"weekly", "0", march(4, 12), march(2, 8)},
        {"fri", "1d", march(6, 12), 0},
    };
    for (const auto& each : cases) {
        base::clock::step(each.now);
        const std::string name = std::to_string(&each - cases);
        launch(R"("timeLimit": ")" + each.windows + R"(", "durationCycle": ")" + each.duration + "\",", name);
        EXPECT_EQ(stored().getTSCycleStarted(), each.start) << "case " << name;
        EXPECT_EQ(event->isActive(), each.start != 0) << "case " << name;
    }
}

TEST_F(Clock, EarlyOnMondayACycleFollowsTheLastOnesCoolDown) {
    const std::string file = R"("timeLimit": "weekend", "durationCycle": "3d", "cooldownCycle": "4d",)";
    base::clock::step(march(7, 10));
    launch(file);
    base::clock::step(march(16, 3));
    launch(file);
    EXPECT_EQ(stored().getTSCycleEnded(), march(9, 8));
    EXPECT_EQ(stored().getTSCycleStarted(), march(13, 8));
}

TEST_F(Clock, ACycleWaitsForLevelServerTimeAndCoolDown) {
    const std::string file = R"("durationCycle": "1h", "cooldownCycle": "60",)";
    game.level = 5;
    EXPECT_FALSE(launch(file).active);
    game.level = 6;
    hasServerTime = false;
    EXPECT_FALSE(launch(file).active);
    hasServerTime = true;
    EXPECT_TRUE(launch(file).active);
    jump(3610);
    EXPECT_FALSE(launch(file).active);
    jump(51);
    EXPECT_TRUE(launch(file).active);
}

TEST_F(Clock, ARoundTimesOutOnceAndCountsForTenSecondsMore) {
    Runtime& runtime = launch(R"("durationCycle": "1d", "durationRound": "10m",)");
    win(5, true);
    EXPECT_EQ(runtime.resourcesToShow, 5);
    EXPECT_FALSE(event->updateCfg(""));
    jump(600);
    EXPECT_FALSE(runtime.isRoundTimeout());
    jump(1);
    EXPECT_TRUE(runtime.isRoundTimeout());
    jump(8);
    win(1);
    jump(1);
    win(100);
    EXPECT_EQ(stored().getCntResourcesGot(), 11);
    seconds(3);
    EXPECT_EQ(runtime.timeouts, 1);
}

TEST_F(Clock, ACycleHasSoManyRoundsWithACoolDownBetween) {
    launch(R"("durationCycle": "1d", "durationRound": "1h", "cooldownRound": "5m", "roundsInCycle": "2",)");
    for (const bool another : {true, false}) {
        win();
        jump(60);
        event->endRound();
        event->runtime->detailPagePending = true;
        bool isMapFree = false;
        event->update([&] { isMapFree = true; });
        seconds(0.1f);
        EXPECT_TRUE(isMapFree) << "It waited for a round that can't begin yet.";
        win();
        EXPECT_FALSE(event->isActive());
        jump(301);
        win();
        EXPECT_EQ(event->isActive(), another);
    }
    jump(86400);
    win();
    EXPECT_TRUE(event->isActive());
}

TEST_F(Clock, AFinishedLevelOpensTheNextCycleOnceTheOldOneIsOverAndSettled) {
    launch(R"("timeLimit": "weekend", "durationCycle": "3d", "durationRound": "1d", "needUserStart": "1",)");
    const auto cycleAfterWinAt = [this](int time) {
        base::clock::step(time);
        win();
        return event->isActive() ? stored().getTSCycleStarted() : 0;
    };
    EXPECT_EQ(cycleAfterWinAt(march(6, 12)), march(6, 8));
    event->runtime->startANewRound();
    EXPECT_EQ(cycleAfterWinAt(march(13, 12)), march(6, 8));
    event->runtime->endRound(0);
    EXPECT_EQ(cycleAfterWinAt(march(13, 13)), march(13, 8));
    EXPECT_EQ(cycleAfterWinAt(march(16, 12)), 0);
    EXPECT_EQ(cycleAfterWinAt(march(20, 12)), march(20, 8));
    hasServerTime = false;
    EXPECT_EQ(cycleAfterWinAt(march(27, 12)), 0);
    hasServerTime = true;
    EXPECT_EQ(cycleAfterWinAt(march(27, 13)), march(27, 8));
}

TEST_F(Clock, WithoutServerTimeARoundEndsWithinItsDurationAndItsCycleGoesOn) {
    const int dates[][2] = {{0, 1}, {march(4, 12, 30), 1800}, {march(4, 20), 3600}, {march(4, 12) + 31'536'000, 3600}};
    for (const auto& [date, length] : dates) {
        base::clock::step(march(4, 12));
        const std::string name = std::to_string(length) + "_" + std::to_string(date);
        launch(R"("durationCycle": "1d", "durationRound": "1h",)", name);
        win();
        hasServerTime = false;
        base::clock::step(date);
        event->endRound();
        EXPECT_FALSE(event->runtime->roundIsValid()) << date;
        EXPECT_EQ(stored().getTSEndedLastTime() - march(4, 12), length) << date;

        hasServerTime = true;
        base::clock::step(march(4, 14));
        EXPECT_TRUE(launch(R"("durationCycle": "1d", "durationRound": "1h",)", name).active) << date;
        EXPECT_EQ(stored().getTSCycleStarted(), march(4, 12));
        EXPECT_FALSE(event->runtime->isCycleTimeOut());
    }
}

TEST_F(Clock, ARoundThatADateAheadHasEndedLaterDoesNotHinderTheNext) {
    launch(R"("durationCycle": "1d", "durationRound": "2h",)");
    win();
    hasServerTime = false;
    base::clock::step(march(5, 12));
    event->runtime->endRound(0);
    hasServerTime = true;
    base::clock::step(march(4, 13));
    EXPECT_TRUE(event->runtime->startANewRound());
    EXPECT_TRUE(event->runtime->roundIsValid());
    EXPECT_NEAR(event->runtime->getSecondsLeftInRound(), 7200, 1);
}

TEST_F(Clock, WithoutServerTimeADateAheadOnlyHidesAnEvent) {
    const std::string file = R"("durationCycle": "1d", "cooldownCycle": "1d",)";
    launch(file);
    hasServerTime = false;
    base::clock::step(march(30, 12));
    EXPECT_FALSE(launch(file).active);
    hasServerTime = true;
    base::clock::step(march(4, 13));
    EXPECT_TRUE(launch(file).active);
}

TEST_F(Clock, AnOwedEntryRewardOutlivesTheProgramAndTheChainNeedsNoScene) {
    const std::string file = R"("durationCycle": "1d", "durationRound": "1h", "entryRewards": "coin:50",)";
    launch(file);
    win(3);
    for (int start = 0; start < 2; ++start) {
        launch(file);
        win(3);
        int done = 0;
        event->update([&] { ++done; });
        seconds(0.2f);
        EXPECT_EQ(done, 1);
        EXPECT_EQ(actlib::writeRewards(game.given), "coin:50");
    }
}

TEST_F(Clock, ARefusedIconAsksForNoPage) {
    game.hasRoom = false;
    EXPECT_FALSE(launch(R"("durationCycle": "1d", "needUserStart": "1",)").active);
    EXPECT_FALSE(event->owesPage());
    EXPECT_EQ(game.updates, 0);
}
