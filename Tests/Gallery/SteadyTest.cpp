/*
 * Checks that the running gallery can draw a frame without a heap allocation, by comparing
 * allocation counts around it.
 */
#include "Gallery/Wall.h"
#include "Support/Allocations.h"
#include "Support/Stage.h"
#include "engine/stage/Director.h"

namespace {

struct SteadyTest : tests::DrawnStage {
    SteadyTest() : DrawnStage({1080, 2080}) {}
};

TEST_F(SteadyTest, AFrameOfTheGalleryTakesNothingFromTheHeap) {
    engine::Director::get().runWithScene(gallery::Wall::create());
    seconds(1);
    // Starts at the largest value, so the first frame replaces it. One frame of the ten without
    // allocations is enough.
    size_t least = ~size_t(0);
    for (int i = 0; i < 10; ++i) {  // now and then a text changes
        const size_t before = tests::countAllocations();
        frames();
        least = std::min(least, tests::countAllocations() - before);
    }
    EXPECT_EQ(least, 0u);
}

}  // namespace
