/*
 * Checks what the game makes of the servers' answers: the country, the prices of placements, a
 * patch with new rules, and an encrypted price that goes back to a server. A test sets the answers
 * before the launch, then looks at the requests that arrived or at the game's log. The patch is
 * put on the shelf while the game is running, and the encrypted price comes in through a native
 * callback instead of an answer.
 */
#include "Classes/ad_worth/Revenue.h"
#include "Classes/offers/OffersGame.h"
#include "engine/files/Files.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventUtils.h"
#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"
#include "host/Table.h"
#include "servers/Servers.h"
#include "servers/Shelf.h"

namespace {

TEST_F(RevenueTest, ServersTellCountryAndPrices) {
    // A price of 20 for a thousand shows is 0.02 for one. Both launches use this check, and it
    // reports a show directly, without an ad on the screen.
    const auto showsAt20 = [this] {
        ad::AdWorthUtils::getInstance()->hasDisplayPlacement("inter-high", ad::AdType::AdType_Interstitial_Fyber, "");
        EXPECT_EQ(countLines("sendAdjustAdRevenue 0.02 fyber inter-high"), 1);
    };
    useServers([](servers::Servers& servers) { servers.settings().set("ecpm", R"({"a":{"inter-high":20}})"); });
    startAt(0, [&] {
        wait(2);
        EXPECT_EQ(ad::AdWorthUtils::getInstance()->getUserCountry(), "US");
        // The prices are asked for the country ALL, though the player's is known to be US by now.
        EXPECT_EQ(servers().requests("/getecpm.php").at(0).query, "packagename=org.example.gems&country=ALL");
        EXPECT_FALSE(sees("host_card"));
        showsAt20();

        wait(10);
        // Once when the first of many needs it, and once when the ads' strategy has come.
        EXPECT_LE(servers().requests("/adsaccount/www/getCountry.php").size(), 2u);
    });
    // Every request fails from here on, so the second launch can know the price of 20 only from
    // what the first one kept.
    useServers([](servers::Servers& servers) { servers.setFault("*", {servers::Fault::Fail}); });
    startAt(100, showsAt20);
}

TEST_F(RevenueTest, ACountryWithALineBreakIsAskedForConsent) {
    // The line break must not keep DE from being recognised as a country that demands consent.
    useServers([](servers::Servers& servers) { servers.settings().set("country", "DE\n"); });
    startAt(0, [this] { EXPECT_TRUE(waitFor("host_card/Agree")); });
}

TEST_F(RevenueTest, APatchRaisesTheCent) {
    useServers();
    startAt(0, [this] {
        wait(4);
        std::string rules = engine::Files::get().readText(Rules);
        // Ends because the new text doesn't contain the old one. A longer number that begins with
        // 0.01 would be changed as well.
        for (size_t at; (at = rules.find("0.01")) != rules.npos;) rules.replace(at, 4, "0.02");
        base::replaceFile(folder() + "/patch/" + Rules, rules);
        ASSERT_TRUE(servers::Shelf(folder() + "/servers/shelf").addVersion("rules", folder() + "/patch", {}));

        // 0.015 is enough for a cent by the shipped rules but not for the 0.02 of the patched
        // ones, so it shows which rules are in force.
        ad::event::data().addUserOldTotalIAPPrice(0.015f);
        // Queued before the update, this event must still leave, once, after it.
        ad::event::AdWorthEventUtils::getInstance()->setFacebookCustomEventIdxAndValue("waiting", 1);
        HXHotUpdate::HotUpdateController::getInstance()->forceUpdate();
        settle();
        wait(6);
        EXPECT_EQ(countLines("logFacebookCustomEvent waiting 1"), 1);
        // No cent has left by the old rules, and the 0.015 is kept whole for the new ones.
        EXPECT_EQ(countLines(Cent), 0);
        EXPECT_FLOAT_EQ(unsent(), 0.015f);
        // 0.015 and 0.006 make 0.021, which passes 0.02 and sets off the first event with the new
        // value.
        ad::event::data().addUserOldTotalIAPPrice(0.006f);
        EXPECT_LE(secondsUntil("EventUserAdWorthEventAllIn1 8 0.02"), 3 + ThreeFrames);
    });
}

using MetaBidTest = OffersGame;

TEST_F(MetaBidTest, ItsEncryptedPriceGoesToTheLogServerOnceItIsShown) {
    useNetworks("* fill=1\n");
    start([this] {
        waitForUnits();
        host::entries().ask("com/facebook/appevents/a/AdJniHelper", "nativeCallbackOnGotEncryptCPM", "inter-bid-m",
                            "s3cret");
        waitUntil(12);
        // The price is known by now, but it must not be posted before the ad has been shown.
        EXPECT_TRUE(servers().requests("/favr.log").empty());

        askForInterstitial();
        tapOnceThere("host_card/cross");
        wait(4);
        ASSERT_EQ(countLines("host ads: show inter-bid-m"), 1);
        const auto posts = servers().requests("/favr.log");
        ASSERT_EQ(posts.size(), 1u);
        EXPECT_EQ(json::parse(posts[0].body)["cpm"], "s3cret");
        // The price belongs in the body of the post and must not turn up in the game's log.
        EXPECT_EQ(countLines("s3cret"), 0);
    });
}

}  // namespace
