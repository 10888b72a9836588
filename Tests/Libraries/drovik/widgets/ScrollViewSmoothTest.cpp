/*
 * Drives a scroll view with simulated fingers and checks its offset: how far it glides, how it
 * stops at its edges, and how it turns pages. The fixture starts in the middle of the content, at
 * -400, so there is room both ways. Finger moves and frames are interleaved by hand where the
 * timing between them matters.
 */
#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "drovik/widgets/ScrollViewSmooth.h"
#include "engine/events/EventDispatcher.h"

using namespace drovik;
using engine::Vec2;

/// A window of 200 x 200 onto content that is 1000 high. Its offset is -800 at the top and 0 at the bottom.
struct ScrollViewSmoothTest : tests::Stage {
    ScrollViewSmoothTest() {
        view = add(ScrollViewSmooth::create({200, 200}), "view", {100, 100});
        view->setDirection(ScrollViewSmooth::Direction::Vertical);
        view->setContentSize({200, 1000});
        view->setContentOffset({0, -400});
        frames();
    }
    float offset() const { return view->getContentOffset().y; }

    ScrollViewSmooth* view;
    engine::EventDispatcher& fingers = engine::EventDispatcher::get();
};

TEST_F(ScrollViewSmoothTest, StaysForASmallMove) {
    // A move this short doesn't count as scrolling, so not even the 6 points are kept.
    drag("view", {0, 6});
    seconds(1);
    EXPECT_EQ(offset(), -400);
}

TEST_F(ScrollViewSmoothTest, GlidesOnAfterAFlickUntilItIsPressed) {
    drag("view", {0, 60}, 0.1f);
    const float released = offset();
    EXPECT_GT(released, -400);
    seconds(0.3f);
    const float gliding = offset();
    EXPECT_GT(gliding, released + 10);
    // Pressing stops the glide where it is, and lifting the finger without a move must not start a
    // new one.
    fingers.touchBegan(0, {200, 200});
    seconds(0.5f);
    EXPECT_EQ(offset(), gliding);
    fingers.touchEnded(0, {200, 200});
    seconds(1);
    EXPECT_EQ(offset(), gliding) << "the finger stood still";
}

TEST_F(ScrollViewSmoothTest, GlidesAsFarHoweverManyMovesAFrameBrings) {
    std::vector<float> ways;
    for (const int moves : {1, 2, 4, 16}) {
        // Leaves 700 points to the edge, so that the drag of 80 and the glide after it aren't cut
        // short.
        view->setContentOffset({0, -700});
        fingers.touchBegan(0, {200, 110});
        frames();
        for (int i = 1; i <= 8 * moves; ++i) {
            // The finger goes 10 points a frame whatever the number of moves: with 4 moves they
            // are 2.5 points each. The speed at release has to come out the same.
            fingers.touchMoved(0, {200, 110 + 10 * float(i) / float(moves)});
            if (i % moves == 0) frames();
        }
        fingers.touchEnded(0, {200, 190});
        const float released = offset();
        seconds(3);
        ways.push_back(offset() - released);
    }
    EXPECT_GT(ways[0], 200);
    EXPECT_THAT(ways, testing::Each(testing::FloatNear(ways[0], 1)));
}

TEST_F(ScrollViewSmoothTest, BrakesAtAnEdgeAndComesBack) {
    // The edge is 40 points away and the finger goes 80, so the view is pulled beyond it. It may
    // overshoot, but less than 120, and has to settle at 0.
    view->setContentOffset({0, -40});
    drag("view", {0, 80}, 0.05f);
    float furthest = offset();
    for (int i = 0; i < 180; ++i) {
        frames();
        furthest = std::max(furthest, offset());
    }
    EXPECT_GT(furthest, 0);
    EXPECT_LT(furthest, 120);
    EXPECT_NEAR(offset(), 0, 0.01f);
}

TEST_F(ScrollViewSmoothTest, StopsAtItsEdgesWithoutBounce) {
    view->setBounceable(false);
    // Two drags of 190 lead from -400 to -780 at most; the last 20 points come from the glide,
    // which must end exactly at the edge.
    drag("view", {0, -190}, 0.05f);
    drag("view", {0, -190}, 0.05f);
    for (int i = 0; i < 120; ++i) {
        frames();
        EXPECT_GE(offset(), -800);
    }
    EXPECT_EQ(offset(), -800);
}

TEST_F(ScrollViewSmoothTest, RestsShortContentAtTheTop) {
    view->setContentSize({150, 120});
    // The content is shorter than the window, so its top lines up at 200 - 120 = 80. It can be
    // pulled either way but comes back there.
    view->setContentOffset({0, 80});
    for (const float by : {60.f, -60.f}) {
        drag("view", {0, by});
        EXPECT_NE(offset(), 80);
        seconds(1.1f);
        EXPECT_NEAR(offset(), 80, 0.01f);
    }
}

/// A finger that is lifted while the view is hidden must not count as the first of a pinch.
TEST_F(ScrollViewSmoothTest, ScrollsAgainAfterItWasHidden) {
    for (const bool leaves : {false, true}) {
        view->setContentOffset({0, -400});
        fingers.touchBegan(0, {200, 200});
        if (leaves) {
            // Holds the view while it has no parent, as removing it could otherwise destroy it.
            const engine::RefPtr<ScrollViewSmooth> held(view);
            view->removeFromParent(false);
            fingers.touchEnded(0, {200, 200});
            scene()->addChild(view);
        } else {
            view->setVisible(false);
            fingers.touchEnded(0, {200, 200});
            view->setVisible(true);
        }
        frames();
        // Scrolls only if the finger from before is forgotten.
        drag("view", {0, 50});
        EXPECT_GT(offset(), -400);
        seconds(3);
    }
}

TEST_F(ScrollViewSmoothTest, TurnsPages) {
    view->setPagingEnabled(true);
    view->setContentOffset({0, 0});
    std::vector<float> pages;
    view->setPageChangedCallback([&](float page) { pages.push_back(page); });
    // Pages are 200 high. -50 turns to page 1, -10 is too little and calls nobody, -50 turns to
    // page 2, and +50 goes back to page 1, at -200.
    for (const float by : {-50.f, -10.f, -50.f, 50.f}) {
        view->__pageTouchBegan();
        view->setContentOffset(view->getContentOffset() + Vec2(0, by));
        seconds(0.5f);
        EXPECT_TRUE(view->__pageTouchEnd());
        // Lets the page come to rest, since the next round starts from the offset it finds.
        seconds(0.3f);
    }
    EXPECT_THAT(pages, testing::ElementsAre(1, 2, 1));
    EXPECT_EQ(offset(), -200);
}
