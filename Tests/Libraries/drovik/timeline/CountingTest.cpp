/*
 * Runs a counting action on a label and compares the text after the first step with the text at
 * the end, for counting up, counting down into negative numbers and no time.
 */
#include "Support/Stage.h"
#include "drovik/actions/LbNumberIncrease.h"
#include "text/LocalizedLabel.h"

struct CountingTest : tests::Stage {
    /// What a label shows after the first step, and at the end.
    std::pair<std::string, std::string> count(float time, int from, int to) {
        auto* label = add(LocalizedLabel::create());
        label->runAction(vornaction::LbNumberIncrease::create(time, from, to));
        frames();
        const std::string first = label->getString();
        seconds(time + 0.1f);
        return {first, label->getString()};
    }
};

TEST_F(CountingTest, EndsOnTheLastNumber) {
    using Shown = std::pair<std::string, std::string>;
    EXPECT_EQ(count(1, 0, 100), Shown("1", "100"));
    EXPECT_EQ(count(1, 100, -7), Shown("98", "-7"));
    // With no time to count in, the first step already shows 9.
    EXPECT_EQ(count(0, 3, 9), Shown("9", "9"));
}
