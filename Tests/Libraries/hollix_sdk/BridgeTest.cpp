#include <thread>

#include "Support/Sdk/Sdk.h"
#include "engine/events/EventDispatcher.h"
#include "engine/stage/Director.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdConditionGameResume.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/config/VornGoogleRemoteConfig.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

namespace {

using namespace HollixSDK;
using namespace std::string_literals;
using Platform = HollixPlatform;

struct BridgeTest : Sdk {
    std::string heard;

    // Takes whatever arguments a callback gets and ignores them, so that one helper fits callbacks
    // of differing types. The word is copied because the callback outlives this call.
    auto hear(std::string word) {
        return [this, word](const auto&...) { heard += word; };
    }
    // Plays the host's answer to loadSnapshot: 12 is the progress and 5000 the time of the last
    // change.
    void answerLoad(bool success, const host::Bytes& data) {
        tell("nativeLoadSnapshotResult", success, "text", "name", "about", int64_t(12), int64_t(5000), data);
    }
};

TEST_F(BridgeTest, ValuesArriveInTheHostsUnits) {
    launch([this] {
        // The delay of 60 seconds reaches the host as 60000 milliseconds, and the extras come out
        // in the order of their keys, though b is given first.
        Platform::scheduleNotification("id", "title", "body", 60, 0, {{"b", "2"}, {"a", "1"}});
        EXPECT_EQ(takeCalls(), R"(scheduleNotification(id, title, body, 60000, 0, {"a":"1","b":"2"}))");
        // The s suffix keeps the zero inside the text, so 3 bytes must arrive; read as a C string
        // it would end after one. The first argument chooses between the plain call and the forced
        // one.
        Platform::saveSnapshot(false, "name", "about", 12, "a\0b"s, 34, 56, nullptr);
        Platform::saveSnapshot(true, "name", "about", 12, "", 34, 56, nullptr);
        EXPECT_EQ(
            takeCalls(),
            "saveSnapshot(name, about, 12, 34, 56, 3 bytes); forceSaveSnapshot(name, about, 12, 34, 56, 0 bytes)");
        // The revenue is divided by 1000 on its way, 2500 becoming 2.5. Of the two events, the one
        // with a number goes to another host function than the one without.
        Platform::sendAdjustAdRevenue(2500, "a", "b", "c");
        Platform::UserLogCustomerEvent("won", 1.5f, {{"z", 1}, {"a", "x"}});
        Platform::UserLogCustomerEvent("won", {});
        EXPECT_EQ(takeCalls(),
                  R"(sendAdjustAdRevenue(2.5, a, b, c); logFacebookCustomEvent(won, 1.5, {"a":"x","z":1}); )"
                  "EventUserLogCustomerEvent(won, {})");
        // The host's fraction of a second is cut off, not rounded up.
        answer("getInstallTime", [] { return 1700000000.9; });
        EXPECT_EQ(Platform::getInstallTime(), 1700000000);
    });
}

TEST_F(BridgeTest, WhatTheHostLacksHasANeutralAnswer) {
    launch([this] {
        EXPECT_EQ(Platform::getIntForKey("none", 7), 7);
        // Without the host function the caller's default of 7 is not used either: the answer is 0.
        lack("getIntForKey");
        EXPECT_EQ(Platform::getIntForKey("none", 7), 0);

        EXPECT_EQ(Platform::getAutoStartGuideText(), "请在系统设置中允许应用自启动");
        // An empty text from the host is an answer like any other and is passed on as it is.
        answer("getAutoStartGuideText", [] { return ""s; });
        EXPECT_EQ(Platform::getAutoStartGuideText(), "");
    });
}

TEST_F(BridgeTest, WhoComesBackFromTheStoreSeesNoAd) {
    launch([this] {
        Platform::showEvaluate();
        EXPECT_TRUE(ad::AdConditionGameResume::shared()->isResumeCanShow());
        // Even where the host lacks the call, going to the market bars the ad on the way back;
        // showEvaluate before it did not.
        lack("showSelfMarket");
        Platform::showSelfMarket();
        EXPECT_FALSE(ad::AdConditionGameResume::shared()->isResumeCanShow());
    });
}

// ---- Answers that come later

TEST_F(BridgeTest, ARequestInsideAnAnswerIsAnsweredToo) {
    launch([this] {
        // Both requests wait for the same kind of answer. The first answer runs the outer
        // callback, which asks again, and the second answer goes to that new request. If the
        // waiting callback were cleared after its run instead of before, the inner request would
        // be lost. The third answer finds nobody waiting.
        Platform::checkGameServiceLoginStatus([this](ThirdPartyLogInResult) {
            Platform::tryGameServiceLogin([this](ThirdPartyLogInResult result) { heard += result.message; });
        });
        for (const char* message : {"signed out", "signed in", "once more"})
            tell("nativeGameServiceLoginStatus", true, message);
        EXPECT_EQ(heard, "") << "It belongs on the main thread.";
        frames();
        EXPECT_EQ(heard, "signed in");
    });
}

TEST_F(BridgeTest, OneAnswerGoesToTheLastWhoAsked) {
    launch([this] {
        Platform::checkNotificationPermission(hear("first"));
        // A new request takes the place of the waiting one, so "first" is not heard.
        Platform::requestNotificationPermission(hear("second"));
        tell("nativeNotificationPermissionResult", true);

        Platform::tryGameServiceLogin(hear("dropped"));
        // For the login status an empty callback replaces the waiting one as well, unlike for
        // loadSnapshot below, where the earlier callback is kept.
        Platform::checkGameServiceLoginStatus(nullptr);
        tell("nativeGameServiceLoginStatus", true, "");
        frames();

        Platform::loadSnapshot("name", hear(", kept"));
        Platform::loadSnapshot("name", nullptr);
        answerLoad(true, {});
        EXPECT_EQ(heard, "second, kept");
    });
}

TEST_F(BridgeTest, ADialogMayBeAnsweredBeforeItsCallReturns) {
    launch([this] {
        answer("showDialog", [this](std::string, std::string, host::Texts buttons) {
            // The answer comes from another thread while showDialog is still running, and join
            // holds the call until it is done. So the callback has to be stored before the host is
            // called, and a lock that the answer needs too must not be held meanwhile, or join
            // would wait forever. Four buttons give 4 - 1 = 3.
            std::thread([&] { tell("nativeDialogCallBack", int(buttons.size()) - 1); }).join();
        });
        Platform::showDialog("", "", {"a", "b", "c", "d"}, [this](int button) { heard += std::to_string(button); });
        // A second answer to the same dialog finds no callback, so heard stays at "3".
        tell("nativeDialogCallBack", 0);
        EXPECT_EQ(heard, "3");
    });
}

TEST_F(BridgeTest, ADialogThatCantBeShownLeavesTheOpenOneItsAnswer) {
    launch([this] {
        Platform::showDialog("", "", {"OK"}, hear("open"));
        lack("showDialog");
        // The failed dialog must not leave its callback behind in place of the open one's, or the
        // answer below would go to the wrong one.
        Platform::showDialog("", "", {"OK"}, hear("never shown"));
        tell("nativeDialogCallBack", 0);
        EXPECT_EQ(heard, "open");
    });
}

TEST_F(BridgeTest, SnapshotsArriveFieldByField) {
    launch([this] {
        Platform::loadSnapshot("", [this](const LoadSnapshotResult& result) { heard = result.toDebugString(); });
        answerLoad(true, {"a\0b"s});
        EXPECT_EQ(heard,
                  "LoadSnapshotResult: success=1, message=text, snapshotName=name, snapshotDescription=about, "
                  "progress=12, lastModifiedTime=5000, data=3");

        SaveSnapshotResult saved;
        Platform::saveSnapshot(false, "", "", 0, "", 0, 0, [&](const SaveSnapshotResult& result) { saved = result; });
        // The host reports success, but the bytes of the conflicting snapshot can't be read, so
        // the result is logged with success 0. The progress of 2 is checked by itself, as the
        // logged data leaves it out.
        tell("nativeSaveSnapshotResult", true, "text", int64_t(1), true, host::Bytes{.isUnreadable = true}, "about",
             int64_t(2), int64_t(3), int64_t(4));
        EXPECT_EQ(saved.onConflictProgress, 2);
        const std::map<std::string, std::string> logged = {
            {"success", "0"},
            {"message", "text"},
            {"savedTime", "1"},
            {"onConflict", "1"},
            {"onConflictDescription", "about"},
            {"onConflictLastModified", "3"},
            {"onConflictPlayedTime", "4"},
        };
        EXPECT_EQ(saved.toLogData(), logged);
    });
}

TEST_F(BridgeTest, NotificationsComeBackInSecondsAndEveryClickIsHeard) {
    launch([this] {
        std::vector<Platform::Notification> found;
        // The leading flag is dropped and the remaining fields build the notification in their
        // order.
        Platform::queryNotification("a", [&](bool, const auto&... fields) { found.emplace_back(fields...); });
        // Milliseconds become whole seconds, cut towards zero: 90500 gives 90 and -1500 gives -1,
        // not -2.
        tell("nativeQueryNotificationResult", true, "a", "title", "body", int64_t(90500), int64_t(-1500), 2);
        Platform::queryAllNotifications([&](const auto& all) { found.insert(found.end(), all.begin(), all.end()); });
        tell("nativeQueryAllNotificationsResult",
             host::Records{{{{"id", "b"}, {"title", "t"}, {"body", "y"}},
                            {{"triggerTime", 1999}, {"repeatInterval", 60000}, {"state", 1}}}});
        // Unlike the requests above, this callback stays after its first use, so both clicks are
        // heard.
        Platform::setNotificationClickedCallback([this](auto& id, auto& extras) { heard += id + extras.at("to"); });
        for (const char* id : {"a", "b"}) tell("nativeOnNotificationClicked", id, host::TextMap{{"to", "map "}});
        frames();
        EXPECT_EQ(found, (decltype(found){{"a", "title", "body", 90, -1, 2}, {"b", "t", "y", 1, 60, 1}}));
        EXPECT_EQ(heard, "amap bmap ");
    });
}

TEST_F(BridgeTest, TheDeviceIdIsAskedForUntilItIsKnown) {
    launch([this] {
        HollixSdk::getInstance()->requestDeviceId();
        EXPECT_EQ(takeCalls(), "requestDeviceId()");
        EXPECT_FALSE(tell<bool>("nativeIsHollixHasDeviceId"));
        std::thread([this] {
            // The empty id that follows must not wipe out the known one.
            for (const char* id : {"device-1", ""}) tell("nativeHollixRequestInterstitialAdMapCallback", id);
            EXPECT_TRUE(tell<bool>("nativeIsHollixHasDeviceId"));
        }).join();
    });
    // What the first launch stored is still there in the second, so the host isn't asked again.
    launch([this] {
        HollixSdk::getInstance()->requestDeviceId();
        EXPECT_EQ(takeCalls(), "");
        EXPECT_EQ(stored("UserDeviceId"), "device-1");
    });
}

TEST_F(BridgeTest, WhatComesBeforeTheStartIsDropped) {
    launch([this] {
        // The listener is there, but the SDK has not been started in this launch, so neither
        // message may get through.
        engine::EventDispatcher::get().addCustomListener("NetworkOnChange", hear("heard without a view"));
        tell("nativeSendMessage2Cpp", "NetworkOnChange", "1");
        tell("nativeHollixInterstitialAdCallback", "closed");
        frames();
        EXPECT_EQ(heard, "");
    });
}

TEST_F(BridgeTest, EachWaiterHearsOfOneFetch) {
    launch([this] {
        const auto endFetch = [this] {
            tell("nativeRemoteConfigFetchComplete");
            frames();
            heard += "|";
        };
        auto* remote = vorngoogle::VornGoogleRemoteConfig::getInstance();
        remote->registeFetchCallBack(hear("a"));
        // This callback asks for another fetch while the waiters of the first are being called. So
        // b belongs to the next round, together with c, and the bars in heard show where each
        // round ended.
        remote->registeFetchCallBack([&] { remote->forchFetchAndActive(hear("b")); });
        endFetch();
        remote->registeFetchCallBack(hear("c"));
        endFetch();
        remote->registeFetchCallBack(hear("d"));
        endFetch();
        EXPECT_EQ(heard, "a|bc|d|");
        EXPECT_EQ(takeCalls(), "remoteConfigFetchAndActivate(); remoteConfigFetchAndActivate()");

        answer("getGoogleRemoteConfigString", [](std::string key) { return key == "ads" ? R"({"gap": 30})"s : ""s; });
        json::Value value;
        // getJson returns the error text, which is empty when all went well. On failure the value
        // is reset to null, so the 30 read before doesn't linger.
        EXPECT_EQ(remote->getJson("ads", value), "");
        EXPECT_EQ(value["gap"], 30);
        EXPECT_NE(remote->getJson("other", value), "");
        EXPECT_TRUE(value.isNull());
    });
}

TEST_F(BridgeTest, OnlyAGraveAssertionIsShownAndItsButtonEndsTheGame) {
    launch([this] {
        HXASSERT(false, "everyday");
        HXASSERT(true, "holds", AssertDialog);
        HXASSERT(false, "silent", AssertSilent);
        HXASSERT(false, "grave", AssertDialog);
        EXPECT_EQ(takeCalls(), R"(showDialog(Assertion failed!, grave, ["退出"]))");
        // The second button doesn't exist in this dialog and ends nothing. Button 0 does end the
        // game, though not before the next frame.
        tell("nativeDialogCallBack", 1);
        frames();
        HXASSERT(false, "graver", AssertDialog);
        tell("nativeDialogCallBack", 0);
        EXPECT_FALSE(engine::Director::get().isEnding());
        frames();
        EXPECT_TRUE(engine::Director::get().isEnding());
        EXPECT_EQ(takeLines("sdk"), "The game ends: graver");
    });
}

}  // namespace
