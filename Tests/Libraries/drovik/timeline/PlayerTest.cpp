/*
 * Tests how a scene's timelines are started, chained, replaced and stopped, and who is told of it.
 * The fixture opens a scene and keeps its root and player; play() starts a timeline with both a
 * callback and a listener, which write into the shared list heard. Most checks let time pass and
 * then compare that list or the nodes' properties. Later tests take nodes or the whole scene away
 * while something plays, and count the living objects to see that nothing stays behind.
 */
#include <gmock/gmock.h>

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "base/Chance.h"
#include "drovik/loaders/NodeLoader.h"
#include "drovik/loaders/NodeLoaderLibrary.h"

using namespace drovik;
using engine::Node, engine::Vec2;
using testing::ElementsAre, testing::ElementsAreArray, testing::HasSubstr, testing::IsEmpty;

namespace {

/// Two timelines that move the gem, one that follows them, one that follows itself and takes no time.
constexpr const char* Scene =
    "CCNode\n"
    "  gem: CCNode position=5,5 opacity=200\n"
    "timeline right 1\n"
    "  gem position 0 0,0; 1 100,0\n"
    "timeline up 0.5 next=fade\n"
    "  gem position 0 0,0; 0.5 0,50\n"
    "timeline fade 0.5\n"
    "  gem opacity 0 255; 0.5 0\n"
    "timeline still 0 next=still\n";

struct PlayerTest : tests::Stage {
    /// Hears of one run, or of all.
    struct Ear : VORNAnimationManagerDelegate, engine::Ref {
        Ear(PlayerTest& test, std::string name) : test(test), name(std::move(name)) {}
        void tell(const std::string& what, const std::string& timeline, int tag) {
            // A tag of 0 is left out, so runs started without one read "a completed right", and a
            // tagged one "all completed right 8".
            test.heard.push_back(name + " " + what + " " + timeline + (tag ? " " + std::to_string(tag) : ""));
            // The field is emptied before the function runs. What it does may make this same
            // listener hear something again, and that must not start it a second time.
            if (const auto then = std::exchange(next, {})) then();
        }
        void completedAnimationSequenceNamed(const std::string& timeline, int, int tag) override {
            tell("completed", timeline, tag);
        }
        void completedAnimationAndPlayNextSequenceNamed(const std::string& timeline, int, int tag) override {
            tell("next", timeline, tag);
        }
        void stopAnimationSequenceNamed(const std::string& timeline, int, int tag) override {
            tell("stopped", timeline, tag);
        }
        // This writes to the list directly, so a pending next does not run when the player goes.
        void animManagerReleased() override { test.heard.push_back(name + " released"); }

        PlayerTest& test;
        std::string name;
        std::function<void()> next;  ///< Done once, when this is told something.
    };

    PlayerTest() { open(Scene); }

    // Reuses the scene name and points root and player at the new scene. Whatever was opened
    // before is not removed here.
    void open(const char* text) {
        tests::writeScene(dataFolder(), "main", text);
        root = load("main");
        player = VORNAnimationManager::fromNode(root);
    }
    Vec2 gem() const { return find("gem")->getPosition(); }

    /// Plays a timeline whose end the listener and, with its name in capitals, the callback hear.
    void play(const char* timeline, Ear& ear, float tween = 0) {
        const auto callback = [this, &ear](Node*, AnimationCompleteType how) {
            // The value of the completion type is the index, so this table has to keep the order
            // of that enum.
            constexpr const char* Ways[] = {"next", "completed", "stopped"};
            // The "()" tells the callback's entries from those of the listener with the same name.
            // For one and the same ending the callback is heard first.
            heard.push_back(ear.name + "() " + Ways[how]);
        };
        // An unknown name goes through as well: the run is then reported as stopped, with an empty
        // timeline name.
        player->runAnimationsForSequenceIdTweenDuration(player->getSequenceId(timeline), tween, callback, &ear);
    }

    // Plain pointers that do not keep the scene alive. After a test has removed the root and let
    // frames pass, they are of no use until open() sets them again.
    Node* root = nullptr;
    VORNAnimationManager* player = nullptr;
    std::vector<std::string> heard;
    Ear a{*this, "a"}, b{*this, "b"}, all{*this, "all"};
};

}  // namespace

TEST_F(PlayerTest, TellsEachRunOfItsOwnEnd) {
    // The stories share one player and follow each other, so each has to leave it idle; the last
    // check in the loop makes sure of that.
    const struct {
        const char* story;
        std::function<void()> run;
        std::vector<std::string> heard;
    } Stories[] = {
        {"to the end", [&] { play("right", a); }, {"a() completed", "a completed right"}},
        {"with another behind it",
         [&] { play("up", a); },
         {"a() next", "a next up", "a completed up", "a() completed"}},
        {"replaced",
         [&] {
             play("right", a);
             seconds(0.5f);
             // The new run starts halfway through the old one, and the old one's listener is told
             // before anything is heard of the new one.
             play("up", b);
         },
         {"a() stopped", "a stopped right", "b() next", "b next up", "b completed up", "b() completed"}},
        {"stopped",
         [&] {
             play("right", a);
             player->stopAllNodeAction();
         },
         {"a() stopped", "a stopped right"}},
        {"of no such name", [&] { play("gone", a); }, {"a() stopped", "a stopped "}},
        {"replaced by who hears that it is stopped",
         [&] {
             play("right", a);
             // The request made while "right" is being stopped wins over the one that caused the
             // stop. "up" is therefore reported as stopped too, and "fade" is what plays to its
             // end.
             a.next = [&] { play("fade", b); };
             play("up", a);
         },
         {"a() stopped", "a stopped right", "a() stopped", "a stopped up", "b() completed", "b completed fade"}},
        {"followed by who hears that it is completed",
         [&] {
             play("right", a);
             a.next = [&] { play("fade", b); };
         },
         {"a() completed", "a completed right", "b() completed", "b completed fade"}},
        {"a request in place of the chained one",
         [&] {
             play("up", a);
             // The listener belongs to "up" alone and still hears that it is completed. The
             // callback would have gone on into the chained "fade", so it hears "stopped" when
             // "right" takes that place.
             a.next = [&] { play("right", b); };
         },
         {"a() next", "a next up", "a completed up", "a() stopped", "b() completed", "b completed right"}},
        {"without its listener",
         [&] {
             play("right", a);
             // Only the listener is dropped; the callback of the same run is still told.
             player->removeListener(&a);
         },
         {"a() completed"}},
    };
    for (const auto& [story, run, expected] : Stories) {
        heard.clear();
        run();
        // The longest stories need 1.5 s from here, for example 1 s of "right" and then 0.5 s of
        // "fade".
        seconds(2);
        EXPECT_THAT(heard, ElementsAreArray(expected)) << story;
        EXPECT_EQ(player->getRunningSequenceName(), "") << story;
    }
}

TEST_F(PlayerTest, TellsItsDelegateTheTag) {
    player->setDelegate(&all);
    EXPECT_EQ(player->getDelegate(), &all);
    player->runAnimationsWithTag(player->getSequenceId("right"), 7);
    // Replaces the first run at once, and the stop must carry the old tag 7, not the new 8.
    player->runAnimationsWithTag(player->getSequenceId("right"), 8);
    seconds(1.1f);
    EXPECT_THAT(heard, ElementsAre("all stopped right 7", "all completed right 8"));
    EXPECT_EQ(player->getLastCompletedSequenceName(), "right");
    // The delegate is a field of this fixture, and fields are destroyed before the base class, so
    // the player is not left holding it.
    player->setDelegate(nullptr);
}

TEST_F(PlayerTest, PutsBackWhatATimelineDoesNotMove) {
    EXPECT_EQ(gem(), Vec2(5, 5));
    player->runAnimations("right");
    // The first keyframe applies at once, without a frame in between. Opacity is not part of
    // "right" and keeps the 200 from the file.
    EXPECT_EQ(gem(), Vec2(0, 0));
    EXPECT_EQ(find("gem")->getOpacity(), 200);
    seconds(0.5f);
    EXPECT_NEAR(gem().x, 50, 1);
    player->runAnimations("fade");
    // "fade" has no position, so the gem leaves (50, 0) for the (5, 5) it was given in the file.
    EXPECT_EQ(gem(), Vec2(5, 5));
    EXPECT_EQ(find("gem")->getOpacity(), 255);
    seconds(0.6f);
    EXPECT_EQ(find("gem")->getOpacity(), 0);

    // A scene inside goes back to what it was given from outside.
    tests::writeScene(dataFolder(), "inner", "CCNode shared.opacity=255\n");
    open(
        "CCNode\n  sub: VORNFile vornFile=inner shared.opacity=128\n"
        "timeline fade 0.5\n  sub opacity 0 255; 0.5 0\ntimeline rest 1\n");
    player->runAnimations("fade");
    seconds(0.6f);
    player->runAnimations("rest");
    // The value to go back to is the 128 set by the outer scene, not the 255 of the inner file nor
    // the 0 where "fade" ended.
    EXPECT_EQ(find("sub")->getOpacity(), 128);
}

TEST_F(PlayerTest, JumpsToTheStartAfterATween) {
    // For the 0.5 s of the tween the gem stays at (5, 5) and does not glide to the first keyframe.
    // The timeline then runs from 0.5 to 1.5 s, so at 1 s the gem is halfway, and at 1.55 s it is
    // over.
    play("right", a, 0.5f);
    seconds(0.4f);
    EXPECT_EQ(gem(), Vec2(5, 5));
    seconds(0.6f);
    EXPECT_NEAR(gem().x, 50, 2);
    EXPECT_THAT(heard, IsEmpty());
    seconds(0.55f);
    EXPECT_EQ(gem(), Vec2(100, 0));
    EXPECT_THAT(heard, ElementsAre("a() completed", "a completed right"));
}

TEST_F(PlayerTest, ChangesTheSpeedOfPropertiesAlone) {
    play("right", a);
    // At double speed the gem arrives after 0.5 s, but the end of the timeline is still told after
    // its full 1 s.
    player->updateSpeed(2);
    seconds(0.55f);
    EXPECT_EQ(gem(), Vec2(100, 0));
    EXPECT_THAT(heard, IsEmpty());
    seconds(0.5f);
    EXPECT_THAT(heard, ElementsAre("a() completed", "a completed right"));
}

TEST_F(PlayerTest, FollowsItselfWithoutTakingTime) {
    player->runAnimations("still");
    // That this returns is half of the test: a chain that went on to its next round without
    // waiting for a frame would never come to an end.
    frames(10);
    EXPECT_EQ(player->getRunningSequenceName(), "still");
}

/// A nested scene goes on when the node that it hangs on is moved.
TEST_F(PlayerTest, LeavesScenesInsideAlone) {
    tests::writeScene(dataFolder(), "inner",
                      "CCNode\n  dot: CCNode\ntimeline idle 0.5 auto loop\n  dot position 0 0,0; 0.5 10,0\n");
    open("CCNode\n  sub: VORNFile vornFile=inner position=0,0\ntimeline move 1\n  sub position 0 0,0; 1 100,0\n");
    player->runAnimations("move");
    // The loop of 0.5 s is then at 1.75 / 0.5 = 3.5 rounds, so the dot is halfway, at 5.
    seconds(1.75f);
    EXPECT_EQ(find("sub")->getPosition(), Vec2(100, 0));
    EXPECT_NEAR(find("sub/dot")->getPosition().x, 5, 1);
    player->stopAllNodeAction();
    seconds(0.5f);
    EXPECT_EQ(VORNAnimationManager::fromNode(find("sub"))->getRunningSequenceName(), "idle");
}

TEST_F(PlayerTest, GivesAnActionForOneNode) {
    // The last argument is added to the positions: the end (100, 0) becomes (100, 10). The action
    // runs on any node, but it is looked up by one that the timeline moves; otherwise the result
    // is null.
    engine::IntervalAction* action = player->getNodeAniByName("right", find("gem"), {0, 10});
    ASSERT_TRUE(action);
    Node* other = add(Node::create());
    other->runAction(action);
    seconds(1.1f);
    EXPECT_EQ(other->getPosition(), Vec2(100, 10));
    EXPECT_FALSE(player->getNodeAniByName("gone", find("gem"), {}));
    EXPECT_FALSE(player->getNodeAniByName("right", other, {}));
}

/// Whoever is told may take everything away.
TEST_F(PlayerTest, SurvivesTheEndOfItsScene) {
    play("right", a);
    // The scene goes while the callback has been told and the listener is just being told. The run
    // is over by then, so no "a released" follows.
    a.next = [&] { root->removeFromParent(); };
    seconds(1.1f);
    EXPECT_THAT(heard, ElementsAre("a() completed", "a completed right"));

    open(Scene);
    play("right", b);
    // "right" loses the node that it moves, and "up" then starts without finding it.
    find("gem")->removeFromParent();
    seconds(0.2f);
    player->runAnimations("up");
    root->removeFromParent();
    frames();
    // The list was not cleared, so the first two entries are from the first half.
    EXPECT_THAT(heard, ElementsAre("a() completed", "a completed right", "b() stopped", "b stopped right"));
}

/// A timeline that starts may stop one of a scene inside, and who hears of that may take everything away.
TEST_F(PlayerTest, SurvivesTheEndOfItsSceneWhileItStarts) {
    tests::writeScene(dataFolder(), "inner",
                      "CCNode\n  dot: CCNode\ntimeline idle 9 id=1\n  dot position 0 0,0; 9 0,0\n");
    open("CCNode\n  sub: VORNFile vornFile=inner\ntimeline go 1\n  sub animation 0 1; 0.5 1\n");
    VORNAnimationManager::fromNode(find("sub"))->runAnimationsWithListen(1, &b);
    // Starting "go" plays timeline 1 inside at time 0, which stops the "idle" that b listens to.
    // So the root is removed while play() is still busy with it, and a hears only of the release.
    b.next = [&] { root->removeFromParent(); };
    frames();  // from now on only its parent holds the scene
    play("go", a);
    EXPECT_THAT(heard, ElementsAre("b stopped idle", "a released"));
}

TEST_F(PlayerTest, TellsListenersThatItIsGone) {
    play("right", a);
    root->removeFromParent();
    frames();
    EXPECT_THAT(heard, ElementsAre("a released"));
}

TEST_F(PlayerTest, LeavesNothingBehind) {
    struct Screen : Node, VORNSelectorResolver {
        MenuItemHandler onResolveVORNCCMenuItemSelector(Ref*, const std::string&) override { return {}; }
        ControlHandler onResolveVORNCCControlSelector(Ref*, const std::string&) override { return {}; }
        CallFuncHandler onResolveVORNCCCallFuncSelector(Ref*, const std::string&) override {
            return [this](Node*) { ++calls; };
        }
        int calls = 0;
    };
    // Makes the scene's own root a Screen as well. The call to "root:b" then counts there and not
    // in the owner.
    struct ScreenLoader : NodeLoader {
        Node* createNode(Node*, VORNReader*) override { return engine::create<Screen>(); }
    };
    const auto library = engine::make<NodeLoaderLibrary>();
    library->registerNodeLoader("CCNode", engine::make<ScreenLoader>().get());
    tests::writeScene(dataFolder(), "calls",
                      "CCNode\ntimeline go 1 auto\n  call 0.2 owner:a; 0.3 root:b; 0.9 owner:c\n");

    struct Case {
        // The owner is called at 0.2 and 0.9 s: 1.5 s shown gives 2 calls, 0.5 s gives 1, and no
        // time gives 0.
        float shownFor;
        bool cleanUp;
        int callsOfOwner;
    };
    const auto openAndClose = [&](const Case& c) {
        Screen* owner = add(engine::create<Screen>());
        owner->addChild(engine::make<VORNReader>(library.get())->readNodeGraphFromFile("calls", owner));
        owner->addChild(tests::openScene("demo/timelines"));
        if (c.shownFor > 0) seconds(c.shownFor);
        EXPECT_EQ(owner->calls, c.callsOfOwner);
        owner->removeFromParent(c.cleanUp);
        frames(2);
    };
    // One round before counting, so that what is made on first use and kept is not taken for a
    // leak.
    openAndClose({1.5f, true, 2});
    const size_t before = engine::Ref::livingObjects();
    for (const Case& c : {Case{1.5f, true, 2}, {0.5f, true, 1}, {0.5f, false, 1}, {0, true, 0}}) {
        openAndClose(c);
        EXPECT_EQ(engine::Ref::livingObjects(), before) << c.shownFor << " s";
    }
}

TEST_F(PlayerTest, AnIdWithoutTimelineStopsTheNodesToo) {
    play("right", a);
    seconds(0.25f);
    const Vec2 place = gem();
    // No timeline has this id. The gem stays where it was after 0.25 s; it neither goes on nor
    // returns to (5, 5).
    player->runAnimations(99, 0);
    seconds(1);
    EXPECT_EQ(gem(), place);
}

TEST_F(PlayerTest, ASceneThatBeganToPlayAndIsNeverShownGoes) {
    const auto read = [&] {
        // The scene is read but never put on the stage, although its timeline already counts as
        // running. Such a player must not keep itself and its nodes alive.
        EXPECT_FALSE(VORNAnimationManager::fromNode(sceneLoader()("demo/timelines"))->getRunningSequenceName().empty());
        frames(2);
    };
    read();
    const size_t before = engine::Ref::livingObjects();
    read();
    EXPECT_EQ(engine::Ref::livingObjects(), before);
}

TEST_F(PlayerTest, MissesNodesThatAreGone) {
    // The function calls itself, which is why it has a named std::function type and is captured by
    // reference.
    const std::function<void(Node&)> removeSome = [&](Node& node) {
        node.forEachChild([&](Node& child) {
            // On each frame a child goes with a chance of 1 in 30, while its siblings are still
            // being walked through.
            if (base::chance::integer(1, 30) == 1)
                child.removeFromParent();
            else
                removeSome(child);
        });
    };
    for (int round = 0; round < 20; ++round) {
        open(
            "CCNode\n  a: VORNFile vornFile=demo/timelines\n  b: CCNode\n    c: CCNode\n"
            "timeline go 0.2 auto loop\n  a position 0 0,0; 0.2 9,9\n  c rotation 0 0; 0.2 90\n");
        ASSERT_TRUE(root);
        for (int i = 0; i < 60; ++i) {
            removeSome(*root);
            // Starts again at frames 10, 30 and 50, with a tween, on whatever nodes are left.
            // Nothing is compared; the test is that it runs through.
            if (i % 20 == 10) player->runAnimations("go", 0.05f);
            frames();
        }
        root->removeFromParent();
    }
}

/// "animation" plays a timeline of the scene that the node heads: one by its number, or the one that it starts with.
TEST_F(PlayerTest, PlaysScenesInside) {
    tests::writeScene(dataFolder(), "inner",
                      "CCNode\n  dot: CCNode\ntimeline idle 9 auto id=1\n  dot position 0 0,0; 9 0,0\n"
                      "timeline hop 0.5 id=4\n  dot position 0 0,0; 0.5 0,50\n");
    // -1 picks "idle", which is marked auto, and 4 picks "hop" by its id. "hop" starts at 0.5 s
    // and takes 0.5 s, so at 1.2 s the dot rests at its end.
    open("CCNode\n  sub: VORNFile vornFile=inner\ntimeline go 1\n  sub animation 0 -1; 0.5 4\n");
    player->runAnimations("go");
    const VORNAnimationManager* inner = VORNAnimationManager::fromNode(find("sub"));
    seconds(0.3f);
    EXPECT_EQ(inner->getRunningSequenceName(), "idle");
    seconds(0.3f);
    EXPECT_EQ(inner->getRunningSequenceName(), "hop");
    seconds(0.6f);
    EXPECT_EQ(find("sub/dot")->getPosition(), Vec2(0, 50));
}
