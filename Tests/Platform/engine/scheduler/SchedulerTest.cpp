#include <atomic>
#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/scheduler/Scheduler.h"

using namespace engine;
using testing::ElementsAre;

namespace {

using Names = std::vector<std::string>;

struct SchedulerTest : testing::Test {
    Scheduler scheduler;
    Names heard;
    int target = 0;

    Scheduler::Job hear(const std::string& name) {
        return [this, name](float) { heard.push_back(name); };
    }
    Names frame(float dt = 0.1f) {
        heard.clear();
        scheduler.update(dt);
        return heard;
    }
};

}  // namespace

TEST_F(SchedulerTest, RunsWhenItsTimingSays) {
    constexpr unsigned forever = Scheduler::Forever;
    const struct {
        const char* what;
        Scheduler::Timing timing;
        std::vector<float> frames;
        std::vector<int> runs;
    } cases[] = {
        {"every frame", {}, {0.1f, 0.1f, 0.1f}, {1, 1, 1}},
        {"three runs", {.repeat = 2}, {0.1f, 0.1f, 0.1f, 0.1f}, {1, 1, 1, 0}},
        {"once, at the next frame", {.repeat = 0}, {0.1f, 0.1f}, {1, 0}},
        {"after a delay", {.repeat = 0, .delay = 0.3f}, {0.1f, 0.1f, 0.1f, 0.1f}, {0, 0, 1, 0}},
        {"at once, then in intervals", {.interval = 0.2f}, {0.1f, 0.1f, 0.1f, 0.1f, 0.1f}, {1, 0, 1, 0, 1}},
        {"several times a frame", {.interval = 0.025f, .delay = 0.025f}, {0.1f, 0.1f}, {4, 4}},
        {"one long frame", {.interval = 1, .repeat = 2, .delay = 1}, {0.5f, 9, 0.5f}, {0, 3, 0}},
        {"what an interval leaves counts for the next",
         {.interval = 0.3f, .delay = 0.3f},
         {0.4f, 0.2f, 0.2f},
         {1, 1, 0}},
        {"paused", {.paused = true}, {0.1f}, {0}},
        {"bad numbers are 0", {.interval = -1, .repeat = forever, .delay = NAN}, {0.1f, 0.1f}, {1, 1}},
    };
    for (const auto& row : cases) {
        std::vector<int> runs;
        scheduler.schedule([&](float) { ++runs.back(); }, &target, "key", row.timing);
        for (const float dt : row.frames) {
            runs.push_back(0);
            scheduler.update(dt);
        }
        EXPECT_EQ(runs, row.runs) << row.what;
        scheduler.unschedule(&target, "key");
    }
}

TEST_F(SchedulerTest, TellsTheTimeSinceTheLastRun) {
    std::vector<float> times;
    const auto note = [&](float dt) { times.push_back(dt); };
    scheduler.schedule(note, &target, "short form", 0.5f);
    scheduler.update(0.4f);
    EXPECT_THAT(times, ElementsAre());
    scheduler.update(1.2f);
    EXPECT_THAT(times, ElementsAre(0.5f, 0.5f, 0.5f));
    scheduler.unscheduleAll(&target);
    times.clear();
    scheduler.schedule(note, &target, "every frame", 0);
    scheduler.update(0.25f);
    EXPECT_THAT(times, ElementsAre(0.25f));
}

TEST_F(SchedulerTest, WhatAFrameSchedulesWaitsForTheNext) {
    scheduler.beginFrame();
    scheduler.scheduleOnce(hear("from a touch"), &target, "touch", 0);
    scheduler.runOnMainThread([&] { scheduler.scheduleOnce(hear("from a thread"), &target, "thread", 0); });
    scheduler.scheduleOnce(hear("never"), &target, "never", 0);
    EXPECT_THAT(frame(), ElementsAre());
    scheduler.unschedule(&target, "never");
    EXPECT_THAT(frame(), ElementsAre("from a touch", "from a thread"));
}

TEST_F(SchedulerTest, LowPrioritiesComeFirstAndEqualOnesInOrder) {
    int last = 0, first = 0, other = 0;
    scheduler.scheduleUpdate(hear("last"), &last, 2147483647);
    scheduler.schedule(hear("key"), &target, "key", 0);
    scheduler.scheduleUpdate(hear("zero"), &other);
    scheduler.scheduleUpdate(hear("first"), &first, -2147483647);
    scheduler.scheduleUpdate(hear("asked twice"), &first, 5);
    EXPECT_THAT(frame(), ElementsAre("first", "key", "zero", "last"));
}

TEST_F(SchedulerTest, AOneShotMayScheduleItsOwnKeyAgain) {
    std::function<void(float)> again = [&](float) {
        EXPECT_FALSE(scheduler.isScheduled(&target, "key"));
        heard.push_back("run");
        scheduler.scheduleOnce(again, &target, "key", 0);
    };
    scheduler.scheduleOnce(again, &target, "key", 0);
    EXPECT_THAT(frame(), ElementsAre("run"));
    EXPECT_TRUE(scheduler.isScheduled(&target, "key"));
    EXPECT_THAT(frame(), ElementsAre("run"));
}

TEST_F(SchedulerTest, AJobMayCancelEverythingAndDeleteItsTarget) {
    struct Owner {
        Scheduler& scheduler;
        ~Owner() { scheduler.unscheduleAll(this); }
    };
    auto owner = std::make_unique<Owner>(scheduler);
    const auto held = std::make_shared<int>(0);
    scheduler.schedule(
        [&, held](float) {
            owner = nullptr;
            EXPECT_EQ(held.use_count(), 2) << "the closure lives until it returns";
            heard.push_back("deleted");
        },
        owner.get(), "delete", 0);
    scheduler.schedule(hear("too late"), owner.get(), "late", 0);
    scheduler.schedule(hear("another's"), &target, "other", 0);
    EXPECT_THAT(frame(), ElementsAre("deleted", "another's"));
    EXPECT_EQ(held.use_count(), 1);
    EXPECT_THAT(frame(), ElementsAre("another's"));
}

TEST_F(SchedulerTest, AKeyInUseIsReplacedAndUnknownOnesAreHarmless) {
    scheduler.schedule(hear("old"), &target, "key", 0);
    scheduler.schedule(hear("new"), &target, "key", 0);
    scheduler.unschedule(&target, "unknown");
    scheduler.unscheduleAll(this);
    scheduler.pause(this);
    EXPECT_THAT(frame(), ElementsAre("new"));
}

TEST_F(SchedulerTest, PausedTargetsLoseNoTime) {
    scheduler.scheduleOnce(hear("run"), &target, "key", 0.2f);
    frame();
    scheduler.pause(&target);
    scheduler.schedule(hear("new one"), &target, "new", 0);
    EXPECT_TRUE(scheduler.isPaused(&target));
    EXPECT_THAT(frame(9), ElementsAre());
    scheduler.resume(&target);
    EXPECT_THAT(frame(), ElementsAre("run", "new one"));
}

TEST_F(SchedulerTest, PostedWorkRunsLaterInOrder) {
    scheduler.runOnMainThread([&] {
        heard.push_back("first");
        scheduler.runOnMainThread([&] { heard.push_back("third"); });
    });
    std::thread([&] { scheduler.runOnMainThread([&] { heard.push_back("second"); }); }).join();
    EXPECT_TRUE(heard.empty());
    EXPECT_THAT(frame(), ElementsAre("first", "second"));
    EXPECT_THAT(frame(), ElementsAre("third"));
}

TEST_F(SchedulerTest, WorkersKeepTheOrderOfAQueueAndReportToTheMainThread) {
    std::string done;
    const auto held = std::make_shared<int>(0);
    for (const char name : std::string("abc")) {
        scheduler.runAsync(
            "letters", [&done, held, name] { done += name; },
            [&, name] { heard.push_back(done + "-" + std::string(1, name)); });
    }
    scheduler.finishWork("letters");
    EXPECT_EQ(done, "abc");
    EXPECT_EQ(held.use_count(), 4) << "closures go on the main thread";
    EXPECT_THAT(frame(), ElementsAre("abc-a", "abc-b", "abc-c"));
    EXPECT_EQ(held.use_count(), 1);
}
