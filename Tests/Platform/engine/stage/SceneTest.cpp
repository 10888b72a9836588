/*
 * Checks when the director changes scenes and in what order a frame does its work. Scenes of type
 * Told write their life into the shared list of events, and next() runs the pending change and
 * hands the list over. Pushing and popping change the answer of getRunningScene() at once, while
 * entering, leaving and freeing wait for the next frame. The later tests cover pops from within
 * touches, the stopped loop and the pace of frames.
 */
#include <chrono>
#include <thread>

#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "base/Clock.h"
#include "engine/actions/Changes.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "engine/widgets/Button.h"

namespace {

using namespace engine;
using testing::ElementsAre;

std::vector<std::string> events;

struct Told : Scene {
    // The overrides note their event before they call Scene, so the list shows the order of the
    // calls. The destructor's entry tells when the last reference has gone.
    explicit Told(std::string_view name) { setName(name); }
    ~Told() override { events.push_back(getName() + " gone"); }
    void onEnter() override { events.push_back(getName() + " enters"), Scene::onEnter(); }
    void onExit() override { events.push_back(getName() + " exits"), Scene::onExit(); }
    void cleanup() override { events.push_back(getName() + " ends"), Scene::cleanup(); }
};

struct SceneTest : tests::Stage {
    SceneTest() {
        director.runWithScene(make<Told>("map").get());
        frames();
        // The entry of "map" itself is dropped, so a test finds just the events it caused.
        events.clear();
    }
    std::vector<std::string> next() {
        frames();
        return std::exchange(events, {});
    }
    Director& director = Director::get();
};

TEST_F(SceneTest, AnswersAtOnceAndChangesAtTheFramesBorder) {
    const RefPtr<Scene> map = director.getRunningScene();
    director.pushScene(make<Told>("level").get());
    EXPECT_EQ(director.getRunningScene()->getName(), "level");
    // A covered scene exits without being cleaned up: "map ends" is missing, because the scene
    // will come back.
    EXPECT_THAT(next(), ElementsAre("map exits", "level enters"));
    director.popScene();
    EXPECT_EQ(director.getRunningScene(), map.get());
    // The popped scene is cleaned up before "map" enters but freed after it, so it outlives the
    // change.
    EXPECT_THAT(next(), ElementsAre("level exits", "level ends", "map enters", "level gone"));
}

TEST_F(SceneTest, PopAndPushInOneFrame) {
    director.pushScene(make<Told>("level 1").get());
    next();
    director.popScene();
    director.pushScene(make<Told>("level 2").get());
    EXPECT_THAT(next(), ElementsAre("level 1 exits", "level 1 ends", "level 2 enters", "level 1 gone"));
    // Pushed and popped before a frame's border, the scene neither enters nor exits, yet it is
    // still cleaned up and freed.
    director.pushScene(make<Told>("short").get());
    director.popScene();
    EXPECT_THAT(next(), ElementsAre("short ends", "short gone"));
}

TEST_F(SceneTest, ATouchMayPopItsOwnScene) {
    director.pushScene(make<Told>("popup").get());
    next();
    TouchListener* listener = TouchListener::create();
    listener->onTouchBegan = [this](Touch*, Event*) {
        // The pop happens while the touch is being handed to a listener of this very scene, so the
        // scene has to live on until the frame's border.
        director.popScene();
        return true;
    };
    EventDispatcher::get().addListener(listener, director.getRunningScene());
    tap({1, 1});
    EXPECT_EQ(director.getRunningScene()->getName(), "map");
}

TEST_F(SceneTest, AButtonThatPopsItsSceneLeavesNothingBehind) {
    const size_t before = Ref::livingObjects();
    // Several rounds make an object left behind in each of them add up in the count.
    for (int i = 0; i < 3; ++i) {
        director.pushScene(Scene::create());
        Button* back = Button::create();
        back->setPreferredSize({100, 100});
        back->setPosition(200, 200);
        back->addTarget(
            this, [this](Ref*, int) { director.popScene(); }, TouchUpInside);
        director.getRunningScene()->addChild(back, 0, "back");
        frames();
        tap("back");
    }
    // The last popped scene needs one more border before it can be freed and the count compared.
    frames();
    EXPECT_EQ(Ref::livingObjects(), before);
}

TEST_F(SceneTest, AFrameRunsInItsOrder) {
    std::vector<std::string> order;
    Node* node = Node::create();
    director.getRunningScene()->addChild(node);
    node->schedule([&](float) { order.push_back("job"); }, "job");
    Scheduler::get().runOnMainThread([&] { order.push_back("posted"); });
    director.pushScene(make<Told>("next").get());
    // The listener copies the scenes' events when drawing is done, so their place in the list
    // shows that the change comes after the jobs and before the drawing.
    EventDispatcher::get().addCustomListener(EventDispatcher::AfterDraw, [&](CustomEvent*) {
        order.insert(order.end(), events.begin(), events.end());
        order.push_back("drawn");
    });
    frames();
    EXPECT_THAT(order, ElementsAre("posted", "job", "map exits", "next enters", "drawn"));
}

TEST_F(SceneTest, AStoppedLoopRunsNothingAndThenTakesNoTime) {
    int posted = 0;
    Node* node = Node::create();
    director.getRunningScene()->addChild(node);
    node->runAction(MoveTo::create(1, {60, 0}));
    frames();
    director.stopAnimation();
    Scheduler::get().runOnMainThread([&] { ++posted; });
    frames(100);
    // The job posted during the stop isn't lost; it waits and runs once the loop starts again.
    EXPECT_EQ(posted, 0);
    director.startAnimation();
    frames(2);
    EXPECT_EQ(posted, 1);
    // The action covers 60 in one second. Had the 100 stopped frames counted as time, the node
    // would be far beyond 2.
    EXPECT_NEAR(node->getPositionX(), 2, 1e-3);
}

TEST_F(SceneTest, ALateFrameDelaysNoLaterOne) {
    constexpr float interval = 0.01f;
    const float before = director.getAnimationInterval();
    director.setAnimationInterval(interval);
    director.getRunningScene()->schedule(
        [this](float) {
            // Every fourth frame works for 15 ms, 5 ms more than the interval. In 20 frames that
            // happens five times.
            const float work = director.getTotalFrames() % 4 == 0 ? 1.5f * interval : 0;
            std::this_thread::sleep_for(std::chrono::duration<float>(work));
        },
        "work");
    base::clock::run();
    double shortest = 10;
    // On schedule, 20 frames take 0.20 s. If each late frame pushed back the later ones, they
    // would take 0.20 + 5 * 0.005 = 0.225 s and miss the limit. The first round under the limit
    // ends the loop.
    for (int round = 0; round < 50 && shortest >= 0.21; ++round) {  // other programs may disturb one
        const double start = base::clock::monotonicSeconds();
        frames(20);
        shortest = std::min(shortest, base::clock::monotonicSeconds() - start);
    }
    EXPECT_LT(shortest, 0.21);
    // The director is shared beyond this test, so it gets its former interval back.
    director.setAnimationInterval(before);
}

}  // namespace
