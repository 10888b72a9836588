#include <climits>

#include <gmock/gmock.h>

#include "Support/Game/Game.h"
#include "Support/Sockets.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "engine/events/EventDispatcher.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Application.h"
#include "engine/stage/Director.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "host/Table.h"
#include "net/HttpClient.h"
#include "servers/Servers.h"
#include "system/WareloomSystem.h"

namespace {

using servers::Fault;
using testing::HasSubstr;

constexpr char Configuration[] = "/adsaccount/www/gateway.php?act=105";

struct SdkTest : Game {
    static int stored(const std::string& key) { return HollixPlatform::getIntForKey(key, 0); }
    static WL::wlUserData& player() { return *WL::WareloomSystem::getInstance()->getUserData(); }

    void serveConfiguration(const std::string& configuration) {
        // Captures a copy, so the text stays valid even if the servers are set up after this
        // method has returned.
        useServers([=](servers::Servers& servers) {
            servers.settings().set("configuration", configuration);
            servers.settings().set("ad_version", "7");
        });
    }
    void useFaultyServers(Fault::Kind fault) {
        useServers([=](servers::Servers& servers) {
            // The configuration itself is valid, so that whatever goes wrong comes from the fault
            // alone.
            servers.settings().set("configuration", R"({"ad": {}})");
            servers.setFault(Configuration, {fault});
        });
    }
};

TEST_F(SdkTest, ThePlainGameShowsNoCardAndOpensNoSocket) {
    start([this] {
        winLevel();
        EXPECT_FALSE(sees("host_card"));
        EXPECT_EQ(tests::countSockets(), 0);
        EXPECT_EQ(countLines("nobody answers"), 0);

        // Tests the counter itself: if it didn't rise after a real request, the 0 above would
        // prove nothing.
        net::HttpClient::send({.url = "http://127.0.0.1:1/"});
        settle();
        EXPECT_GT(tests::countSockets(), 0) << "They are not counted.";
    });
}

// ---- The server's configuration

TEST_F(SdkTest, EachStartTellsTheServerWhichConfigurationItHas) {
    serveConfiguration(R"({"ad": {}})");
    const auto expectQuestion = [this](const std::string& adVersion, const std::string& user) {
        settle();
        const auto requests = servers().requests(Configuration);
        ASSERT_EQ(requests.size(), 1u);
        // The data is JSON in percent encoding, where %7B is a brace, %22 a quote, %3A a colon and
        // %2C a comma. Comparing the whole target also fixes the order of the fields, so adding or
        // moving one breaks this test.
        EXPECT_EQ(requests[0].method + " " + requests[0].target(),
                  "GET /adsaccount/www/gateway.php?act=105&data=%7B%22sdkVersion%22%3A%223%22%2C%22appVersion%22%3A%221"
                  "%22%2C%22adVersion%22%3A%22" +
                      adVersion + "%22%2C%22packname%22%3A%22org.example.gems%22%2C%22uid%22%3A%22" + user + "%22%7D");
    };
    start([&] {
        const std::string user = HollixFile::getInstance()->getRandomUUID();
        EXPECT_EQ(user.size(), 50u);
        // The id is random, so the second start can only know it from this file, and it must send
        // the same one.
        base::replaceFile(folder() + "/user", user);
        // Nothing is stored at the first start, hence version "0". The second sends "7", the
        // version that was served with the configuration.
        expectQuestion("0", user);
    });
    start([&] {
        expectQuestion("7", base::readFile(folder() + "/user").value());
        EXPECT_EQ(stored("HollixLoginGameNum"), 2);
    });
}

TEST_F(SdkTest, TheServerCanForceAnUpdate) {
    // The value of "parameters" is a string that holds JSON of its own, which is why its quotes
    // are escaped.
    serveConfiguration(R"({"ad": {}, "parameters": "{\"IFU\": \"1\", \"FUTPN\": \"org.example.gems2\"}"})");
    start([this] {
        ASSERT_TRUE(waitFor("host_card"));
        EXPECT_EQ(text("host_card/title"), "Update required");
        EXPECT_THAT(text("host_card/text"), HasSubstr("org.example.gems2"));
    });
}

TEST_F(SdkTest, AServerThatFailsIsAskedOnceMore) {
    useFaultyServers(Fault::Fail);
    start([this] {
        // Long enough to notice a third request: with 5 seconds between them, requests would come
        // at about 0, 5 and 10 seconds, and only two are allowed.
        wait(12);
        const auto requests = servers().requests(Configuration);
        ASSERT_EQ(requests.size(), 2u);
        EXPECT_NEAR(requests[1].time - requests[0].time, 5, 0.2);
    });
}

TEST_F(SdkTest, NonsenseIsNotStoredAndTheGameGoesOn) {
    // Each fault gets a start of its own. Neither may leave a configuration or a version behind,
    // and play must go on.
    for (const Fault::Kind fault : {Fault::Nonsense, Fault::Endless}) {
        useFaultyServers(fault);
        start([this] {
            wait(1);
            EXPECT_FALSE(servers().requests(Configuration).empty());
            EXPECT_EQ(HollixFile::getServerConfig(), "");
            EXPECT_EQ(HollixFile::getServerConfigAdVersion(), 0);
            EXPECT_EQ(playOn(2), 2);
        });
    }
}

// ---- Time

TEST_F(SdkTest, TheCalibratedClockFollowsTheTimeServer) {
    // The server's clock is 600 seconds ahead, and the calibrated time must differ from the local
    // one by exactly that.
    useServers([](servers::Servers& servers) { servers.settings().set("time_ahead", "600"); });
    start([this] {
        settle();
        EXPECT_EQ(HollixTool::getCalibrateTimestamp() - HollixTool::getCurTimeSec(), 600);
    });
}

TEST_F(SdkTest, TimeInTheBackgroundIsNoPlayTime) {
    start([] {
        // Only the time in the foreground counts: 100 + 50 = 150, without the 3600 spent in the
        // background. The total is read in the next start, so it must also have been saved.
        base::clock::advance(100);
        engine::Application::get()->enterBackground();
        base::clock::advance(3600);
        engine::Application::get()->enterForeground();
        base::clock::advance(50);
    });
    start([] { EXPECT_EQ(stored("HollixGameTotalTimeSec"), 150); });
}

// ---- The phone

TEST_F(SdkTest, WritingToUsBeginsAMail) {
    beginAt(2);
    start([this] {
        tapOnceThere("settings");
        tapOnceThere("support");
        ASSERT_TRUE(waitFor("host_card"));
        EXPECT_THAT(text("host_card/text"), HasSubstr("To: support@gems.example"));
    });
}

TEST_F(SdkTest, AHouseAdCanCoverTheGameAndLinkToTheMaker) {
    useServers([](servers::Servers& servers) { servers.setAppValue("hosts", "web_site", "maker.example"); });
    start([this] {
        wait(2);
        engine::Node* ad = engine::Node::create();
        // The highest possible order puts the node above the rest of the scene, where it can catch
        // the touches.
        engine::Director::get().getRunningScene()->addChild(ad, INT_MAX);
        HollixTool::swallowTouches(ad);
        const std::string before = gems();
        playOn(4);
        // The board is unchanged although playing on was tried, so no touch got through to the
        // gems.
        EXPECT_EQ(gems(), before);

        HollixTool::smartScaleHeightNoContentSize(ad);
        EXPECT_EQ(ad->getScale(), 1);
        engine::Director::get().getView()->setDesignResolutionSize(640, 852, engine::ResolutionPolicy::FixedHeight);
        // The scale is worked out at the time of the call, so it has to be called again after the
        // design size has changed; it then gives 0.75 instead of 1.
        HollixTool::smartScaleHeightNoContentSize(ad);
        EXPECT_FLOAT_EQ(ad->getScale(), 0.75f);

        HollixTool::openHollixCpiUrl();
        ASSERT_TRUE(waitFor("host_card"));
        EXPECT_THAT(text("host_card/text"), HasSubstr("http://maker.example"));
    });
}

TEST_F(SdkTest, TheHostsMessagesAreEvents) {
    start([this] {
        std::string heard;
        // The event carries a pointer to a string. The listener copies the text at once and
        // doesn't keep the pointer.
        engine::EventDispatcher::get().addCustomListener(
            "NetworkOnChange", [&](auto* event) { heard = *static_cast<std::string*>(event->getUserData()); });
        host::entries().ask("common/CallNative", "nativeSendMessage2Cpp", "NetworkOnChange", "1");
        frames();
        EXPECT_EQ(heard, "1");
    });
}

TEST_F(SdkTest, WithoutItsSettingsTheGameSaysSoAndEndsInOrder) {
    beginAt(2);
    leaveOut({"app.txt"});
    start([this] {
        ASSERT_TRUE(waitFor("host_card"));
        EXPECT_EQ(text("host_card/text"), "未能读取app.txt配置文件");
        wait(0.5f);
        // Changes the coins shortly before the game is ended from the card. The second start must
        // find all 70, so this way out may not lose saved data.
        player().setCoin(70);
        player().saveData(60);
        tap("host_card/退出");
        // Ending may take some frames, but no more than 60.
        for (int i = 0; i < 60 && !engine::Director::get().isEnding(); ++i) frames();
        EXPECT_TRUE(engine::Director::get().isEnding());
        EXPECT_EQ(countLines("assertion: 未能读取app.txt配置文件"), 1);
    });
    start([] {
        EXPECT_EQ(player().getLevel(), 2);
        EXPECT_EQ(player().getCoin(), 70);
    });
}

}  // namespace
