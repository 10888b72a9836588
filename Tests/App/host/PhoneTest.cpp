/*
 * Starts the whole game and checks its host side: calls go out by method name through host::call,
 * and answers come back through named entries, which the tests replace to record what arrives. A
 * start is a process of its own, so what must outlive the program is stored in one start and read
 * in the next. Cards need frames to come and go, so their buttons are tapped through choose, and
 * time passes only as frames are run.
 */
#include <thread>

#include <gmock/gmock.h>

#include "Support/Allocations.h"
#include "Support/Game/Game.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "engine/events/EventDispatcher.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Application.h"
#include "engine/stage/Director.h"
#include "host/Phone.h"

using desktop::CallNative;
using desktop::Platform;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct PhoneTest : Game {
    template <class Result = void, class... Arguments>
    static auto ask(const char* method, const Arguments&... arguments) {
        const auto answer = host::call<Result>(Platform, method, arguments...);
        EXPECT_TRUE(answer.found) << method;
        return answer;
    }

    /// Takes an entry's place.
    template <class Function>
    static void listen(const char* entry, Function function) {
        host::entries().answer(CallNative, entry, function);
    }

    // The first settle brings the card to rest before the tap, the second lets the tap take
    // effect, so the next card can be read right after this.
    void choose(const std::string& button) {
        settle();
        tap("host_card/" + button);
        settle();
    }
};

TEST_F(PhoneTest, CardsComeOneAtATimeOverEverySceneAndSwallowTouches) {
    start([this] {
        wait(1);
        std::vector<int> chosen;
        listen("nativeDialogCallBack", [&, main = std::this_thread::get_id()](int button) {
            EXPECT_NE(std::this_thread::get_id(), main);
            chosen.push_back(button);
        });
        int touches = 0;
        auto* fingers = engine::TouchListener::create();
        // The comma counts the touch and then returns false, so the listener claims none. The
        // count stays 0 while cards are up, and the same tap makes it 1 once they are gone, which
        // proves that the listener was able to hear it.
        fingers->onTouchBegan = [&](auto*, auto*) { return ++touches, false; };
        engine::EventDispatcher::get().addListener(fingers, -100000);

        // A choice is reported by its place counted from 0, so 退出 gives 1. The fourth text gets no
        // button.
        ask("showDialog", "Assertion failed!", "未能读取", host::Texts{"one", "退出", "three", "four"});
        engine::Application::showMessageBox("该拼图未解锁", "提示");
        settle();
        EXPECT_EQ(text("host_card/text"), "未能读取");
        EXPECT_FALSE(sees("host_card/four"));
        tap({100, 100});
        engine::Director::get().pushScene(engine::Scene::create());
        choose("退出");
        EXPECT_THAT(chosen, ElementsAre(1));
        EXPECT_EQ(text("host_card/title"), "提示");
        choose("OK");
        EXPECT_THAT(chosen, ElementsAre(1));
        EXPECT_FALSE(sees("host_card"));
        EXPECT_EQ(touches, 0);
        tap({100, 100});
        EXPECT_EQ(touches, 1);
    });
}

TEST_F(PhoneTest, AForcedUpdateHasNoWayPastButTheEnd) {
    start([this] {
        ask("forceUpdateGame", "org.example.next");
        choose("Update");
        EXPECT_THAT(text("host_card/text"), HasSubstr("store would open at org.example.next"));
        choose("OK");
        // OK closes just the note about the store. The update card must be back, as Quit is tapped
        // on it next.
        EXPECT_THAT(text("host_card/text"), HasSubstr("org.example.next"));
        choose("Quit");
        EXPECT_TRUE(engine::Director::get().isEnding());
    });
}

TEST_F(PhoneTest, SettingsChangeAnswersAlsoWhileTheGameRuns) {
    setHost("memory", "200");
    setHost("remote.share", "0.25");
    start([this] {
        EXPECT_EQ(ask<int>("getTotalMemory").value, 200);
        EXPECT_EQ(ask<int>("getAvailableMemory").value, 100);
        EXPECT_EQ(ask<double>("getGoogleRemoteConfigDouble", "share").value, 0.25);
        EXPECT_TRUE(ask<bool>("isNetworkAvailable"));

        std::string heard;
        listen("nativeSendMessage2Cpp", [&](std::string name, std::string data) { heard += name + data; });
        // A change during the run must do two things: send one message to the game and alter what
        // the next question gets.
        setHost("network", "off");
        settle();
        EXPECT_FALSE(ask<bool>("isNetworkAvailable"));
        EXPECT_EQ(heard, "NetworkOnChange0");
    });
}

TEST_F(PhoneTest, ALateAnswerComesWithTheFrameInWhichItIsDue) {
    start([this] {
        std::string order;
        desktop::Phone::get().later(1, [&] { order += "b"; });
        desktop::Phone::get().later(1, [&] { order += "c"; });
        desktop::Phone::get().later(0.5, [&] { order += "a"; });
        // At 60 frames a second, 59 frames are 0.983 s, enough for the call due at 0.5 s and too
        // short for those at 1 s. The 60th makes both due, and they run in the order they were
        // asked for.
        frames(59);
        EXPECT_EQ(order, "a");
        frames(1);
        EXPECT_EQ(order, "abc");
    });
}

TEST_F(PhoneTest, AnIdleFrameAllocatesNothing) {
    start([this] {
        wait(1);
        engine::Director::get().pushScene(engine::Scene::create());  // the first level's hand never rests
        wait(3);
        desktop::Phone::get().later(100, [] {});
        int allocating = 0;
        for (int i = 0; i < 60; ++i) {
            const size_t before = tests::countAllocations();
            frames();
            allocating += tests::countAllocations() != before;
        }
        // The 60 frames are one second, which holds at most four checks 0.3 s apart and one count
        // of play time, so 5 frames.
        EXPECT_LE(allocating, 5) << "only where lives are checked, every 0.3 s, and play time is counted, every 5 s";
    });
}

TEST_F(PhoneTest, KeysOutliveTheProgram) {
    start([] {
        EXPECT_TRUE(ask<std::string>("getStringForKey", "name").isNull);
        EXPECT_EQ(ask<int>("getIntForKey", "count", 7).value, 7);
        // Ten bytes are six for 宝石, the zero and three more. What is read back ends before the
        // zero.
        ask("setStringForKey", "name", std::string("宝石\0 and more", 10));
        ask("setIntForKey", "count", -3);
    });
    start([] {
        EXPECT_EQ(ask<std::string>("getStringForKey", "name").value, "宝石");
        EXPECT_EQ(ask<int>("getIntForKey", "count", 7).value, -3);
    });
}

TEST_F(PhoneTest, AFileIsReadInParts) {
    start([this] {
        const std::string file = folder() + "/baked";
        const auto tail = [&] {
            return host::call<host::Integers>(host::NativeUtils, "getLastTwoIntegers", file).value;
        };
        const auto part = [&](int offset, int length) {
            return host::call<host::Bytes>(host::NativeUtils, "loadData", file, offset, length).value.data;
        };
        EXPECT_THAT(tail(), ElementsAre());
        // The length is given because there are zeros inside: 6 + 4 + 4 = 14 bytes. The lowest
        // byte comes first, so 06 01 00 00 is 0x106 and FE FF FF FF is -2.
        ASSERT_TRUE(base::replaceFile(file, std::string("record\x06\x01\0\0\xFE\xFF\xFF\xFF", 14)));
        EXPECT_THAT(tail(), ElementsAre(0x106, -2));
        EXPECT_EQ(part(2, 3), "cor");
        EXPECT_EQ(part(14, 1), "");
    });
}

TEST_F(PhoneTest, ANotificationComesAtItsTimeUnlessItIsCancelled) {
    start([this] {
        // All three entries add to one text, so the check at the end proves their order as well as
        // their content.
        std::string heard;
        listen("nativeNotificationPermissionResult", [&](bool granted) { heard += granted ? "allowed " : "refused "; });
        listen("nativeQueryAllNotificationsResult", [&](host::Records all) {
            for (const host::Record& each : all) heard += each.text("id") + " ";
        });
        listen("nativeOnNotificationClicked", [&](std::string id, host::TextMap extras) { heard += extras["level"]; });

        ask("checkNotificationPermission");
        ask("requestNotificationPermission");
        choose("Allow");
        // Taken after the permission card, so that the frames spent on it don't shorten the two
        // seconds. The looks at 1.8 s and 2.2 s lie on both sides of the due time.
        const auto soon = base::clock::wallMilliseconds() + 2000;
        for (const char* id : {"gone", "gift"})
            ask("scheduleNotification", id, id, "Come back!", soon, int64_t(0), host::TextMap{{"level", "5"}});
        ask("cancelNotification", "gone");
        ask("queryAllNotifications");
        wait(1.8f);
        EXPECT_FALSE(sees("host_card"));
        wait(0.4f);
        EXPECT_EQ(text("host_card/title"), "gift");
        choose("Open");
        EXPECT_EQ(heard, "refused allowed gift 5");
        EXPECT_FALSE(sees("host_card"));
    });
}

}  // namespace
