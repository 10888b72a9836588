/*
 * Promises rewards in the text form "name:amount,..." and compares them with what the stage's
 * `game` was really given. `open` starts a process with `game` as its delegate; a test then lets
 * time pass, accepts the items and reads `game.given`. `payWhatIsLeft` plays the part of the next
 * start and must add nothing that is already paid.
 */
#include "ActivityLib/Rewards/CtlRewardProcess.h"
#include "Libraries/ActivityLib/Base/EventStage.h"

using namespace actlib;

namespace {

class HandOuts : public EventStage {
protected:
    void open(const std::string& rewards, const std::string& scene = "events/rewards") {
        std::vector<RewardItem> items;
        for (const auto& [name, count] : readRewards(rewards))
            items.push_back({name, "reward_coin.png", "events/ui.plist", count});
        game.given.clear();
        finished = 0;
        process = CtlRewardProcess::create();
        process->setDelegate(&game);
        process->setCBWhileFinished([this] { ++finished; });
        process->initWith(scene, items, nullptr);
    }

    // Weak, so it does not keep the process alive: once it is empty, the process has freed itself.
    engine::WeakPtr<CtlRewardProcess> process;
    int finished = 0;
};

}  // namespace

TEST(Amounts, DurationsAreReadAddedAndShown) {
    // A number without a unit is a count and no duration, so "90" gives 0 minutes, while "1d2h"
    // gives 1440 + 120.
    for (const auto& [amount, minutes] : {std::pair("1h30m", 90), {"1d2h", 1560}, {"1d", 1440}, {"90", 0}, {"", 0}})
        EXPECT_EQ(minutesOf(amount), minutes) << amount;
    for (const auto& [amount, shown] : {std::pair("90m", "1h30m"), {"120m", "2h"}, {"1h15m", "1h15m"}, {"5", "5"}})
        EXPECT_EQ(shownAmount(amount), shown);
    EXPECT_EQ(addAmounts("1d", "26h"), "2d2h");
}

TEST_F(HandOuts, OneClaimPaysEverythingAndTheProcessEnds) {
    const std::string nine = "a:1,b:1,c:1,d:1,e:1,f:1,g:1,h:1,i:1";
    const struct {
        std::string rewards, paid;
        float claimAfter;
        bool hasTarget;
    } cases[] = {
        {"gem:5,gem:30m,gem:3,gem:45m,gem:1", "gem:9,gem:1h15m", 1, true},
        {"coin:20,coin:30", "coin:50", 1, true},
        {"coin:5,life:1h", "coin:5,life:1h", 0, true},
        {"life:1h", "life:1h", 1, false},
        {nine, nine, 2, true},
    };
    engine::Node* target = add(engine::Node::create());
    for (const auto& each : cases) {
        game.target = each.hasTarget ? target : nullptr;
        open(each.rewards);
        seconds(each.claimAfter);
        process->acceptItems();
        EXPECT_EQ(writeRewards(game.given), each.paid);
        // A second claim, the wait and the recovery after it must each leave the paid sum as it
        // was.
        process->acceptItems();
        seconds(5);
        HandOut::payWhatIsLeft(game);
        EXPECT_EQ(writeRewards(game.given), each.paid);
        EXPECT_EQ(finished, 1) << each.rewards;
        EXPECT_FALSE(process);
    }
}

TEST_F(HandOuts, WithoutItemsOrSceneItPaysAndEnds) {
    for (const auto& [rewards, scene] : {std::pair("", "events/rewards"), {"coin:5", "gone"}}) {
        open(rewards, scene);
        frames(2);
        EXPECT_EQ(writeRewards(game.given), rewards);
        EXPECT_EQ(finished, 1);
        EXPECT_FALSE(process);
    }
}

TEST_F(HandOuts, WhatWasNeverClaimedIsPaidOnceAtTheNextStart) {
    open("coin:5,life:1h");
    // This empties `game.given`, yet the first hand-out is expected in the result, ahead of the
    // second.
    open("coin:5");
    process->acceptItems();
    HandOut::payWhatIsLeft(game);
    HandOut::payWhatIsLeft(game);
    EXPECT_EQ(writeRewards(game.given), "coin:5,life:1h,coin:5");
}
