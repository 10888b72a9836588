/*
 * Exercises the life of a node: entering and leaving the stage, drawing order, cascading colour,
 * scheduled jobs, attachments and components. Many tests change the tree from inside a callback,
 * while the engine is still walking it. Nodes and components report to one shared list of events,
 * and weak pointers show whether something was really destroyed. Time moves only when a test asks
 * for frames.
 */
#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/actions/Changes.h"
#include "engine/nodes/Component.h"
#include "engine/scheduler/Scheduler.h"

namespace {

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

// Lives outside the fixture so that nodes and components can reach it; the fixture empties it
// before each test.
std::vector<std::string> events;

/// Tells of its life.
struct Told : Node {
    static Told* create(std::string_view name) {
        Told* node = engine::create<Told>();
        node->setName(name);
        return node;
    }
    // Tells before the base class enters the children, so a parent is listed before them. The two
    // below tell after the base class is done, so there the children come first.
    void onEnter() override { tell("enters"), Node::onEnter(); }
    void onExit() override { Node::onExit(), tell("exits"); }
    void cleanup() override { Node::cleanup(), tell("ends"); }
    void tell(const char* what) { events.push_back(getName() + " " + what); }
};

struct NodeTest : tests::Stage {
    NodeTest() { events.clear(); }
};

std::vector<std::string> names(const Node& parent) {
    std::vector<std::string> result;
    for (const auto& child : parent.getChildren()) result.push_back(child->getName());
    return result;
}

TEST_F(NodeTest, EntersAndLeavesWithItsParent) {
    Node* outer = Told::create("outer");
    outer->addChild(Told::create("inner"));
    EXPECT_THAT(events, IsEmpty());
    add(outer, "outer");
    EXPECT_THAT(std::exchange(events, {}), ElementsAre("outer enters", "inner enters"));

    // Keeps the node alive while it has no parent, as it is added again below.
    const RefPtr<Node> held = outer;
    // Without clean-up the node is merely off stage, so no "ends" is told here; removeFromParent
    // below does clean up.
    scene()->removeChild(outer, false);
    EXPECT_THAT(std::exchange(events, {}), ElementsAre("inner exits", "outer exits"));
    add(outer, "outer");
    outer->removeFromParent();
    EXPECT_THAT(events,
                ElementsAre("outer enters", "inner enters", "inner exits", "outer exits", "inner ends", "outer ends"));
}

TEST_F(NodeTest, ChildrenMayLeaveWhileTheyEnter) {
    struct Impatient : Told {
        void onEnter() override {
            Told::onEnter();
            // Empties the list of children that the parent is just walking, including the caller
            // itself. The sibling after it must then never enter.
            getParent()->removeAllChildren();
        }
    };
    Node* parent = Node::create();
    parent->addChild(make<Impatient>().get());
    parent->addChild(Told::create("never"));
    add(parent);
    EXPECT_EQ(parent->getChildrenCount(), 0u);
    EXPECT_THAT(events, testing::Not(testing::Contains("never enters")));
}

TEST_F(NodeTest, AChildMayTakeItsParentAwayAsItLeaves) {
    struct Last : Node {
        void onExit() override {
            Node::onExit();
            getParent()->removeFromParent();
        }
    };
    WeakPtr<Node> parent;
    {
        const RefPtr<Node> made = make<Node>();
        // The strong reference ends with this block, so the scene is left as the parent's sole
        // owner and the weak pointer shows when it dies.
        parent = made;
        add(made.get());
    }
    const RefPtr<Node> last = make<Last>();
    parent->addChild(last.get());
    // The child's exit takes the parent off the scene, and with it the parent's last owner, while
    // the parent is still busy removing the child.
    last->removeFromParent();
    EXPECT_FALSE(parent);
    EXPECT_FALSE(last->getParent());
}

TEST_F(NodeTest, AChildLeavesOnceAlsoWhenItIsMovedAsItsParentLeaves) {
    struct Mover : Node {
        void onExit() override {
            Node::onExit();
            // The mover is the first child, so its sibling is taken away before the parent's own
            // walk gets to it. With a goal, the sibling enters again there and must not be told to
            // leave a second time.
            moved->removeFromParent();
            if (goal) goal->addChild(moved.get());
        }
        RefPtr<Node> moved, goal;
    };
    // The first round just removes the sibling; the second moves it under a node that is on stage.
    // The cast is needed for the list to have one element type.
    for (Node* goal : {static_cast<Node*>(nullptr), add(Node::create())}) {
        const RefPtr<Mover> mover = make<Mover>();
        mover->moved = Told::create("other");
        mover->goal = goal;
        Node* parent = add(Node::create());
        parent->addChild(mover.get());
        parent->addChild(mover->moved.get());
        // Drops the entries from the set-up, so the count below covers this removal alone.
        events.clear();
        parent->removeFromParent();
        EXPECT_EQ(mover->moved->isRunning(), goal != nullptr);
        EXPECT_EQ(std::ranges::count(events, "other exits"), 1);
    }
}

/// Does something more, once, after one of its callbacks.
struct Restless : Node {
    void onEnter() override { Node::onEnter(), run(entered); }
    void onExit() override { Node::onExit(), run(left); }
    void cleanup() override { Node::cleanup(), run(ended); }
    static void run(std::function<void()>& deed) {
        // The deed is taken out before it is called, so it runs once even if it sets off the same
        // callback again. The local copy also keeps the function alive if its node is destroyed
        // meanwhile.
        if (const auto once = std::exchange(deed, nullptr)) once();
    }
    std::function<void()> entered, left, ended;
};

TEST_F(NodeTest, ACallbackMayTakeItsCallerAwayOrPutItBack) {
    struct Row {
        const char* name;
        void (*story)(Restless& page, Restless& child, Node& goal);
    };
    const Row rows[] = {
        {"a child takes its page away as that arrives",
         [](auto& page, auto& child, auto& goal) {
             // The child has already entered once with no deed set, so this waits for the page to
             // enter under its goal.
             child.entered = [&] { page.removeFromParent(); };
             goal.addChild(&page);
         }},
        {"a child puts its page back as that leaves",
         [](auto& page, auto& child, auto& goal) {
             // The goal's parent is the scene, so the page comes back to the parent that is just
             // letting it go.
             child.left = [&] { goal.getParent()->addChild(&page); };
             page.removeFromParent();
         }},
        {"a page puts itself back as it is cleaned up",
         [](auto& page, auto&, auto& goal) {
             page.ended = [&] { goal.getParent()->addChild(&page); };
             // The scene is the page's sole owner, so this keeps the page alive after its removal
             // until the pool is emptied.
             page.retain(), page.autorelease();
             page.removeFromParent();
         }},
        {"a page takes its goal into itself as it leaves for it",
         [](auto& page, auto&, auto& goal) {
             // The goal becomes a child of the page while the page is on its way into the goal,
             // which would close a circle if both were carried out.
             page.left = [&] { page.addChild(&goal); };
             goal.addChild(&page);
         }},
        {"a page takes its goal away as it leaves for it",
         [](auto& page, auto&, auto& goal) {
             page.left = [&] { goal.removeFromParent(); };
             goal.addChild(&page);
         }},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        std::vector<WeakPtr<Node>> all;
        const auto hang = [&]<class T>(Node* parent, const RefPtr<T>& node) {
            parent->addChild(node.get());
            // Weak pointers, because a story may destroy some of the nodes and the check below
            // must not keep them alive.
            all.push_back(node.get());
            return node.get();
        };
        Restless* page = hang(scene(), make<Restless>());
        Restless* child = hang(page, make<Restless>());
        hang(page, make<Node>());
        Node* goal = hang(scene(), make<Node>());
        row.story(*page, *child, *goal);
        // Whatever the outcome of a story, each survivor must be running exactly when it belongs
        // to the stage's scene.
        for (const WeakPtr<Node>& node : all) EXPECT_TRUE(!node || node->isRunning() == (node->getScene() == scene()));
        scene()->removeAllChildren();
    }
}

TEST_F(NodeTest, DrawingOrderFollowsZThenArrival) {
    Node* parent = Node::create();
    for (const auto& [name, z] : {std::pair("b", 1), {"a", 0}, {"c", 1}, {"back", -1}, {"top", 2147483647}}) {
        parent->addChild(Node::create(), z, name);
    }
    parent->sortAllChildren();
    EXPECT_THAT(names(*parent), ElementsAre("back", "a", "b", "c", "top"));
    // A new z counts as a new arrival: "a" now goes after "b" and "c", which had z 1 before it.
    parent->getChildByName("a")->setLocalZOrder(1);
    parent->sortAllChildren();
    EXPECT_THAT(names(*parent), ElementsAre("back", "b", "c", "a", "top"));
}

TEST_F(NodeTest, WhatIsNotThereIsHarmless) {
    Node* node = Node::create();
    node->addChild(nullptr);
    // A node must not become its own child; the count at the end shows that nothing was added.
    node->addChild(node);
    node->removeChild(nullptr);
    node->removeChild(Node::create());
    for (int i = 0; i < 20; ++i) node->removeChildByTag(7), node->removeChildByName("none");
    node->removeFromParent();
    EXPECT_EQ(node->getChildrenCount(), 0u);
    EXPECT_FALSE(node->getChildByTag(Node::NoTag));
}

TEST_F(NodeTest, OpacityAndColourReachChildrenOnlyByCascade) {
    Node* parent = Node::create();
    Node* child = Node::create();
    parent->setOpacity(100);
    parent->setColor({255, 0, 100});
    parent->addChild(child);
    EXPECT_EQ(child->getDisplayedOpacity(), 255);

    parent->setCascadeOpacityEnabled(true);
    parent->setCascadeColorEnabled(true);
    child->setOpacity(127);
    // 127 * 100 / 255 is 49.8, cut down to 49. The child's own colour is white, so it shows the
    // parent's colour unchanged.
    EXPECT_EQ(child->getDisplayedOpacity(), 49);
    EXPECT_EQ(child->getDisplayedColor(), (Color3B{255, 0, 100}));

    const RefPtr<Node> held = child;
    child->removeFromParent();
    Node::create()->addChild(child);
    // The new parent does not cascade, so the child's own opacity returns and nothing of the old
    // parent sticks.
    EXPECT_EQ(child->getDisplayedOpacity(), 127);
}

TEST_F(NodeTest, JobsAndActionsPauseOffStageAndEndWithCleanUp) {
    int runs = 0;
    const RefPtr<Node> node = add(Node::create());
    node->schedule([&](float) { ++runs; }, "count");
    node->runAction(MoveTo::create(1, {60, 0}));
    // A frame is a sixtieth of a second, so thirty of them run the job thirty times and bring the
    // action halfway, to x 30.
    frames(30);
    EXPECT_EQ(runs, 30);

    // Without clean-up the job and the action are kept but stand still. Back on the scene, they go
    // on from 30 and not from the start.
    node->removeFromParent(false);
    frames(10);
    EXPECT_EQ(runs, 30);
    EXPECT_NEAR(node->getPositionX(), 30, 1e-3);
    scene()->addChild(node.get());
    frames(30);
    EXPECT_EQ(runs, 60);
    EXPECT_NEAR(node->getPositionX(), 60, 1e-3);

    // This time clean-up ends the job, so putting the node back does not revive it.
    node->removeFromParent();
    scene()->addChild(node.get());
    frames(10);
    EXPECT_EQ(runs, 60);
}

TEST_F(NodeTest, WhatIsStartedOnAPausedNodeWaits) {
    struct Counting : Node {
        void update(float) override { ++runs; }
        int runs = 0;
    };
    Counting* node = add(make<Counting>().get());
    const auto count = [node](float) { ++node->runs; };
    node->pause();
    node->scheduleUpdate();
    node->schedule(count, "short");
    node->schedule(count, "long", Scheduler::Timing{});
    node->scheduleOnce(count, "once");
    frames(2);
    EXPECT_EQ(node->runs, 0);
    node->resume();
    frames();
    // One for update and one for each of the three scheduled calls; the frames spent paused are
    // not made up for.
    EXPECT_EQ(node->runs, 4);
}

TEST_F(NodeTest, RemoveSoonReachesHiddenAndPausedNodes) {
    Node* parent = Node::create();  // in no scene
    Node* node = Node::create();
    parent->addChild(node);
    // The parent hangs in no scene, so nothing else would hold it while a frame passes.
    parent->retain();
    node->setVisible(false);
    removeSoon(node);
    // Asking twice must do no harm. The child stays until the next frame, as the count right after
    // shows.
    removeSoon(node);
    EXPECT_EQ(parent->getChildrenCount(), 1u);
    frames();
    EXPECT_EQ(parent->getChildrenCount(), 0u);
    parent->release();
}

struct First : Ref {};
struct Second : Ref {};

TEST_F(NodeTest, CarriesOneAttachmentOfEachType) {
    Node* node = Node::create();
    EXPECT_FALSE(node->getAttachment<First>());
    First& first = node->needAttachment<First>();
    node->setAttachment(make<Second>().get());
    EXPECT_EQ(node->getAttachment<First>(), &first);
    // Null takes away the attachment of the named type alone, so Second is still there.
    node->setAttachment<First>(nullptr);
    EXPECT_FALSE(node->getAttachment<First>());
    EXPECT_TRUE(node->getAttachment<Second>());
}

TEST_F(NodeTest, WhatHangsOnANodeMayLookAtItAsBothGo) {
    struct Curious : Ref {
        explicit Curious(Node& node) : node(node) {}
        // Runs while the node itself is being destroyed. Asking must still work and find nothing,
        // not a half-destroyed attachment.
        ~Curious() override { EXPECT_FALSE(node.getAttachment<First>()); }
        Node& node;
    };
    const RefPtr<Node> node = make<Node>();
    node->needAttachment<First>();
    node->setUserObject(make<Curious>(*node).get());
}

struct Heart : Component {
    Heart() { setName("heart"); }
    void onAdd() override { events.push_back(getOwner()->getName() + " has a heart"); }
    void onEnter() override { events.push_back("wakes"); }
    void onExit() override { events.push_back("sleeps"); }
    void onRemove() override { events.push_back("gone"); }
    void update(float) override { events.push_back("beats"); }
};

TEST_F(NodeTest, ComponentsLiveWithTheirOwner) {
    const RefPtr<Node> node = make<Node>();
    node->setName("gem");
    const RefPtr<Heart> heart = make<Heart>();
    EXPECT_TRUE(node->addComponent(heart.get()));
    // The name "heart" is already taken on this node, so the second component is turned down.
    EXPECT_FALSE(node->addComponent(make<Heart>().get()));
    frames();
    add(node.get(), "gem");
    frames();
    heart->setEnabled(false);
    frames();
    EXPECT_TRUE(node->removeComponent("heart"));
    EXPECT_FALSE(node->removeComponent("heart"));
    // Three frames give one "beats": in the first the node is not on stage, and in the last the
    // component is disabled.
    EXPECT_THAT(events, ElementsAre("gem has a heart", "wakes", "beats", "sleeps", "gone"));
}

TEST_F(NodeTest, ComponentsWithoutAnUpdateLeaveNoJob) {
    const RefPtr<Node> node = make<Node>();
    const RefPtr<Component> idle = make<Component>(), heart = make<Heart>();
    node->addComponent(idle.get());
    node->addComponent(heart.get());
    add(node.get());
    frames();
    node->removeFromParent();
    // The scheduler knows a paused job for the heart, which overrides update. For the plain
    // component no job was ever made, so there is none to be paused.
    EXPECT_TRUE(Scheduler::get().isPaused(heart.get()));
    EXPECT_FALSE(Scheduler::get().isPaused(idle.get())) << "there is nothing to pause";
}

}  // namespace
