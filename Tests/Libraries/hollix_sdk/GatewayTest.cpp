/*
 * Drives the SDK's HTTP layer against servers started inside the test, and checks what callers
 * hear and which requests leave. Most tests go through withServers(), which starts the servers,
 * puts their hosts into app.txt and then runs the test's story within one launch. Answers come
 * back through hear, which appends each text to heard. Tests move time on themselves with
 * seconds(), frames() or the clock, so repeats and waits can be counted. The throttle test needs
 * no server: it sets the clock and asks ServerSendController directly.
 */
#include <gmock/gmock.h>

#include "Support/Sdk/Sdk.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/config/HollixServerConfig.h"
#include "hollix_sdk/HolliXClass/gateway/HollixNet.h"
#include "hollix_sdk/HolliXClass/gateway/ServerSendController.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/HollixTime.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "servers/services/Downloads.h"
#include "servers/services/Offers.h"

namespace {

using namespace std::string_literals;
using servers::Fault;
using servers::Reply;
using testing::ElementsAre;

struct GatewayTest : Sdk {
    // Nothing but a test's own std::exchange clears this, so an unexpected extra callback shows up
    // as an extra element in the next comparison.
    std::vector<std::string> heard;
    const HollixNet::Callback hear = [this](const std::string& text) { heard.push_back(text); };

    static HollixNet& net() { return *HollixNet::getInstance(); }

    /// All hosts are set but that of retention.
    void withServers(const std::function<void(servers::Servers&)>& story) {
        // The retention host is blanked before writeContent() makes the copy, and the copy's
        // bin/app.txt then becomes app.txt among the assets, so the order of these steps matters.
        // A failing ASSERT returns from this lambda, which skips the story.
        launch([&] {
            servers::Servers servers(folder() + "/servers");
            servers.setAppValue("hosts", "retention", "");
            asset("bin/app.txt", "version = 3\n");
            ASSERT_TRUE(servers.writeContent(folder() + "/assets", folder() + "/copy"));
            asset("app.txt", *base::readFile(folder() + "/copy/bin/app.txt"));
            story(servers);
        });
    }
};

TEST_F(GatewayTest, WhatCountsAsAnAnswerDependsOnTheAction) {
    withServers([this](servers::Servers& servers) {
        struct Row {
            NET_ACT act;
            Reply reply;
            bool isAccepted;
        };
        // A house-ad action wants a body whose status is the number 1; the text "1", a 0 or a
        // plain "ok" will not do. The behaviour action goes by the HTTP code instead: "ok" passes
        // with the default code but not with 202 or 500.
        for (const Row& row : {
                 Row{NET_ACT_HOUSE_AD_SHOW, {R"({"status":1})"}, true},
                 Row{NET_ACT_HOUSE_AD_SHOW, {R"({"status":"1"})"}, false},
                 Row{NET_ACT_HOUSE_AD_LIST, {R"({"status":0})"}, false},
                 Row{NET_ACT_HOUSE_AD_TRACKING, {"ok"}, false},
                 Row{NET_ACT_BEHAVIOR_USER, {"ok"}, true},
                 Row{NET_ACT_BEHAVIOR_USER, {"ok", 202}, false},
                 Row{NET_ACT_BEHAVIOR_USER, {"ok", 500}, false},
             }) {
            // The reply is put on the addresses of all actions in the table, so a row need not say
            // which one its action uses. The handler copies row, since it stays installed after
            // the loop has moved on.
            for (const char* pattern : {servers::HouseAdListPattern, servers::HouseAdReportPattern,
                                        servers::HouseAdTrackingPattern, "/other/www/wwwroot/gateway.php?act=501"})
                servers.route(pattern, [=](const auto&) { return row.reply; });
            const size_t before = servers.requests().size();
            net().sendHttp(row.act, "a", hear, 3, 1);
            seconds(5);
            EXPECT_THAT(std::exchange(heard, {}), ElementsAre(row.isAccepted ? row.reply.body : "NETWORK_FAIL"));
            // A refused answer is followed by three repeats one second apart, 1 + 3 = 4 requests,
            // and then by a single NETWORK_FAIL; five seconds leave room for that.
            EXPECT_EQ(servers.requests().size() - before, row.isAccepted ? 1u : 4u) << row.reply.body;
        }
    });
}

TEST_F(GatewayTest, APostIsRepeatedAsAPostUntilItArrives) {
    withServers([this](servers::Servers& servers) {
        servers.setFault("*", {Fault::Fail});
        // The s suffix keeps the zero byte and "rest" in the string, so the last check shows that
        // the body ends before the zero. The first request leaves after 2 s and fails, the fault
        // is lifted at 3 s, and the repeat at 4 s arrives.
        net().postDelayTime(NET_ACT_LEVEL_INFO, "act=1&data=[]\0rest"s, hear, 3, 2);
        seconds(3);
        servers.setFault("*", {});
        seconds(7);
        EXPECT_THAT(heard, ElementsAre(R"({"status":1})"));
        const auto requests = servers.requests();
        ASSERT_EQ(requests.size(), 2u);
        EXPECT_NEAR(requests[0].time, Morning + 2, 0.1);
        EXPECT_NEAR(requests[1].time, Morning + 4, 0.2);
        EXPECT_EQ(requests[1].method + " " + requests[1].path + " " + requests[1].body,
                  "POST /vizirudu/selfpush/gameframe/www/wwwroot/gateway.php act=1&data=[]");
    });
}

TEST_F(GatewayTest, WithoutAnAddressThePayloadIsNone) {
    withServers([this](servers::Servers& servers) {
        // The retention host is empty here, so these actions have nowhere to go. The text after
        // the action is payload: although it is a reachable address, no request may arrive there.
        net().sendHttp(NET_ACT_USER_RECORD, servers.address("/any.php"), hear, 0, 5);
        net().sendHttp(NET_ACT_RETENTION_DAILY, servers.address("/any.php"), hear, 1, 5);
        net().post(NET_ACT_RETENTION_REPORT, "", nullptr, 0, 5);
        // Failure is told in a later frame, not from inside sendHttp(). The call without repeats
        // fails first; the one with a single repeat needs five seconds more. The post has no
        // callback and adds nothing to heard.
        EXPECT_TRUE(heard.empty());
        frames();
        EXPECT_THAT(heard, ElementsAre("NETWORK_FAIL"));
        seconds(5.2f);
        EXPECT_THAT(heard, ElementsAre("NETWORK_FAIL", "NETWORK_FAIL"));
        EXPECT_TRUE(servers.requests().empty());
    });
}

TEST_F(GatewayTest, AnAddressIsFetchedOnceAtATime) {
    withServers([this](servers::Servers& servers) {
        const std::string address = offerFile(servers, "ad.zip", "bytes"), path = folder() + "/ad.zip";
        EXPECT_TRUE(net().downloadFile(address, path, hear));
        // Turned away while the first download is under way, and its callback stays silent. Once
        // that download has ended, the same address is accepted again, as the call under
        // Fault::Endless shows.
        EXPECT_FALSE(net().downloadFile(address, path, hear));
        frames(3);
        EXPECT_THAT(std::exchange(heard, {}), ElementsAre("DOWNLOAD_PROGRESS100.00", "DOWNLOAD_SCUESS"));
        EXPECT_EQ(base::readFile(path), "bytes");

        servers.setFault("*", {Fault::Endless});
        EXPECT_TRUE(net().downloadFile(address, path, hear));
        frames(3);
        EXPECT_EQ(heard.front(), "DOWNLOAD_PROGRESS0.00");
        EXPECT_EQ(heard.back(), "DOWNLOAD_FAIL");
    });
}

TEST_F(GatewayTest, OnlyAConfigurationThatDecodesIsTaken) {
    withServers([this](servers::Servers& servers) {
        struct Row {
            json::Object data;
            int version;
            const char* config;
        };
        // The rows build on each other, since version and text stay stored. Without adJson, or
        // with text that is not JSON, the version stays 0. "{}" decodes, so 3 is taken while the
        // stored text stays empty. The fourth row brings no version and keeps 3. A version given
        // as the number 5 is read as 0, and "{}" does not displace the stored text.
        for (const Row& row : {
                 Row{{{"adVersion", "1"}}, 0, ""},
                 Row{{{"adVersion", "2"}, {"adJson", HollixTool::encrypt("{")}}, 0, ""},
                 Row{{{"adVersion", "3"}, {"adJson", HollixTool::encrypt("{}")}}, 3, ""},
                 Row{{{"adJson", HollixTool::encrypt(R"({"ad": [1, 2]})")}}, 3, R"({"ad":[1,2]})"},
                 Row{{{"adVersion", 5}, {"adJson", HollixTool::encrypt("{}")}}, 0, R"({"ad":[1,2]})"},
             }) {
            const Reply reply{json::Value(json::Object{{"data", row.data}}).toText()};
            servers.route("/adsaccount/www/gateway.php?act=105", [=](const auto&) { return reply; });
            HollixServerConfig::getInstance()->requestFromServer();
            frames(2);
            EXPECT_EQ(HollixFile::getServerConfigAdVersion(), row.version) << reply.body;
            EXPECT_EQ(HollixServerConfig::getServerConfig(), row.config);
        }
    });
}

// ---- The time server

TEST_F(GatewayTest, TheTimeIsAskedForOftenUntilItIsKnown) {
    withServers([this](servers::Servers& servers) {
        // Returns the number of time requests since the start, not since the last call.
        const auto ticks = [&](int count) {
            for (int i = 0; i < count; ++i) {
                base::clock::advance(100);
                frames(2);
            }
            return servers.requests("time").size();
        };
        servers.settings().set("time_ahead", "-600");
        servers.setFault("time", {Fault::Fail});
        HollixTime::getInstance()->calibrateTime();
        frames();
        // Set after frames() has let the first request go out, so that one is refused and the
        // second gets the half answer.
        servers.setFault("time", {Fault::CutOff});
        EXPECT_EQ(ticks(1), 2u);
        EXPECT_FALSE(HollixTool::getTimeInfo().isSynced) << "A refusal or half an answer is no time.";

        servers.setFault("time", {});
        EXPECT_EQ(ticks(1), 3u);
        EXPECT_TRUE(HollixTool::getTimeInfo().isSynced);
        // While unsynced, each 100 s step brings a request. Once synced, four steps bring none and
        // the fifth does, so the next request falls between 400 and 500 s later.
        EXPECT_EQ(ticks(4), 3u);
        EXPECT_NEAR(HollixTool::getCalibrateTimestamp() - HollixTool::getCurTimeSec(), -600, 1);
        EXPECT_EQ(ticks(1), 4u);
    });
}

// ---- The throttle

TEST_F(GatewayTest, ReportsGrowRarerWithTheDays) {
    launch([] {
        using Throttle = ServerSendController;
        Throttle& throttle = *Throttle::getInstance();
        struct Row {
            int day, since;
            bool isAllowed;
        };
        // The gap asked for grows with the days since Morning: 10 s is enough on day 2, 299 s is
        // too short on day 3, 300 s is enough on day 5, and day 6 wants 600 s. On day -1 even 9999
        // s do not help.
        for (const Row& row : {Row{-1, 9999, false}, Row{0, 0, true}, Row{2, 10, true}, Row{3, 299, false},
                               Row{5, 300, true}, Row{6, 599, false}, Row{6, 600, true}}) {
            base::clock::step(Morning + row.day * 86400);
            throttle.onSendSuccess(Throttle::SERVER_TYPE_RETAINED);
            base::clock::advance(row.since);
            EXPECT_EQ(throttle.isSendCheckOk(Throttle::SERVER_TYPE_RETAINED), row.isAllowed) << row.day;
            EXPECT_TRUE(throttle.isSendCheckOk(Throttle::SERVER_TYPE_GT_USER));
        }
        throttle.onSendSuccess(Throttle::SERVER_TYPE_RETAINED);
        // The last send now lies in the future. That must not block, or the type would stay shut
        // until the clock had caught up.
        base::clock::jump(-1);
        EXPECT_TRUE(throttle.isSendCheckOk(Throttle::SERVER_TYPE_RETAINED));

        throttle.onSendSuccess(Throttle::SERVER_TYPE_GT_USER);
        // The order matters: a pause while an ad is showing resets nothing, so the first round
        // finds the type still blocked, and the second round frees it.
        for (const bool isAdShowing : {true, false}) {
            ad::AdUtils::shared()->setAdShowing(isAdShowing);
            throttle.resetAllOnPause();
            EXPECT_EQ(throttle.isSendCheckOk(Throttle::SERVER_TYPE_GT_USER), !isAdShowing);
        }
    });
}

}  // namespace
