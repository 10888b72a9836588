#include "BoardStage.h"
#include "engine/events/EventDispatcher.h"

using namespace Vellora;
using engine::Node, engine::Vec2;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct TouchTest : BoardStage {
    /// What a tap there reports: cells, or "blank".
    std::string tapAt(Vec2 place) {
        clicks.clear();
        blankClicks = 0;
        tap(place);
        std::string text = blankClicks ? "blank " : "";
        for (const auto& cells : clicks)
            for (const int cell : cells) text += std::to_string(cell) + " ";
        return text;
    }
};

const boards::Grid three = {"111", "111", "111"};

}  // namespace

TEST_F(TouchTest, ATapNamesTheCellsUnderIt) {
    show(three, three);
    const float cell = 80 * view->getScale();
    const Vec2 corner = placeOf(0), last = placeOf(8);
    const struct {
        Vec2 place;
        const char* expected;
    } cases[] = {
        {corner, "0 "},
        {last + Vec2(0.4f, -0.4f) * cell, "8 "},
        {corner - Vec2(0.7f, 0) * cell, "blank "},     // inside the margin, yet on no cell
        {corner - Vec2(0.7f, 1.7f) * cell, "blank "},  // beside everything
    };
    for (const auto& [place, expected] : cases) EXPECT_EQ(tapAt(place), expected) << place.x << " " << place.y;

    // A wider finger means the cells around it, the nearest first.
    GlobalConfig::clickTolerance = 1.5f;
    show(three, three);
    EXPECT_EQ(tapAt(placeOf(4) + Vec2(0.3f, 0.1f) * cell), "4 5 ");
    EXPECT_EQ(tapAt(placeOf(0) - Vec2(0.6f, 0) * cell), "0 ");
    // Where taps are being learned it must be exact.
    GlobalConfig::currentLevelId = 1;
    show(three, three);
    EXPECT_EQ(tapAt(placeOf(4) + Vec2(0.3f, 0.1f) * cell), "4 ");
}

TEST_F(TouchTest, SlotsComeBeforeCellsAndFullOnesBeforeEmptyOnes) {
    Node* strip = add(Node::create(), "strip");
    std::map<int, Node*> anchors;
    for (int slot = 0; slot < 3; ++slot) {
        anchors[slot] = Node::create();
        anchors[slot]->setContentSize({60, 60});
        anchors[slot]->setPosition(100 + 60 * float(slot), 100);
        strip->addChild(anchors[slot]);
    }
    show(three, three, "2..");
    view->setSlotAnchors(anchors);
    EXPECT_EQ(tapAt({130, 130}), "9 ");
    EXPECT_EQ(tapAt({172, 130}), "9 ") << "the gem is farther away than the empty slot";
    EXPECT_EQ(tapAt({195, 130}), "10 ");
    EXPECT_EQ(tapAt({250, 178}), "blank ");

    anchors.erase(0);  // its row is hidden
    view->setSlotAnchors(anchors);
    EXPECT_EQ(tapAt({120, 130}), "blank ");
}

TEST_F(TouchTest, AFingerThatStraysDoesNotTap) {
    show(three, three);
    drag(placeOf(4), placeOf(4) + Vec2(15, 0));
    EXPECT_THAT(clicks, ElementsAre(ElementsAre(4)));
    drag(placeOf(4), placeOf(4) + Vec2(16, 0));
    EXPECT_EQ(clicks.size(), 1u);
}

TEST_F(TouchTest, TwoFingersZoomAndOneDragsWhatIsZoomedIn) {
    show(three, three);
    Node& grid = *view->getGridRoot();
    const Vec2 home = grid.getPosition();
    drag(placeOf(4), placeOf(4) + Vec2(200, 0));
    EXPECT_EQ(grid.getPosition(), home) << "all of the board is in sight";

    // What lies between the fingers stays there.
    const Vec2 focus = placeOf(8);
    pinch(focus, 100, 200);
    EXPECT_NEAR(grid.getScale(), 2, 0.01f);
    EXPECT_NEAR(placeOf(8).distance(focus), 0, 2);

    const Vec2 before = placeOf(4);
    drag(before, before + Vec2(0, 100));
    EXPECT_NEAR(placeOf(4).distance(before), 100, 2);

    // However far one drags, the board covers the middle of the window.
    for (int i = 0; i < 5; ++i) drag(Vec2(540, 300), Vec2(540, 1900));
    EXPECT_LE(view->getBoardBottomWorldY(), 1041);
    view->setDragLocked(true);
    const Vec2 locked = grid.getPosition();
    drag(Vec2(540, 1900), Vec2(540, 300));
    EXPECT_EQ(grid.getPosition(), locked);
    view->setDragLocked(false);

    pinch({540, 1200}, 400, 50);
    EXPECT_EQ(grid.getScale(), 1);
    EXPECT_NEAR(grid.getPosition().distance(home), 0, 0.01f);
    EXPECT_THAT(clicks, IsEmpty());
}

TEST_F(TouchTest, TheFingerThatIsLeftOfTwoDragsAndDoesNotTap) {
    show(three, three);
    engine::EventDispatcher& fingers = engine::EventDispatcher::get();
    const Vec2 place = placeOf(4);
    fingers.touchBegan(0, place - Vec2(100, 0));
    fingers.touchBegan(1, place);
    fingers.touchMoved(0, place - Vec2(200, 0));
    fingers.touchEnded(0, place - Vec2(200, 0));
    fingers.touchMoved(1, place + Vec2(1, 0));
    const Vec2 before = placeOf(4);
    fingers.touchMoved(1, place + Vec2(6, 0));
    EXPECT_NEAR(placeOf(4).x - before.x, 5, 0.1f);
    fingers.touchEnded(1, place + Vec2(6, 0));
    EXPECT_THAT(clicks, IsEmpty());
}

TEST_F(TouchTest, AThirdFingerThatLeavesChangesNothing) {
    show(three, three);
    engine::EventDispatcher& fingers = engine::EventDispatcher::get();
    const Vec2 places[] = {{400, 1000}, {600, 1000}, {540, 300}};
    for (int finger : {0, 1, 2}) fingers.touchBegan(finger, places[finger]);
    fingers.touchMoved(1, {700, 1000});
    const float scale = view->getZoom();
    EXPECT_GT(scale, 1);
    fingers.touchEnded(0, places[0]);
    fingers.touchMoved(2, places[2] + Vec2(0, 1));
    EXPECT_NEAR(view->getZoom(), scale, 0.01f);
    for (int finger : {1, 2}) fingers.touchEnded(finger, places[finger]);
    EXPECT_THAT(clicks, IsEmpty());
}

TEST_F(TouchTest, ABoardOfAnyShapeStaysInSight) {
    const boards::Grid slope = {"1........", ".1.......", "..1......", "...1.....", "....1....",
                                ".....1...", "......1..", ".......1.", "........1"};
    show(slope, slope);
    pinch({540, 1040}, 100, 400);
    for (int i = 0; i < 6; ++i) drag({100, 1900}, {1000, 200});
    int inSight = 0;
    for (int i = 0; i < 81; i += 10) inSight += engine::Rect(-1, -1, 1082, 2082).contains(placeOf(i));
    EXPECT_GE(inSight, 1);
}

TEST_F(TouchTest, WhatLiesAboveTheBoardIsABlankTapUnlessItSaysSo) {
    show(three, three);
    bool marks = false;
    const auto listener = engine::make<engine::TouchListener>();
    listener->setSwallowTouches(true);
    listener->onTouchBegan = [&](engine::Touch*, engine::Event*) {
        if (marks) view->markTouchHandled();
        return true;
    };
    engine::EventDispatcher::get().addListener(listener.get(), add(Node::create(), "button"));
    EXPECT_EQ(tapAt(placeOf(4)), "blank ");
    marks = true;
    EXPECT_EQ(tapAt(placeOf(4)), "");

    // A board that is off stage hears nothing.
    marks = false;
    const engine::RefPtr<BoardView> held = view;
    view->removeFromParent(false);
    frames();
    EXPECT_EQ(tapAt({540, 1040}), "");
}
