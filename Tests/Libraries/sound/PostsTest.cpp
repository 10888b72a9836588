#include <gmock/gmock.h>

#include "Libraries/sound/SoundStage.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct PostsTest : SoundStage {
    PostsTest() {
        bank("Gem",
             "Event\tID\tName\n\t10\tPluck\n\t11\tSlide\n\n"
             "Game Parameter\tID\tName\tPath\tEvents\n\t5\tSpeed\t/Gem/Speed\tPluck,Slide\n\n"
             "Switch Group\tID\tName\tPath\tEvents\n\t6\tGround\t/Gem/Ground\tSlide\n\n"
             "Switch\tID\tName\tGroup\n\t7\tWood\tGround\n\n"
             "State Group\tID\tName\tPath\tEvents\n\t8\tMood\t/Gem/Mood\tPluck\n\n"
             "State\tID\tName\tGroup\n\t9\tCalm\tMood\n");
    }
    void end(uint32_t playingId) {
        FakeEngine::current->finish(playingId);
        frames(2);
    }
};

TEST_F(PostsTest, OneInstanceAtATimeUnlessForced) {
    struct Case {
        bool runs, force;
        int status;
        std::string ended;
    };
    const Case cases[] = {
        {false, false, QWReturn::Posted, "2"},
        {false, true, QWReturn::Forced, "2"},
        {true, false, QWReturn::Refused, "1"},
        {true, true, QWReturn::Forced, "12"},
    };
    for (const Case& one : cases) {
        std::string ended;
        const uint32_t before = FakeEngine::current ? FakeEngine::current->lastPlaying() : 14;
        if (one.runs) wise().postEvent("Pluck", true, [&] { ended += "1"; });
        const QWReturn result = wise().postEvent("Pluck", one.force, [&] { ended += "2"; });
        EXPECT_TRUE(result.valid);
        EXPECT_EQ(result.status, one.status);
        EXPECT_EQ(result.playingId != 0, one.status != QWReturn::Refused);
        EXPECT_EQ(result.eventId, result.playingId ? 10u : 0u);
        for (uint32_t id = before + 1; id <= FakeEngine::current->lastPlaying(); ++id) end(id);
        EXPECT_EQ(ended, one.ended);
    }
}

TEST_F(PostsTest, AnEndMayPostItsOwnEventWithForceOnly) {
    std::vector<int> statuses;
    const QWReturn first = wise().postEvent("Pluck", false, [&] {
        statuses.push_back(wise().postEvent("Pluck", false).status);
        statuses.push_back(wise().postEvent("Pluck", true).status);
    });
    end(first.playingId);
    EXPECT_THAT(statuses, ElementsAre(QWReturn::Refused, QWReturn::Forced));
    end(first.playingId + 1);
    EXPECT_EQ(wise().postEvent("Pluck", false).status, QWReturn::Posted);
}

TEST_F(PostsTest, ARefusedPostBlocksNoLaterOne) {
    wise();
    FakeEngine::current->refuses = true;
    EXPECT_EQ(wise().postEvent("Pluck", false, [] { ADD_FAILURE(); }).playingId, 0u);
    FakeEngine::current->refuses = false;
    EXPECT_EQ(wise().postEvent("Pluck", false).status, QWReturn::Posted);
}

TEST_F(PostsTest, UnknownEventsAreNamedOnceInTheLog) {
    const QWReturn result = wise().postEvent("Nothing", true);
    wise().postEvent("Nothing", true);
    EXPECT_FALSE(result.valid);
    EXPECT_EQ(result.status, QWReturn::Undecided);
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("Nothing")));
}

TEST_F(PostsTest, BanksAreLoadedOnceAndMissingOnesAreNamed) {
    wise().postEvent("Pluck", true);
    wise().postEvent("Slide", true);
    EXPECT_THAT(calls(), ElementsAre("load Gem", "post 10 1", "post 11 1"));

    write("Broken.bnk", "damaged");
    write("Broken.txt", "Event\tID\tName\n\t20\tCrack\n");
    const QWReturn result = wise().postEventByBnk("Broken.bnk", "Crack");
    EXPECT_THAT(result.errors, HasSubstr("Broken.bnk(Bank File Name)同步加载失败\n"));
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("Broken.bnk")));
}

TEST_F(PostsTest, ByBankHandsOutTheMessages) {
    EXPECT_EQ(wise().postEventByBnk("None.bnk", "Pluck").errors, "Error : 找不到文件`None.bnk`!\n");
    EXPECT_EQ(wise().postEventByBnk("Init.bnk", "Pluck").errors, "Warn:不读取Init.txt\nError : 解析失败`Init.bnk`!\n");
    calls();

    const QWReturn result = wise().postEventByBnk("Gem.bnk", "Pluck", {{"Speed", 30}, {"Other", 4}}, true);
    const std::string id = std::to_string(result.playingId);
    EXPECT_THAT(calls(),
                ElementsAre("load Gem", "post 10 1", "parameter Speed 30 of " + id, "parameter Other 4 of " + id));
    EXPECT_THAT(result.warnings, HasSubstr("Tip:Pluck(Event)成功强制生效"));
    EXPECT_EQ(wise().postEventByBnk("Gem.bnk", "Pluck", {}, false).warnings,
              "Tip:Pluck(Event)未生效,因为事件参数`isForce`不允许叠加\n");
}

TEST_F(PostsTest, ASharedParameterStartsNoOtherEvent) {
    const uint32_t id = wise().postEvent("Slide", true).playingId;
    calls();
    wise().setParameterByEvent("Slide", "Speed", 80);
    EXPECT_THAT(calls(), ElementsAre("parameter Speed 80 of " + std::to_string(id)));
    wise().setParameter("Speed", 20);
    EXPECT_THAT(calls(), ElementsAre("parameter Speed 20 on 1"));
}

TEST_F(PostsTest, SwitchesAndStatesPostTheirEvents) {
    EXPECT_FALSE(wise().postEventBySwitch("", true, nullptr));
    EXPECT_FALSE(wise().postEventByState("Wild", true, nullptr));
    EXPECT_THAT(calls(), IsEmpty());
    EXPECT_TRUE(wise().postEventBySwitch("Wood", true, nullptr));
    EXPECT_TRUE(wise().postEventByState("Calm", true, nullptr));
    EXPECT_THAT(calls(), ElementsAre("switch Ground Wood 1", "load Gem", "post 11 1", "state Mood Calm", "post 10 1"));
}

TEST_F(PostsTest, StopsAndPauses) {
    const QWReturn posted = wise().postEvent("Pluck", true);
    const std::string id = std::to_string(posted.playingId);
    calls();
    wise().stop("Pluck");
    wise().stop(posted, 250, QWCurveType::Sine);
    wise().stop(QWReturn());
    wise().stopAllEvent(0.0004f);
    wise().stopAllEvent(0.5f);
    wise().pauseAllEvent(0.1f);
    wise().resumeAllEvent(0);
    EXPECT_THAT(calls(), ElementsAre("stop " + id + " 0 4", "stop " + id + " 250 1", "stop all 1",
                                     "stop " + id + " 500 4", "pause 10 1 100", "resume 10 1 0"));
}

TEST_F(PostsTest, EachVolumeHasItsObject) {
    std::string table = "Event\tID\tName\n";
    for (int i = 0; i < 5; ++i) table += "\t" + std::to_string(100 + i) + "\tE" + std::to_string(i) + "\n";
    bank("Many", table);
    wise();
    const int volumes[] = {50, 50, 30, 100, -20};
    for (int i = 0; i < 5; ++i)
        EXPECT_EQ(wise().setEventVolume("Many.bnk", "E" + std::to_string(i), volumes[i]).status,
                  QWReturn::VolumeStored);
    EXPECT_THAT(calls(),
                ElementsAre("register 2", "volume 2 0.5", "register 3", "volume 3 0.3", "register 4", "volume 4 -0.2"));
    for (int i = 0; i < 5; ++i) wise().postEvent("E" + std::to_string(i), true);
    EXPECT_THAT(calls(),
                ElementsAre("load Many", "post 100 2", "post 101 2", "post 102 3", "post 103 1", "post 104 4"));
    wise().setVolume(-20);
    wise().setVolume(150);
    EXPECT_THAT(calls(), ElementsAre("volume 1 0", "volume 1 1.5"));
    EXPECT_EQ(wise().setEventVolume("Many.bnk", "None", 10).status, QWReturn::VolumeNotStored);
}

TEST_F(PostsTest, ALateEndMakesNoNewFacade) {
    const uint32_t id = wise().postEvent("Pluck", true, [] { ADD_FAILURE(); }).playingId;
    const auto late = FakeEngine::current->takeNotification(id);
    wise().clearAndReset();
    late();
    frames(2);
    EXPECT_FALSE(VornWise::isInitFinish());
}

TEST_F(PostsTest, AnEndMayResetTheFacade) {
    const uint32_t id = wise().postEvent("Pluck", true, [&] { wise().clearAndReset(); }).playingId;
    end(id);
    EXPECT_FALSE(VornWise::isInitFinish());
}

TEST_F(PostsTest, APostCanWaitForItsBank) {
    wise().setAsyncBankLoading(true);
    int ended = 0;
    EXPECT_TRUE(wise().postEvent("Pluck", true, [&] { ++ended; }).valid);
    EXPECT_THAT(calls(), IsEmpty());
    frames(2);
    EXPECT_THAT(calls(), ElementsAre("load Gem", "post 10 1"));
    end(FakeEngine::current->lastPlaying());
    EXPECT_EQ(ended, 1);
}

TEST_F(PostsTest, APositionedEventFollowsItsNode) {
    engine::Node* node = add(engine::Node::create(), "gem", {540, 1040});
    wise();
    frames();
    const unsigned held = node->getReferenceCount();
    int ended = 0;
    wise().post3DEvent("Pluck", node, [&] { ++ended; });
    wise().post3DEvent("Pluck", node, [] { ADD_FAILURE(); });
    EXPECT_EQ(node->getReferenceCount(), held + 1);
    calls();
    node->setPosition(0, 0);
    frames();
    EXPECT_THAT(calls(), ElementsAre("place -540 -1040"));
    end(FakeEngine::current->lastPlaying());
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(node->getReferenceCount(), held);
}

}  // namespace
