/*
 * Makes ad networks, players' answers and settings go wrong, and checks that the game always gets
 * on. Faults of the networks are written per unit through useNetworks, the country comes from the
 * servers through liveIn, and broken settings replace an asset; each must be in place before
 * start. The tests then bracket the time limits with a check shortly before and one shortly after.
 * Whether ads have begun at all is read from the number of registered units.
 */
#include "Classes/ads/AdsGame.h"
#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapterFactory.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "sdk/hollixSDKObj.h"
#include "servers/Servers.h"

namespace {

struct FaultsTest : AdsGame {
    void liveIn(const std::string& country) {
        useServers([=](servers::Servers& servers) { servers.settings().set("country", country); });
    }

    // A unit writes one such line when it is registered. The sample has 11 units, so 22 would mean
    // that they were registered twice.
    int countUnits() const { return countLines("host ads: init "); }
};

TEST_F(FaultsTest, SilentNetworksTimeOutAndTheGamePlaysOn) {
    useNetworks("* fault=silent");
    start([this] {
        secondsUntil("init banner-low");
        ad::AdAdapter* unit = ad::AdAdapterFactory::getInstance()->getAdapter("video-mid");
        // The moment of registration is taken when the lambda is made, so since() counts from
        // there however often it is called.
        const auto since = [registered = base::clock::monotonicSeconds()] {
            return base::clock::monotonicSeconds() - registered;
        };
        double timedOut = 0;
        unit->registOnRequestTimeout("test", [&] { timedOut = since(); });
        // One second more than the limit of 50 s, so the handler has run by now and timedOut is
        // set.
        wait(51);
        EXPECT_NEAR(timedOut, 50, ThreeFrames);
        secondsUntil("preload video-low");
        // After the timeout the next request follows in 1.8 s; one silent unit doesn't hold up the
        // rest.
        EXPECT_NEAR(since() - timedOut, 1.8, ThreeFrames);
        // The waits so far come to about 142 s after the registration, so the 145 s lie well
        // within the 20 s that secondsUntil watches.
        wait(90);
        secondsUntil("destructCallback");
        EXPECT_NEAR(since(), 145, ThreeFrames);
        EXPECT_EQ(countLines("destructCallback video-bid-"), 2);

        playOn();
        // With no video to show, the player gets the tip at once and can still go on.
        tapOnceThere("double");
        EXPECT_TRUE(waitFor("tip", 0.2f));
        tapOnceThere("next");
        EXPECT_TRUE(waitFor("play"));
    });
}

TEST_F(FaultsTest, AShowThatFailsBlocksNoOther) {
    useNetworks("inter-high fault=show\ninter-mid price=much\ninter-low\n");
    beginAt(5);
    start([this] {
        waitForAds();
        // The unreadable price and the line without a setting are left out, but their units stay:
        // inter-mid is shown below.
        EXPECT_EQ(countLines("of the networks is left out"), 2);
        int code = 0;
        const auto ask = [&] {
            hollixSDKObj::getInstance()->showADBefore([&](const auto& result) { code = result.code; });
        };
        ask();
        EXPECT_FALSE(waitFor("host_card", 0.2f));
        // A show that fails is answered with 6 and puts no card on the screen; the next request
        // takes another unit and ends with 1 once it is closed.
        EXPECT_EQ(code, 6);
        ask();
        ASSERT_TRUE(waitFor("host_card/cross"));
        EXPECT_EQ(text("host_card/unit"), "inter-mid");
        tap("host_card/cross");
        frames(3);
        EXPECT_EQ(code, 1);
    });
}

TEST_F(FaultsTest, AnInterstitialWhoseCloseIsLostEndsThreeSecondsAfterItHasGone) {
    useNetworks("* fault=lost");
    beginAt(5);
    start([this] {
        waitForAds();
        int code = 0;
        hollixSDKObj::getInstance()->showADBefore([&](const auto& result) { code = result.code; });
        ASSERT_TRUE(waitFor("host_card/cross"));
        // Neither a minute away nor ten seconds after it may end an ad that is still open.
        stayAway(60);
        wait(10);
        EXPECT_EQ(code, 0) << "It is still on the screen.";
        tap("host_card/cross");
        // The limit of 3 s counts from the moment the card has gone: nothing after 2.8 s, the code
        // 6 after 3.1 s.
        wait(2.8f);
        EXPECT_EQ(code, 0) << "Its end may be on the way.";
        wait(0.3f);
        EXPECT_EQ(code, 6);
    });
}

TEST_F(FaultsTest, AVideoWhoseCloseIsLostGivesWayOnceThePlayerIsBack) {
    useNetworks("video-bid-a fault=lost\nvideo-bid-b fault=twice\nvideo-high fault=stray\n");
    start([this] {
        waitForAds();
        playOn();
        tapOnceThere("double");
        ASSERT_TRUE(waitFor("host_card/cross", 1));
        tap("host_card/cross");
        // The close was never reported, so there is no tip, and the video still counts as running:
        // the next tap opens none.
        EXPECT_FALSE(waitFor("tip", 1));
        tap("double");
        EXPECT_FALSE(waitFor("host_card", 1));
        // Leaving the game and coming back frees the way for another video.
        stayAway();
        wait(3);
        tap("double");
        watchVideo();
        wait(3);
        // The reward is doubled once, in spite of the units set to report twice or out of turn.
        EXPECT_EQ(text("count1") + " " + text("count2"), "200 20");
    });
}

TEST_F(FaultsTest, ConsentIsAskedOnceWhereTheCountryDemandsIt) {
    liveIn("DE");
    start([this] {
        ASSERT_TRUE(waitFor("host_card/Refuse", 1));
        // Longer than the 10 s after which units are registered without a country, so it is the
        // open card that holds them back.
        wait(12);
        EXPECT_EQ(countUnits(), 0);
        // A refusal starts the ads just as consent does.
        tap("host_card/Refuse");
        frames(3);
        EXPECT_EQ(countUnits(), 11);
        EXPECT_FALSE(sees("host_card"));
    });
    start([this] {
        // The answer is kept: the second launch asks nothing and registers at once.
        EXPECT_FALSE(waitFor("host_card", 1));
        EXPECT_EQ(countUnits(), 11);
        ASSERT_TRUE(HollixSdk::getInstance()->isPrivacySettingsButtonEnabled());
        HollixSdk::getInstance()->showGDPRPrivacySettings();
        tapOnceThere("host_card/Agree");
        frames(3);
        // A changed answer must not register the units a second time.
        EXPECT_EQ(countUnits(), 11);
    });
}

TEST_F(FaultsTest, TheFirstOpenOutlastsALongLookAtTheCard) {
    liveIn("DE");
    setHost("advertising_id_delay", "123");
    start([this] {
        constexpr char FirstOpen[] = "/pagead/*?app_event_type=first_open";
        // The advertising id is held back for 123 s. At 122 s no first_open has been sent; at 125
        // s there must be exactly one.
        wait(120);
        tap("host_card/Agree");
        wait(2);
        EXPECT_EQ(servers().requests(FirstOpen).size(), 0u);
        wait(3);
        EXPECT_EQ(servers().requests(FirstOpen).size(), 1u);
    });
}

TEST_F(FaultsTest, AnUnansweredCardIsPassedAfterThreeMinutes) {
    liveIn("DE");
    start([this] {
        // Half a second before and half a second after the three minutes.
        wait(179.5f);
        EXPECT_TRUE(sees("host_card/Agree"));
        EXPECT_EQ(countUnits(), 0);
        wait(1);
        EXPECT_EQ(countUnits(), 11);
    });
}

TEST_F(FaultsTest, ElsewhereAdsStartWithTheCountry) {
    liveIn("US");
    start([this] {
        // A known country without a duty to ask saves the wait of 10 s.
        settle();
        frames(3);
        EXPECT_EQ(countUnits(), 11);
        EXPECT_FALSE(sees("host_card"));
    });
}

TEST_F(FaultsTest, SwitchedOffNoUnitIsRegistered) {
    changeAsset("appGrps.json", R"("ad_enabled": "1")", R"("ad_enabled": "0")");
    changeAsset("ad.json", "bigo", "applovin");
    start([this] {
        // Long enough that the units would be registered if ads were switched on.
        wait(16);
        EXPECT_EQ(countLines("ads before consent"), 1);
        EXPECT_EQ(countUnits(), 0);
    });
}

TEST_F(FaultsTest, AnAdFileThatIsCutOffCostsDialogs) {
    setAsset("ad.json", R"({"package": "org.example.gems", "ad": {"glo)");
    start([this] {
        wait(16);
        // The dialog names the file that could not be read.
        EXPECT_EQ(text("host_card/text"), "配置文件读取错误(ad.json)");
        EXPECT_EQ(countUnits(), 0);
    });
}

}  // namespace
