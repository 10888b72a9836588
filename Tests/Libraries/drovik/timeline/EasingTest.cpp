/*
 * Checks easing from two sides. The fixture runs a move from 0 to 100 through the manager's easing
 * numbers and reads its place at half time; the other tests call the Bezier functions directly,
 * without a stage.
 */
#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "drovik/timeline/BezierTiming.h"
#include "drovik/timeline/VORNAnimationManager.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"

using namespace drovik;
using engine::MoveTo, engine::Node;
using testing::ElementsAre, testing::HasSubstr;

struct EasingTest : tests::Stage {
    /// Where an eased way from 0 to 100 is at half time.
    float half(int type, const VORNKeyframe::EasingOptions& options = {}) {
        Node* node = add(Node::create());
        node->runAction(VORNAnimationManager::getEaseAction(MoveTo::create(1, {100, 0}), type, options));
        seconds(0.5f);
        return node->getPosition().x;
    }
};

TEST_F(EasingTest, HasANumberForEach) {
    // Half time gives 0.5 to the formula: type 2 with rate 3 is 0.5^3 = 0.125, type 3 with rate 2
    // is 0.5^(1/2) = 0.707, and rate 0 is 0.5^0 = 1, the end at once.
    const struct {
        int type;
        VORNKeyframe::EasingOptions options;
        float half;
    } Rows[] = {{0, {}, 100},    {1, {}, 50},     {2, {3}, 12.5f},
                {3, {2}, 70.7f}, {14, {}, 29.3f}, {23, {}, 25},
                {26, {}, 12.5f}, {34, {}, 50},    {35, {0.25f, 0.1f, 0.25f, 1}, 80.2f},
                {2, {0}, 100}};
    for (const auto& [type, options, expected] : Rows) EXPECT_NEAR(half(type, options), expected, 0.5f) << type;
    EXPECT_THAT(takeComplaints(), testing::IsEmpty());
    // An unknown number still moves the node, evenly, but leaves a complaint. The check for no
    // complaints has to come before this.
    EXPECT_NEAR(half(36), 50, 0.1f);
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("VORNReader: Unknown easing type 36")));
}

TEST_F(EasingTest, LeavesSequencesAndLinesAlone) {
    engine::IntervalAction* move = MoveTo::create(1, {100, 0});
    engine::IntervalAction* steps = engine::Sequence::create(engine::Delay::create(1), move);
    // For type 1 the very same action comes back, not a wrapper around it.
    EXPECT_EQ(VORNAnimationManager::getEaseAction(move, 1, {}), move);
    for (const int type : {0, 20, 35}) EXPECT_EQ(VORNAnimationManager::getEaseAction(steps, type, {}), steps);
}

/// Whatever is eased arrives: an end at 0.9999 would leave a node a little transparent.
TEST(BezierTimingTest, ComesToTheEnd) {
    for (int i = 0; i <= 100; ++i)
        for (int j = 0; j <= 100; ++j)
            ASSERT_NEAR(bezierByTime(float(i) / 100, 0, float(j) / 100, 0, 1), 1, 1e-5) << i << " " << j;
}

/// For every pair of control points the curve is found where its time is the one asked for.
TEST(BezierTimingTest, FindsTheTimeOnTheCurve) {
    // Where p2x - p1x is 1/3 the cubic term 1 + 3 * p1x - 3 * p2x vanishes, and for 1/3 and 2/3
    // the square term does too, so a solver can't divide by them.
    const float points[] = {0, 0.1f, 0.25f, 1 / 3.f, 0.5f, 2 / 3.f, 0.9f, 1};
    for (const float p1x : points) {
        for (const float p2x : points) {
            for (int i = 0; i <= 20; ++i) {
                const float time = float(i) / 20, u = cardano(p1x, p2x, time);
                // Puts u back into the time curve, whose ends are 0 and 1.
                const float found = 3 * (1 - u) * (1 - u) * u * p1x + 3 * (1 - u) * u * u * p2x + u * u * u;
                EXPECT_NEAR(found, time, 0.0006f) << p1x << " " << p2x << " at " << time;
            }
        }
    }
}

TEST(BezierTimingTest, MayLeaveTheUnitSquare) {
    // These control points mirror each other around the middle, so half the time is half the way.
    EXPECT_NEAR(bezierByTime(0.68f, -0.55f, 0.32f, 1.55f, 0.5f), 0.5f, 0.02f);
    EXPECT_LT(bezierByTime(0.6f, -0.5f, 0.7f, 0, 0.3f), 0);
    EXPECT_NEAR(bezierByTime(0, 0, 1, 1, 0.5f), 0.5f, 0.0002f);
    // A plain power of 1/3 gives no number for a negative base, so the sign needs care.
    EXPECT_EQ(crt(-8), -2);
}
