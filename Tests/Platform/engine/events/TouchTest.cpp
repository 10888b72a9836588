/*
 * Sends touches and custom events straight into the event dispatcher and checks who hears them, in
 * which order and for how long. Listeners are added either with a fixed priority or tied to a
 * node, and they write their names into a shared list. The touches they were given are kept as
 * well, so that tests can compare them by address.
 */
#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/events/EventDispatcher.h"

namespace {

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

struct TouchTest : tests::Stage {
    /// A listener that tells what it hears and claims every touch.
    TouchListener* listener(const std::string& name, bool swallows) {
        TouchListener* listener = TouchListener::create();
        listener->setSwallowTouches(swallows);
        listener->onTouchBegan = [this, name](Touch* touch, Event*) {
            heard.push_back(name);
            touches.push_back(touch);
            // Claiming the touch is what lets this listener hear how the touch ends.
            return true;
        };
        listener->onTouchEnded = [this, name](Touch* touch, Event*) {
            heard.push_back(name + " ends");
            touches.push_back(touch);
        };
        return listener;
    }
    TouchListener* listen(const std::string& name, int priority, bool swallows = false) {
        TouchListener* added = listener(name, swallows);
        fingers.addListener(added, priority);
        return added;
    }
    Node* listeningNode(const std::string& name, Node* parent, int z = 0, bool swallows = false) {
        Node* node = Node::create();
        parent->addChild(node, z, name);
        fingers.addListener(listener(name, swallows), node);
        return node;
    }
    std::vector<std::string> touch() {
        fingers.touchBegan(0, {10, 20});
        // Cancelling frees finger 0 for the next call without adding to the list, as these
        // listeners set no callback for it.
        fingers.touchCancelled(0);
        return std::exchange(heard, {});
    }

    EventDispatcher& fingers = EventDispatcher::get();
    std::vector<std::string> heard;
    std::vector<Touch*> touches;
};

TEST_F(TouchTest, GoesFromNegativeThroughTheSceneFrontToBackToPositive) {
    listen("late", 1);
    listen("blank tap", -1);
    listen("tutorial", -9999);
    Node* back = listeningNode("back", scene());
    listeningNode("child", back);
    listeningNode("behind its parent", back, -1);
    Node* front = listeningNode("front", scene());
    // Negative priorities come first, lowest leading. Among nodes the later sibling "front" beats
    // "back", a child beats its parent, and a child with z -1 comes after its parent. Positive
    // priorities end the row.
    EXPECT_THAT(touch(), ElementsAre("tutorial", "blank tap", "front", "child", "back", "behind its parent", "late"));

    front->setLocalZOrder(-1);
    // The global z outranks the tree, so this node now comes first among the nodes, though it lies
    // behind its parent.
    back->getChildByName("behind its parent")->setGlobalZOrder(1);
    EXPECT_THAT(touch(), ElementsAre("tutorial", "blank tap", "behind its parent", "child", "back", "front", "late"));
}

TEST_F(TouchTest, WhatIsSwallowedIsHiddenFromTheRest) {
    listeningNode("list", scene());
    // It arrives after "list" and so lies in front of it. Its lack of size does not matter, since
    // the dispatcher leaves it to the listener to claim a touch.
    Node* blocker = listeningNode("blocker", scene(), 0, true);  // of size 0
    listen("blank tap", -1);
    EXPECT_THAT(touch(), ElementsAre("blank tap", "blocker"));
    blocker->pause();
    EXPECT_THAT(touch(), ElementsAre("blank tap", "list"));
}

TEST_F(TouchTest, FingersKeepTheirTouchFromBeganToEnded) {
    listen("all", 1);
    fingers.touchBegan(0, {0, 0});
    fingers.touchBegan(1, {5, 5});
    fingers.touchMoved(0, {10, 0});
    // This must neither crash nor add a touch to the four counted below.
    fingers.touchMoved(7, {10, 0});  // was never down
    fingers.touchEnded(0, {20, 0});
    fingers.touchEnded(1, {5, 5});
    ASSERT_EQ(touches.size(), 4u);
    EXPECT_EQ(touches[0], touches[2]);
    EXPECT_EQ(touches[1], touches[3]);
}

TEST_F(TouchTest, ListenersComeAndGoDuringADispatch) {
    const RefPtr<TouchListener> second = listen("second", 2);
    TouchListener* first = listen("first", 1);
    first->onTouchBegan = [&](Touch*, Event*) {
        // The handler runs again in the second touch, so the reference held above keeps this
        // pointer valid by then.
        fingers.removeListener(second.get());
        listen("new", 3);
        return false;
    };
    EXPECT_THAT(touch(), IsEmpty());
    // The second touch adds another "new", but one added during a dispatch waits for the next, so
    // the name appears once.
    EXPECT_THAT(touch(), ElementsAre("new"));
}

TEST_F(TouchTest, AListenerHearsNothingAfterItsNodeHasLeft) {
    Node* node = listeningNode("button", scene());
    fingers.touchBegan(0, {});
    node->removeFromParent();
    fingers.touchEnded(0, {});
    EXPECT_THAT(heard, ElementsAre("button"));
    frames();
    // The list was not emptied after the first touch, so this one entry is the old one; a listener
    // still attached would add a second.
    EXPECT_THAT(touch(), ElementsAre("button")) << "only what was already heard";
}

TEST_F(TouchTest, CustomEventsReachFixedListenersAlwaysAndNodesOnStage) {
    Node* node = Node::create();
    const auto listen = [&](const char* name) {
        return CustomListener::create("won", [=, this](CustomEvent* event) {
            heard.push_back(name + std::to_string(*static_cast<int*>(event->getUserData())));
        });
    };
    int stars = 3;
    fingers.addListener(listen("last "), 2147483647);
    fingers.addListener(listen("node "), node);
    // The node is not on stage yet, so just the fixed listener hears this. After it is added, the
    // node comes before the fixed listener with the highest possible priority.
    fingers.dispatchCustomEvent("won", &stars);
    add(node);
    fingers.dispatchCustomEvent("won", &stars);
    fingers.dispatchCustomEvent("lost");
    EXPECT_THAT(heard, ElementsAre("last 3", "node 3", "last 3"));
}

}  // namespace
