/*
 * Books shows of ad units in a simulated SDK and checks what comes of them: the calls the phone
 * gets, sums by format and network, the user's worth by day, and counts of launches and logins.
 * Units come from `declare` or the bidder factory, shows go through `prices()`, and results are
 * read from `units()` and `data()`. Where a figure has to outlast a restart, one `launch` or `run`
 * writes it and the next reads it, so the order of these blocks matters. Time passes by moving the
 * clock.
 */
#include "Libraries/hollix_sdk/ad_worth/Worth.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidderFactory.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"

namespace {

using enum ad::AdType;
using enum ad::AdShowType;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

struct BookingTest : Worth {
    // The factory keeps the adapter it hands out, so a price set through this reference is there
    // when the same id is shown later.
    static ad::AdBidder& bidder(ad::AdShowType format, const char* network, const char* id) {
        return *ad::AdBidderFactory::getInstance()->getOrCreateAdapter(format, network, id);
    }
};

TEST_F(BookingTest, EachKindOfUnitIsReported) {
    asset("ad_worth.json", R"({"package": "org.example.gems", "prices": {"pool": 2, "max": 3}})");
    run([this] {
        // The units differ in where their price comes from: the bidder itself, the file for "pool"
        // and "max", and nowhere for "house" and "new", which are booked at 0. "new" is not even
        // declared.
        bidder(Banner, "bigo", "bid").setStatisticPrice(14);
        declare("pool", AdType_Banner_Fyber);
        declare("max", AdType_Banner_Applovin_MAX);
        declare("house", AdType_Native_Hollix);
        // This text turns up in the event of "pool", the second row and so `shows[1]`, while the
        // call to the phone leaves its network empty.
        prices().gotNetworkInfo("pool", "by way of another");
        const struct {
            const char* id;
            ad::AdType type;
            const char *name, *calls;
        } rows[] = {
            {"bid", AdType_Banner_Bigo_Bid, "B",
             "sendOnAdShowEvent(bigo, banner, banner, 14); sendAdjustAdRevenue(0.014, bigo, bid, )"},
            {"pool", AdType_Banner_Fyber, "P",
             "sendOnAdShowEvent(, banner, banner, 2); sendAdjustAdRevenue(0.002, fyber, pool, )"},
            {"max", AdType_Banner_Applovin_MAX, "AdType_Banner_Applovin_MAX", "sendOnAdShowEvent(, banner, banner, 3)"},
            {"house", AdType_Native_Hollix, "H",
             "sendOnAdShowEvent(, inter, Unknown, 0); sendAdjustAdRevenue(0, hollix, house, )"},
            {"new", AdType_Video_Mintegral_Bid, "U",
             "sendOnAdShowEvent(, video, Unknown, 0); sendAdjustAdRevenue(0, U, new, )"},
        };
        for (const auto& [id, type, name, calls] : rows) {
            // Emptied before the show, so that what is compared is from this row alone. Prices are
            // per thousand shows: 14 gives a revenue of 14 / 1000 = 0.014.
            takeCalls();
            prices().hasDisplayPlacement(id, type, name);
            EXPECT_EQ(takeCalls(), calls);
        }
        const json::List shows = takeEvents("ANA_kAdShow");
        ASSERT_EQ(shows.size(), 5u);
        EXPECT_THAT(shows[1].toText(), HasSubstr("by way of another"));
        // Three of the rows have banner types, yet both counters stand at 2.
        EXPECT_EQ(HollixAdStatistics::getInstance()->queryAdShowCount(Banner), 2);
        EXPECT_EQ(HollixUserData::getInstance()->getLaunchAdShowCount(int(Banner)), 2);
    });
    launch([] {
        // Read after a restart, so these come from storage: 14 + 2 + 3 + 0 + 0 = 19 over five
        // shows.
        EXPECT_EQ(units().adWorth_All(), 19);
        EXPECT_EQ(units().adShow_All(), 5);
        EXPECT_EQ(ad::AdWorthDataUtils::getInstance()->getUserTotalAdWorthForAdKey("bid"), 14);
        EXPECT_EQ(ad::AdWorthDataUtils::getInstance()->getUserTotalAdShowForKey("house"), 1);
    });
}

TEST_F(BookingTest, ABadPriceIsBookedAsNothing) {
    run([this] {
        declare("v", AdType_Video_Fyber);
        // NAN fails every ordered comparison and infinity passes any lower bound, so one simple
        // range check would not stop all three. Once added, either would spoil a sum for good.
        for (const float price : {-999.f, NAN, INFINITY}) {
            show("v", price);
            EXPECT_THAT(mistakes(), HasSubstr("is booked at 0"));
        }
        show("v", 5);
        EXPECT_EQ(units().adWorth_All(), 5);
        // The three bad shows still count as shows, 3 + 1 = 4, though only the last one adds
        // worth.
        EXPECT_EQ(units().adShow(Video), 4);
        EXPECT_EQ(data().getSumOfTheDailyValue(), 5);
    });
}

TEST_F(BookingTest, OnlyMetasEncryptedPriceGoesToTheLogServer) {
    launch([this] {
        withServers({}, [this] {
            bidder(Video, "facebook", "meta")._encodedPrice = "s3cret";
            bidder(Video, "facebook", "plain");
            bidder(Video, "bigo", "other")._encodedPrice = "other";
            for (const char* id : {"meta", "plain", "other"}) show(id, 1);
            // The posts need some frames to reach the server before its list can be read.
            frames(4);
            const auto posts = servers->requests("/favr.log");
            ASSERT_EQ(posts.size(), 1u);
            EXPECT_EQ(posts[0].method + " " + posts[0].header("content-type"), "POST application/json");
            // Compared as text, so the order of the members counts too.
            EXPECT_EQ(posts[0].body,
                      R"({"cpm": "s3cret", "local_time": 1800000000, "pkg": "org.example.gems", "uuid": ")" +
                          HollixUserData::getRandomUUID() + "\"}");
        });
    });
}

TEST_F(BookingTest, SumsAreTakenByFormatNetworkAndPriority) {
    run([] {
        // a and b agree in type, platform and priority, which is the tie that the Max figures and
        // the map have to settle.
        declare("a", AdType_Interstitial_Admob, 1, "admob");
        declare("b", AdType_Interstitial_Admob, 1, "admob");
        declare("c", AdType_Video_Admob, 0, "admob");
        declare("f", AdType_Interstitial_Facebook_Bid, 0, "facebook");
        declare("h", AdType_Native_Hollix, 0, "hollix");
        for (const auto& [id, times] : {std::pair("a", 1), {"b", 2}, {"c", 4}, {"f", 8}, {"h", 16}})
            show(id, 0.5f, times);
        // This is the fifth show of c and lifts its worth to 4 * 0.5 + 3000000 = 3000002.
        show("c", 3e6f);

        // The shows are a 1, b 2, c 5, f 8 and h 16. Interstitials make 1 + 2 + 8 + 16 = 27, or 11
        // without the house ad; admob makes 1 + 2 + 5 = 8, of which 3 are interstitials. Of the
        // tied a and b, the Max figure is that of a alone. A format without units gives 0.
        EXPECT_THAT((std::vector{units().adShow(Interstitial), units().adShowExceptHollix(Interstitial),
                                 units().adShow("admob"), units().adShow(Interstitial, "admob"),
                                 units().adShow_Max(Interstitial, "admob"), units().adShow_Max(Banner, "admob")}),
                    ElementsAre(27, 11, 8, 3, 1, 0));
        EXPECT_EQ(units().adWorth(Interstitial, "admob"), 1.5f);
        EXPECT_EQ(units().adWorth_Max(Interstitial, "admob"), 0.5f);
        EXPECT_EQ(units().adInterstitialAdWorthType("h", true), 999);
        // Worth is held here in thousandths as an int: 16 * 0.5 * 1000 = 8000 for h, while c would
        // overflow and stops at INT32_MAX. The entry with 2 and 1000 has the figures of b alone,
        // not the sum of a and b.
        EXPECT_THAT(units().statisticMap(), ElementsAre(Pair(11201, 2), Pair(11300, 5), Pair(12200, 16),
                                                        Pair(21201, 1000), Pair(21300, INT32_MAX), Pair(22200, 8000)));
    });
}

TEST_F(BookingTest, InterstitialUnitsFallIntoThreeLevels) {
    launch([] {
        // Digit i is the level of unit i. Eight units split into three at 2, two at 1 and three at
        // 0, and nine into two, three and four.
        const std::map<int, std::string> expected = {
            {1, "1"}, {2, "10"}, {3, "210"}, {8, "22211000"}, {9, "221110000"}, {25, "2222221111111000000000000"}};
        for (const auto& [count, levels] : expected) {
            units().init();
            // The levels below hold although a house ad outranks all the other units.
            declare("house", AdType_Native_Hollix, 99);
            // The negative priority makes unit 0 the highest of the interstitials, so the digits
            // fall from left to right.
            for (int i = 0; i < count; ++i) declare(std::to_string(i), AdType_Interstitial_Fyber, -i);
            std::string found;
            for (int i = 0; i < count; ++i)
                found += std::to_string(units().adInterstitialAdWorthLevel(std::to_string(i)));
            EXPECT_EQ(found, levels);
        }
        // A map is walked in key order, so the 25 units are the ones still declared. Units 19 and
        // 20 both lie in the tail of zeros, but on either side of the twentieth place, and only
        // one of their shows is counted.
        for (const char* id : {"19", "20"}) show(id, 1);
        EXPECT_EQ(units().adInterstitialShowNum(ad::AdWorthLevel::Low), 1);
        EXPECT_EQ(units().adInterstitialShowNum(ad::AdWorthLevel(3)), 0);
    });
}

TEST_F(BookingTest, TheFirstInterstitialsDecideLevelAndAverage) {
    run([] {
        for (int i = 0; i < 3; ++i) declare(std::to_string(i), AdType_Interstitial_Fyber, i);
        show("2", 4, 9);
        show("0", 4, 9);
        // Eighteen shows are not enough for a level; the nineteenth, just below, brings it.
        EXPECT_EQ(data().getUserWorthLevel(), 0);
        show("1", 4);
        EXPECT_EQ(data().getUserWorthLevel(), 2);
        // The first of these is the twentieth show: (19 * 4 + 24) / 20 = 5, the average found
        // after the restart. The second must not enter it, or it would be 124 / 21.
        show("2", 24, 2);
    });
    run([] {
        EXPECT_EQ(data().getUserWorthLevel(), 2);
        EXPECT_EQ(data().interAvgEcpmPre20, 5);
    });
}

TEST_F(BookingTest, TheTallyIsStoredWithEveryChange) {
    // An entry is type, count and value. Those with a missing part or a value that is no number
    // are dropped, and the two sound ones around them survive.
    launch([] { settings().set("adwedu_adshow_info_in_mins", "116_1_2.5,junk,1_2,100_1_x,,118_1_3.000"); });
    run([] {
        data().addAdShowInfoInMins(AdType_Interstitial_Fyber, 10);
        data().addAdShowInfoInMins(AdType_Video_Bigo_Bid, 14);
    });
    run([] {
        // Two entries were stored and two shows added. Type 116 was in both, so it has the count 2
        // and the value 2.5 + 10 = 12.5.
        EXPECT_EQ(data().adShowNumInMins, 4);
        EXPECT_THAT(data().getAdShowInfoInMins(),
                    ElementsAre(Pair("i_count", "2;1"), Pair("i_type", "116;118"), Pair("i_value", "12.500;3.000"),
                                Pair("v_count", "1"), Pair("v_type", "318"), Pair("v_value", "14.000")));
    });
    // The read in the run before emptied the tally, and the emptying was stored as well.
    run([] { EXPECT_TRUE(data().getAdShowInfoInMins().empty()); });
}

TEST_F(BookingTest, TheFirstWeeksWorthIsKeptByDay) {
    // A text that cannot be read must count as no days at all and not block what is booked next.
    launch([] { settings().set("adwdu_daily_worth", "x"); });
    run([] {
        data().addUserOldTotalIAPPrice(7);
        // The purchase of 7 dollars is stored as 7000, but on the first day this figure in dollars
        // is 1.
        EXPECT_EQ(data().getSumOfTheDailyValueComponentsUSD(), 1);
    });
    // Day 8 falls outside the eight places of the stored text and leaves no trace in it.
    for (const int day : {3, 7, 8}) run(day * Day, [] { earn(12.5f); });
    run(9 * Day, [] {
        EXPECT_EQ(settings().getText("adwdu_daily_worth"), "7000*0*0*12.5*0*0*0*12.5");
        // Day 7 has a place in the text but is not part of the sum, which covers days 0 to 6: 7000
        // + 12.5.
        EXPECT_EQ(data().getSumOfTheDailyValue(), 7012.5f);
        EXPECT_EQ(data().getSumOfTheDailyValueComponentsUSD(), 7.0125f);
    });
}

TEST_F(BookingTest, KeyZeroIsCopiedOnce) {
    // The fraction is lost on the way: 12.9 arrives as 12.
    launch([] { settings().set("adwdu_213_oldTotal", 12.9f); });
    for (int i = 0; i < 2; ++i) {
        run([] {
            EXPECT_EQ(settings().getFloat("adwdu_213_oldTotal7"), 12);
            // Cleared only after the check, so that the second pass would notice if the copying
            // were done again.
            data().updataWorthClear(0);
        });
    }
}

TEST_F(BookingTest, ALoginIsAReturnAfterTwentyMinutes) {
    const auto counts = [] { return std::pair(data().getTodayLoginCount(), data().getTodayLaunchCount()); };
    run([&] {
        // One second decides: 1199 away is still the same login, 1200 is a new one. A return is
        // not a launch, so that count stays at 1.
        for (const auto& [away, logins] : {std::pair(1199, 1), {1200, 2}}) {
            data().onPause();
            base::clock::jump(away);
            data().onResume();
            EXPECT_THAT(counts(), Pair(logins, 1));
        }
        data().onPause();
    });
    // The pause began at 1199 + 1200 = 2399, so this start comes 301 seconds later. That adds a
    // launch but no login.
    run(2700, [&] {
        EXPECT_THAT(counts(), Pair(2, 2));
        base::clock::jump(Day);
        // The new day is noticed while frames run, not by the jump of the clock itself, so a long
        // frame has to follow before both counts start again.
        pass(61);
        EXPECT_THAT(counts(), Pair(1, 1));
    });
}

}  // namespace
