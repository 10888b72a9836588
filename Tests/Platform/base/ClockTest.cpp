/*
 * Checks, on a clock moved by hand, that a Moment counts elapsed time and forward jumps but no
 * backward ones, and that a stored date also counts as over once it lies in the future.
 */
#include <gtest/gtest.h>

#include "base/Clock.h"

namespace {

using base::clock::Moment;

class ClockTest : public testing::Test {
protected:
    ClockTest() { base::clock::step(1'800'000'000); }
    // The clock is shared by the whole program, so it has to run again for other tests.
    ~ClockTest() override { base::clock::run(); }
};

TEST_F(ClockTest, AMomentsAgeGoesOnThroughSleepAndPastAnyDate) {
    const Moment moment = Moment::now();
    base::clock::advance(5);
    base::clock::jump(-3600);
    EXPECT_DOUBLE_EQ(moment.seconds(), 5);
    base::clock::jump(8 * 3600);
    EXPECT_DOUBLE_EQ(moment.seconds(), 8 * 3600 + 5);
}

TEST_F(ClockTest, AStoredDateIsOverInTimeAndWhenItLiesInTheFuture) {
    const double date = base::clock::wallSeconds();
    EXPECT_FALSE(base::clock::isOver(date, 60));
    base::clock::advance(59);
    EXPECT_FALSE(base::clock::isOver(date, 60));
    base::clock::advance(1);
    EXPECT_TRUE(base::clock::isOver(date, 60));
    // Now the date lies 3540 s ahead: 3600 less the 60 that had passed.
    base::clock::jump(-3600);
    EXPECT_TRUE(base::clock::isOver(date, 60));
}

}  // namespace
