/*
 * Plays mini games as tests and holds them to limits. One spin of the slot machine and one pour of
 * the cauldron must fit each frame into FrameTime without touching the disk, and a long row of
 * automatic spins is compared with a short one for what stays alive. The tests call `change`
 * before `start`, then drive the game by taps and drags.
 */
#include "../Costs.h"
#include "../Verdicts.h"
#include "Classes/minigames/Cauldron.h"
#include "Classes/minigames/SlotMachine.h"
#include "Support/Game/Living.h"
#include "base/Log.h"

namespace {

void expectSmooth(const std::string& what, const Cost& worst) {
    EXPECT_TRUE(bench::atMost(what + ": the longest frame", worst.time, FrameTime, "ms"));
    EXPECT_TRUE(bench::atMost(what + ": waits for the disk", double(worst.disk.size()), 0))
        << testing::PrintToString(worst.disk);
}

TEST_F(SlotMachine, ASpinWithThirtyFlyingBonesStaysWithinTheFrame) {
    base::log::setLowest(base::log::Priority::Warning);
    change(R"("x1": "60", "x2": "30", "x3": "10")", R"("x1": "100", "x2": "0", "x3": "0")");
    change(R"("x1": {"1": "20", "2": "20", "3": "20", "4": "20", "5": "20"})",
           R"("x1": {"1": "34", "2": "33", "3": "33"})");
    start([&] {
        begin(10);
        for (int taps = 0; taps < 4; ++taps) tap("bet");
        Cost cost = costOf([&] { tap("spin"); });
        // The tap is measured apart, because `worstFrame` sees only the frames after it. The
        // longer time and both lists of disk work then make one Cost.
        const Cost rest = worstFrame([&] { return takesInput(); });
        cost.time = std::max(cost.time, rest.time);
        cost.disk.insert(cost.disk.end(), rest.disk.begin(), rest.disk.end());
        ASSERT_EQ(text("boneCount"), "15/30");  // ten times biscuit, bone and ham
        expectSmooth("slot machine, thirty bones", cost);
    });
}

TEST_F(SlotMachine, FiveHundredAutomaticSpinsLeaveNothingBehind) {
    base::log::setLowest(base::log::Priority::Warning);
    change(R"("cnt": "30", "reward")", R"("cnt": "100000", "reward")");
    start([&] {
        const auto spinAway = [&](int tokens) {
            game().progress().someResourcesGot(tokens);
            while (game().tokens() > 0 && !HasFailure()) {  // free spins stop it
                engine::Steps().drag(sees("free") ? "free" : "spin", {1, 0}, 1);
                while (!takesInput()) frames();
                wait(0.5f);
            }
            leaveAndCollect();
        };
        begin(0);
        spinAway(40);
        // Counted after a first round of 40, so that what is made once and then kept is already in
        // the mark.
        const auto first = living();
        reopen();
        spinAway(500);
        expectNoMoreThan(first);
    });
}

TEST_F(Cauldron, APourOfSevenBottlesStaysWithinTheFrame) {
    base::log::setLowest(base::log::Priority::Warning);
    change(R"("step_1": {"cnt": "3")", R"("step_1": {"cnt": "7")");
    start([&] {
        begin(7);
        wait(UntilAdsAreRegistered);  // which reads their files, once
        place(order());
        // The lambda keeps its own counter: 360 calls answer false and the next one true, so 360
        // frames are played, six seconds at 60 a second.
        Cost worst = worstFrame([left = 6 * 60]() mutable { return left-- == 0; });
        ASSERT_EQ(step(), 1);
        // Paying and the next step's bottles come after the pour, and may read.
        worst.time = std::max(worst.time, worstFrame([&] { return takesInput(); }).time);
        ASSERT_EQ(step(), 2);
        expectSmooth("cauldron, seven bottles poured", worst);
    });
}

}  // namespace
