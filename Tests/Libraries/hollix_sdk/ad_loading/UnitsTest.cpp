/*
 * Tests single ad units and bidders, below the level of pools and cycles. The first two tests need
 * no launch and check the tables and functions that tie type names, networks and formats together.
 * The others ask a unit or bidder to load, move the clock, send the platform's answers with say()
 * and compare states, callbacks and calls. They follow a load from the queue to time-out and
 * expiry, a bid through its waiting states, and a show to its entry in the statistics.
 */
#include "Support/Sdk/Ads.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthStatistic.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/bridge/AdPlatformUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/GBidRequestIdentifierGenerator.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"

using namespace ad;
using enum AdType;

namespace {

using UnitsTest = Ads;

// Writes down each notice as a word, so that one string shows both the order and the number of
// notices.
struct Listener : AdPreloadListener {
    void onLoadSuccess(AdAdapter*) override { heard += "loaded "; }
    void onLoadFail(AdAdapter*) override { heard += "failed "; }
    void onLoadDelay(AdAdapter*) override { heard += "delayed "; }
    void onLoadTimeout(AdAdapter*) override { heard += "timed-out "; }
    void onExpired(AdAdapter*) override { heard += "expired "; }
    std::string take() { return std::exchange(heard, ""); }

    std::string heard;
};

TEST(AdTypes, FactsFollowFromTheName) {
    ASSERT_EQ(kStringAdTypeMap.size(), 55u);
    EXPECT_EQ(kAdTypePlatformNameMap.size(), 52u);
    // The names are the reference: the predicates must agree with the words in them, so a new type
    // that breaks the naming pattern fails here.
    for (const auto& [name, type] : kStringAdTypeMap) {
        const auto has = [&](const char* word) { return name.find(word) != name.npos; };
        EXPECT_EQ(isAdBidder(type), name.ends_with("_Bid") || name.ends_with("_MAX")) << name;
        EXPECT_EQ(std::tuple(isAdTypeBannerAd(type), isAdTypeVideoAd(type), isAdTypeAdmobAd(type),
                             isAdTypeFacebookAd(type), isAdTypePangleAd(type)),
                  std::tuple(has("Banner"), has("Video"), has("Admob"), has("Facebook"), has("Pangle")))
            << name;
        // Two exceptions to the plain rule: Unity's interstitials are not counted, while Hollix
        // types are.
        EXPECT_EQ(isAdTypeIntersitialAd(type), (has("Interstitial") && !has("Unity")) || has("Hollix")) << name;
    }
    for (const int number : {-1, 0, 101, 999, 1000}) EXPECT_EQ(getAdshowTypeString(AdType(number)), "unknown");
    EXPECT_EQ(getAdshowTypeString(AdType_AppOpenAds_Admob), "inter");
    EXPECT_EQ(getAdPlatform(AdType_Video_Mintegral_Bid), 22);
}

TEST(AdTypes, TheFilesNamesStandForTheirNetworksTypes) {
    const auto check = [](AdType type, AdShowType format, const std::string& name, bool bids) {
        if (type == AdType_Unknown || name == "hollix") return;
        EXPECT_EQ(std::pair(getAdShowTypeByAdType(type), isAdBidder(type)), std::pair(format, bids)) << name;
        EXPECT_TRUE(name == "mintegral" || name.starts_with(kAdTypePlatformNameMap.at(type))) << name;
    };
    std::set<AdType> types;
    // 12 pool names and 9 bidder names in 3 formats make 63 lookups, which the set folds into 52
    // types. Two names that wrongly shared a type would lower that count.
    for (const AdShowType format : {AdShowType::Banner, AdShowType::Interstitial, AdShowType::Video}) {
        for (const char* name : {"admob", "admob_open", "unity", "ironsource", "smaato", "pangle", "fyber", "verve",
                                 "admob_bidding_bind", "applovin_pool", "hollix", "Admob"})
            check(*types.insert(AdAdapterFactory::adTypeForPlatform(format, name)).first, format, name, false);
        for (const char* name :
             {"facebook", "pangle", "admob", "inmobi", "mintegral", "bigo", "chartboost", "amazon", "applovin"})
            check(*types.insert(AdBidderFactory::adTypeForPlatform(format, name)).first, format, name, true);
    }
    EXPECT_EQ(types.size(), 52u) << "All but Vungle's two and AppLovin's plain one.";
}

TEST_F(UnitsTest, RequestsLeaveOneAtATimeEvenAfterALongFrame) {
    launch([this] {
        // Queued requests leave about a second apart. After 60 s pass at once, the next frames()
        // still sends just one: missed turns are not made up, and b waits for its own.
        for (const char* id : {"a", "a", "b"}) AdPlatformUtils::preload(id);
        EXPECT_EQ(play(0.55f), "");
        EXPECT_EQ(play(0.6f), "preload(a)");
        base::clock::advance(60);
        frames();
        EXPECT_EQ(takeCalls(), "preload(a)");
        EXPECT_EQ(play(1), "preload(b)");

        AdConfig::_useSpecialBind = true;
        // Made before the loads, so it is waiting when they go out. c's network does not take it;
        // d's does, and d's second request goes without, because an identifier serves one load.
        const std::string identifier = GBidRequestIdentifierGenerator::generateIdentifier(Video);
        unit("c", Video, "admob").preload();
        for (int i = 0; i < 2; ++i) unit("d", Video, "admob_bidding_bind").preload();
        EXPECT_EQ(play(2), "preload(c) preload(d, " + identifier + ") preload(d)");
    });
}

TEST_F(UnitsTest, AUnitTimesOutLoadsLateAndExpires) {
    launch([this] {
        Listener listener;
        AdAdapter& mute = unit("mute");
        mute.registOnAdLoaded("b", [&] { listener.heard += "b "; });
        // The tag b is taken, so this callback is not entered and "another b" must not be heard.
        // Callbacks run in the order of their tags; when a removes b during a round, b is still
        // called in that round and missing from the next.
        mute.registOnAdLoaded("b", [&] { listener.heard += "another b "; });
        mute.registOnAdLoaded("a", [&] { listener.heard += "a ", mute.unregistOnAdLoaded("b"); });
        mute.preload(&listener);
        mute.scheduleRequestDelayChecker();
        play(30);
        // Asking again restarts the 45 s and keeps the listener, so the time-out falls at 30 + 45
        // = 75 s. At 74.9 s only the delay has been told.
        mute.preload();
        play(44.9f);
        EXPECT_EQ(listener.take(), "delayed ");
        play(0.2f);
        EXPECT_EQ(listener.take(), "timed-out ");

        say("nativeOnAdLoaded", "mute");
        say("nativeOnAdLoaded", "mute");
        say("nativeOnAdLoaded", "nobody");
        EXPECT_EQ(listener.take(), "loaded a b loaded a ");
        // A loaded unit lasts 1200 s. Setting the clock back an hour takes nothing off its age:
        // the request time stays 1199 + 45, and one more second makes 1200 and expires it.
        base::clock::jump(1199);
        EXPECT_TRUE(mute.isReady());
        base::clock::jump(-3600);
        EXPECT_EQ(mute.getRequestTime(), 1199 + 45);
        base::clock::jump(1);
        // isReady() itself finds the expiry and tells the listener at each call, so two calls give
        // two notices.
        EXPECT_FALSE(mute.isReady() || mute.isReady());
        EXPECT_EQ(listener.take() + mute.getStateString(), "expired expired Expired");

        AdAdapter& choosy = unit("mid", Banner, "smaato");
        EXPECT_FALSE(choosy.isCanLoad());
        engine::Settings::get().set("awu_2oi2_ci1", std::string("US"));
        EXPECT_TRUE(choosy.isCanLoad() && !unit("worthless", Video, "pangle").isCanLoad());
    });
}

TEST_F(UnitsTest, ABiddersAnswerCountsByItsTimeAndItsPrice) {
    struct Row {
        float after, price;
        const char* state;
        float kept;
    };
    launch([this] {
        engine::Settings::get().set("awu_2oi2_ci1", std::string("US"));
        AdBidder& picky = bidder("picky");
        // After 40 s without a price the bidder hangs up, and after 140 s it is destructed and
        // back at INIT; a price that comes later is still taken. 3 is accepted and 2.9 turned down
        // without an error, whereas 0, NaN and infinity count as errors. A refused price is kept
        // as 0.
        for (const Row& row : {Row{39, 3, "PRICE_READY", 3},
                               {41, 3, "PRICE_READY", 3},
                               {141, 3, "PRICE_READY", 3},
                               {1, 2.9f, "INIT", 0},
                               {1, 0, "REQUEST_PRICE_ERROR", 0},
                               {1, NAN, "REQUEST_PRICE_ERROR", 0},
                               {1, INFINITY, "REQUEST_PRICE_ERROR", 0}}) {
            SCOPED_TRACE(testing::Message() << row.price << " after " << row.after);
            int answers = 0;
            // One bidder serves all rows, so the state left by the previous row has to go before
            // it is asked again.
            picky._state = AdBidderState::INIT;
            picky.requestPrice([&] { ++answers; });
            picky.requestPrice([] { ADD_FAILURE() << "It was asking already."; });
            seconds(row.after);
            EXPECT_EQ(answers, row.after > 40);
            EXPECT_EQ(picky.getStateString(), row.after < 40    ? "REQUETING_PRICE"
                                              : row.after < 140 ? "HANG_UP"
                                                                : "INIT");
            EXPECT_EQ(takeCalls().ends_with("destructCallback(picky)"), row.after > 140);

            say("nativeCallbackOnPriceReady", "picky", row.price);
            // Longer than the 100 s between hanging up and INIT, so a timer that was still running
            // after the answer would change the state checked next.
            seconds(101);
            EXPECT_EQ(picky.getStateString(), row.state);
            EXPECT_EQ(picky._price, row.kept);
            // Up to 140 s there is one answer: the price or the hang-up, after which a late price
            // is stored in silence. Past 140 s the late price calls back again, which makes two.
            EXPECT_EQ(answers, row.after > 140 ? 2 : 1) << "Only a bidder that hangs knows an answer for late.";
        }
    });
}

TEST_F(UnitsTest, EachShowIsBookedOnce) {
    launch([this] {
        AdConfig::_mediation = "amm";
        AdIdInfo info{"mid", Interstitial};
        AdWorthStatistic::getInstance()->insertValueToMap("mid", info);
        unit("mid", Interstitial, "admob");
        const auto expectBooked = [](int count, float last) {
            EXPECT_EQ(HollixAdStatistics::getInstance()->queryAdShowCount(Interstitial), count);
            // The average over the last 1 show is simply that show's price.
            EXPECT_EQ(ads().getAvgPriceOfAdShow(Interstitial, 1), last) << count;
        };
        const auto show = [&] { say("nativeOnAdShow", "mid"); };
        const auto pay = [&](float price) { say("nativeOnAdmobPaidEvent", "mid", price); };

        // The 7 comes before the show and is dropped. A show waits 3 s for its payment, so the 8
        // at 2.9 s is booked, and the 4 s after it must not book the show again.
        pay(7), show(), seconds(2.9f);
        expectBooked(0, 0);
        pay(8), seconds(4);
        expectBooked(1, 8);
        // With no payment within 3 s the show is booked at mid's own price of 5, and the 9 comes
        // too late.
        show(), seconds(3.1f), pay(9);
        expectBooked(2, 5);
        // The second show closes the first, which is booked without a payment; the 6 goes to the
        // second. The count rises by two.
        show(), show(), pay(6);
        expectBooked(4, 6);
        // A payment of 0 is no price, so the unit's 5 is booked.
        show(), pay(0);
        expectBooked(5, 5);
        // Under this mediation payments are not used: the show is booked at 5 despite the 2.
        AdConfig::_mediation = "ad.json";
        show(), pay(2);
        expectBooked(6, 5);
    });
}

}  // namespace
