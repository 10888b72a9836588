/*
 * Takes one player from the newcomer group to the regular one and checks that an interstitial then
 * has to wait its turn.
 */
#include "Rules.h"

namespace {

using testing::ElementsAre;

TEST_F(RulesTest, ARegularGetsARestBetweenInterstitials) {
    beginAt(4);
    setBids("14", "12");
    start([this] {
        wait(20);
        EXPECT_THAT(groups(), ElementsAre("default:newcomer;plans:everyone"));
        double closed = 0;
        for (int count = 0; count < 3; ++count) {
            playLevel();
            closed = leaveAt(base::clock::wallSeconds() + 30);
            ASSERT_GT(closed, 0) << count;
        }
        playLevel();
        EXPECT_EQ(leaveAt(closed + 60), 0);
        EXPECT_EQ(askForInterstitial(), 5);
        EXPECT_EQ(groups().back(), "default:regular;plans:everyone");
        // std::max keeps the time from lying in the past, which leaveAt() rejects, if the level
        // ran beyond 121 s after the last close.
        playLevel();
        EXPECT_GT(leaveAt(std::max(closed + 121, base::clock::wallSeconds())), 0);
    });
}

}  // namespace
