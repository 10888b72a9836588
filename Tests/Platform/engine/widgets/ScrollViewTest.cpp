#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/events/EventDispatcher.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/Menu.h"
#include "engine/widgets/ScrollView.h"

namespace {

using namespace engine;

struct ScrollViewTest : tests::Stage, ScrollViewDelegate {
    ScrollViewTest() {
        view = add(ScrollView::create({200, 200}), "view", {100, 100});
        view->setContentSize({200, 500});
        view->setDirection(ScrollView::Direction::Vertical);
        view->setContentOffset({0, -100});
        view->setDelegate(this);
    }
    void scrollViewDidScroll(ScrollView*) override { ++scrolls; }

    ScrollView* view;
    EventDispatcher& fingers = EventDispatcher::get();
    int scrolls = 0;
};

TEST_F(ScrollViewTest, CoversItsWindowNotItsContent) {
    EXPECT_EQ(view->getBoundingBox(), Rect(100, 100, 200, 200));
    EXPECT_EQ(view->getContentSize(), Size(200, 500));
}

TEST_F(ScrollViewTest, AContainerThatItIsMadeWithKeepsItsAnchor) {
    Node* container = Node::create();
    container->setContentSize({200, 500});
    container->setAnchorPoint({0.5f, 0.5f});
    const ScrollView* centred = ScrollView::create({200, 200}, container);
    EXPECT_EQ(centred->minContainerOffset(), Vec2(100, -50));
    EXPECT_EQ(centred->maxContainerOffset(), Vec2(100, 250));
}

TEST_F(ScrollViewTest, ASmallMoveIsNoDrag) {
    drag({200, 200}, {200, 206});
    EXPECT_EQ(view->getContentOffset(), Vec2(0, -100));
    EXPECT_EQ(scrolls, 0);
}

TEST_F(ScrollViewTest, FollowsTheFingerThenGlidesToAStopInBounds) {
    drag({200, 200}, {230, 250}, 0.1f);
    const Vec2 lifted = view->getContentOffset();
    EXPECT_EQ(lifted.x, 0);
    EXPECT_GT(lifted.y, -70);
    seconds(3);
    const Vec2 rest = view->getContentOffset();
    EXPECT_GT(rest.y, lifted.y);
    EXPECT_LE(rest.y, 0);
    const int before = scrolls;
    seconds(1);
    EXPECT_EQ(scrolls, before) << "it rests";
}

TEST_F(ScrollViewTest, GlidesAsFarHoweverManyMovesAFrameBrings) {
    view->setContentSize({200, 2000});
    std::vector<float> ways;
    for (const int moves : {1, 2, 4, 16}) {
        view->setContentOffset({0, -900});
        fingers.touchBegan(0, {200, 120});
        float y = 120;
        for (int i = 1; i <= 8 * moves + moves / 2; ++i) {  // the finger leaves in the middle of a frame
            fingers.touchMoved(0, {200, y += 10 / float(moves)});
            if (i % moves == 0) frames();
        }
        fingers.touchEnded(0, {200, y});
        const float released = view->getContentOffset().y;
        seconds(3);
        ways.push_back(view->getContentOffset().y - released);
    }
    EXPECT_GT(ways[0], 150);
    EXPECT_THAT(ways, testing::Each(testing::FloatNear(ways[0], 1)));
}

TEST_F(ScrollViewTest, ComesBackFromBeyondItsBounds) {
    drag({200, 120}, {200, 280}, 0.5f);
    drag({200, 120}, {200, 280}, 0.5f);
    seconds(3);
    EXPECT_NEAR(view->getContentOffset().y, 0, 0.1f);
}

TEST_F(ScrollViewTest, StopsAtTheEdgeWithoutBounce) {
    view->setBounceable(false);
    view->setContentOffset({0, 50});
    EXPECT_EQ(view->getContentOffset(), Vec2(0, 0));
    view->setContentOffset({0, -900});
    EXPECT_EQ(view->getContentOffset(), Vec2(0, -300));
    view->setContentSize({200, 80});
    view->setContentOffset({0, 0});
    EXPECT_EQ(view->getContentOffset(), Vec2(0, 120)) << "short content lies at the top";
}

TEST_F(ScrollViewTest, AListThatWasHiddenUnderAFingerScrollsAgain) {
    fingers.touchBegan(0, {200, 200});
    view->setVisible(false);
    fingers.touchEnded(0, {200, 200});
    view->setVisible(true);
    drag({200, 200}, {200, 250});
    EXPECT_NE(view->getContentOffset(), Vec2(0, -100));

    fingers.touchBegan(0, {200, 200});
    const RefPtr<Node> held = view;
    view->removeFromParent();
    fingers.touchEnded(0, {200, 200});
    scene()->addChild(view);
    EXPECT_FALSE(view->isDragging());
}

TEST_F(ScrollViewTest, TwoFingersZoomAroundTheirMiddle) {
    view->setMaxScale(3);
    const Vec2 middle(180, 220);
    const Vec2 held = view->getContainer()->convertToNodeSpace(middle);
    pinch(middle, 40, 80);
    EXPECT_NEAR(view->getZoomScale(), 2, 0.01f);
    EXPECT_NEAR(view->getContainer()->convertToNodeSpace(middle).distance(held), 0, 0.5f);
    pinch(middle, 0, 40);
    EXPECT_LE(view->getZoomScale(), 3);
}

TEST_F(ScrollViewTest, WhatItHidesFeelsNoTouch) {
    // One of each kind, with the window's lower edge through its middle.
    Button* button = Button::create();
    button->setPreferredSize({40, 40});
    CheckBox* box = CheckBox::create();
    box->setContentSize({40, 40});
    MenuItem* item = MenuItem::create();
    item->setContentSize({40, 40});
    Menu* menu = Menu::create();
    menu->addChild(item);
    ScrollView* inner = ScrollView::create({40, 40});
    inner->setPosition(-20, -20);
    Node* list = Node::create();
    list->addChild(inner);
    float x = 0;
    for (Node* node : std::initializer_list<Node*>{button, box, menu, list}) {
        view->addChild(node);
        node->setPosition(x += 40, 100);
    }
    view->setTouchEnabled(false);

    bool passed = false;
    const auto behind = make<TouchListener>();
    behind->onTouchBegan = [&](Touch*, Event*) { return passed = true; };
    fingers.addListener(behind.get(), 1);
    const auto isTaken = [&](Vec2 place) {
        passed = false;
        tap(place);
        return !passed;
    };
    for (x = 140; x <= 260; x += 40) {
        EXPECT_TRUE(isTaken({x, 110})) << x;
        EXPECT_FALSE(isTaken({x, 90})) << x;
    }
    view->setClippingToBounds(false);
    EXPECT_TRUE(isTaken({140, 90}));
}

TEST_F(ScrollViewTest, AnAnimatedOffsetTellsOfEveryFrameAndItsEnd) {
    view->setContentOffset({0, -50}, true);
    seconds(0.5f);
    EXPECT_EQ(view->getContentOffset(), Vec2(0, -50));
    EXPECT_GE(scrolls, 9);
}

TEST_F(ScrollViewTest, ChildrenGoIntoTheContainerAlsoAfterItWasEmptied) {
    Node* row = Node::create();
    view->addChild(row);
    EXPECT_EQ(row->getParent(), view->getContainer());
    view->removeAllChildren();
    view->addChild(Node::create(), 0, "new");
    EXPECT_TRUE(view->getContainer()->isRunning());
    EXPECT_EQ(view->getChildrenCount(), 1u);
}

}  // namespace
