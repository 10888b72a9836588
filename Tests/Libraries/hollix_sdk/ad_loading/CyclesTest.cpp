/*
 * Runs whole preload cycles for interstitials and compares the calls that reach the ad platform,
 * in order, as one string. build() makes pools, bidders, an auction and a preloader from lists of
 * names; cycle() starts that preloader and lets time pass, so one launch can go through many
 * setups. The preload_type given to startAs() decides whether pools and bidders run side by side
 * or in turn. Later tests look at prices and stored results, at counters over two launches and at
 * reported events. Names carry behaviour: "b7" bids 7, "mid" is worth 5 and "high" 9, "bad" fails
 * and "mute" gives no answer.
 */
#include "Support/Sdk/Ads.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdUtilsReader.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPreloaderAdmob.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPreloaderTemp.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"

using namespace ad;

namespace {

using Texts = std::vector<std::string>;

struct CyclesTest : Ads {
    /// Makes the interstitials anew, with units that have never loaded. Bidders named "g-…" are plain ones of "admob".
    void build(const std::map<std::string, Texts>& units, const Texts& bids) {
        json::Object pools;
        // The same names come back in later cycles of a launch, and a unit still loaded from
        // before would not be asked for again, hence releaseRes().
        for (const auto& [name, ids] : units) {
            pools[name] = json::Object{{"preload_strategy", "Static"}, {"ad_unit_list", json::Value(ids)}};
            for (const std::string& id : ids) unit(id, Interstitial, name.c_str()).releaseRes();
        }
        engine::Vector<AdPoolItem> items;
        AdPools made;
        AdUtilsReader(Interstitial, json::Object{{"pools", pools}}).readPoolInfo(items, made);

        AdBidders bidders;
        for (const std::string& id : bids) {
            const char* network = id.starts_with("g-") ? "admob" : "bigo";
            AdAdapterFactory::getInstance()->getOrCreateBidderAdapter(
                AdBidderFactory::adTypeForPlatform(Interstitial, network), id, id, network);
            // The bidder may be left in a later state by an earlier cycle, so it is put back
            // before it joins the new auction.
            bidder(id)._state = AdBidderState::INIT;
            bidders[network].push_back(&bidder(id));
        }
        auction = AdAuction::create(Interstitial)->init(made, bidders);
        // Earlier preloaders stay alive in kept until the fixture goes, while auction is replaced
        // by the next build(). cycle() counts on shared() returning the preloader made last.
        kept.push_back(AdPreloader::create(Interstitial)->init(auction.get(), made, bidders));
    }

    static AdPreloader& preloader() { return *AdPreloader::shared(Interstitial); }

    // Returns the calls made within time seconds. Five are enough when everything answers; setups
    // with a mute member pass 39 to 46 to stop just before or after a time-out.
    std::string cycle(const std::map<std::string, Texts>& units, const Texts& bids, float time = 5) {
        build(units, bids);
        preloader().preloadAllAd();
        return play(time);
    }

    void startAs(const char* kind) {
        loadAds({{"global", json::Object{{"showGap", 0}, {"bci", 30}, {"preload_type", kind}}}});
    }
    static bool hasSucceeded() { return HollixUserData::getLastAdRequestStatus(int(Interstitial)) == 1; }

    engine::RefPtr<AdAuction> auction;
    engine::Vector<AdPreloader> kept;
};

TEST_F(CyclesTest, Parallel) {
    launch([this] {
        startAs("parallel");
        // A Static pool asks for its middle unit first, then goes up after a success and down
        // after a failure. So mid leads to high, and bad leads to a; low and b are not asked for.
        // The two pools take turns because they run side by side.
        EXPECT_EQ(cycle({{"fyber", {"low", "mid", "high"}}, {"verve", {"a", "bad", "b"}}}, {}),
                  "preload(mid) preload(bad) preload(high) preload(a)");
        EXPECT_EQ(cycle({}, {"b2", "b7"}), "bidQueryPrice(b2) bidQueryPrice(b7) bidNotifyLoss(b2, 7) preload(b7)");
        // b7 is loaded although high is worth 9: in this mode a dearer pool unit does not shut out
        // the auction's winner.
        EXPECT_EQ(cycle({{"fyber", {"mid", "high"}}}, {"b7"}),
                  "preload(mid) bidQueryPrice(b7) preload(high) preload(b7)");
        // The admob pool waits for the admob bidder's answer. g-none brings no price, so own is
        // loaded; in the next setup g-3 brings one, so the pool is left alone and own stays
        // Unavailable.
        EXPECT_EQ(cycle({{"admob", {"own"}}}, {"b7", "g-none"}),
                  "bidQueryPrice(g-none) bidQueryPrice(b7) preload(own) preload(b7)");
        EXPECT_EQ(cycle({{"admob", {"own"}}}, {"g-3"}), "bidQueryPrice(g-3) preload(g-3)");
        EXPECT_EQ(unit("own").getStateString(), "Unavailable");
        // bid-mute holds the auction open until it hangs up at 40 s: after 39 s b7 is still
        // waiting, and by 41 s it is loaded. The mute pool unit, with its 45 s time-out, does not
        // hold it up.
        EXPECT_EQ(cycle({{"fyber", {"mute"}}}, {"b7", "bid-mute"}, 39),
                  "preload(mute) bidQueryPrice(b7) bidQueryPrice(bid-mute)");
        EXPECT_EQ(play(2), "preload(b7)");
    });
}

TEST_F(CyclesTest, Serial) {
    launch([this] {
        startAs("serial");
        EXPECT_EQ(cycle({{"fyber", {"low", "mid", "high"}}}, {}), "preload(mid) preload(high)");
        EXPECT_EQ(cycle({}, {"b2", "b7"}), "bidQueryPrice(b2) bidQueryPrice(b7) bidNotifyLoss(b2, 7) preload(b7)");
        // In series the bidders are asked after the pool has finished. high is worth more than
        // b7's bid, so b7 is told that it lost and is not loaded.
        EXPECT_EQ(cycle({{"fyber", {"mid", "high"}}}, {"b7"}),
                  "preload(mid) preload(high) bidQueryPrice(b7) bidNotifyLoss(b7, 0)");
        // With an admob bidder, prices are asked for before the admob pool starts. b7's load still
        // waits for the pool, here until "mute own" times out at 45 s.
        EXPECT_EQ(cycle({{"admob", {"mute own"}}}, {"b7", "g-none"}, 45),
                  "bidQueryPrice(g-none) bidQueryPrice(b7) preload(mute own)");
        EXPECT_EQ(play(2), "preload(b7)");
        // Without an admob bidder even the price question waits for the time-out.
        EXPECT_EQ(cycle({{"fyber", {"mute"}}}, {"b7"}, 45), "preload(mute)");
        EXPECT_EQ(play(2), "bidQueryPrice(b7) preload(b7)");
    });
}

TEST_F(CyclesTest, WaitingForAdmob) {
    launch([this] {
        startAs("parallel_and_auction_by_admob");
        EXPECT_EQ(cycle({{"fyber", {"low", "mid", "high"}}}, {}), "preload(mid) preload(high)");
        EXPECT_EQ(cycle({}, {"b2", "b7"}), "bidQueryPrice(b2) bidQueryPrice(b7) bidNotifyLoss(b2, 7) preload(b7)");
        // The price is asked for while the pool is loading, as in parallel, yet the decision falls
        // after high has loaded, so b7 loses as in series.
        EXPECT_EQ(cycle({{"fyber", {"mid", "high"}}}, {"b7"}),
                  "preload(mid) bidQueryPrice(b7) preload(high) bidNotifyLoss(b7, 0)");
        // Unlike in the two tests above, own does not wait for g-none's answer.
        EXPECT_EQ(cycle({{"admob", {"own"}}, {"fyber", {"mute"}}}, {"b7", "g-none"}, 46),
                  "preload(own) preload(mute) bidQueryPrice(g-none) bidQueryPrice(b7) preload(b7)");
        // b7's price is known early, but its load waits until the admob unit has timed out at 45
        // s.
        EXPECT_EQ(cycle({{"admob", {"mute own"}}}, {"b7"}, 45), "preload(mute own) bidQueryPrice(b7)");
        EXPECT_EQ(play(2), "preload(b7)");
        // With 100 as the available memory the cycle makes no call at all, neither to the pool nor
        // to the bidder.
        answer("getAvailableMemory", [] { return 100; });
        EXPECT_EQ(cycle({{"fyber", {"mid"}}}, {"b7"}), "");
    });
}

TEST_F(CyclesTest, Auctions) {
    writeRules(
        R"({"BoundPrice": [{"target": {"adId": "dear7"}, "type": "ActiveDayFix", "value": [{"activeDay": 0, "bound": 8}]}]})");
    launch([this] {
        startAs("serial");
        // Only the ending is compared, so price questions and the pool's own loads need not be
        // spelt out. An empty list of units becomes an empty map, not a pool without units.
        const auto expect = [this](const Texts& units, const Texts& bids, const char* ending, bool succeeds) {
            const std::string calls =
                cycle(units.empty() ? std::map<std::string, Texts>() : std::map<std::string, Texts>{{"fyber", units}},
                      bids, 45);
            EXPECT_THAT(calls, testing::EndsWith(ending));
            EXPECT_EQ(hasSucceeded(), succeeds) << ending;
        };
        // Equal bids still have one winner: a7 is loaded, and b7 hears the price 7 it lost to. In
        // the next row nobody wins: dear7 bids 7, below its bound of 8, and both bidders hear 8.
        expect({}, {"b7", "a7"}, "bidNotifyLoss(b7, 7) preload(a7)", true);
        expect({}, {"dear7", "b2"}, "bidNotifyLoss(dear7, 8) bidNotifyLoss(b2, 8)", false);
        expect({"high"}, {"b7", "b2"}, "bidNotifyLoss(b7, 0) bidNotifyLoss(b2, 0)", true);
        EXPECT_EQ(HollixUserData::getLastAdPreloadSuccessEcpm(int(Interstitial)), 9);
        // mid has loaded, yet the cycle counts as failed, because bad7 won the auction and its
        // load fails.
        expect({"mid"}, {"bad7"}, "preload(bad7)", false);
        expect({"mid"}, {"b7"}, "preload(b7)", true);
        // b7 has beaten mid, so its notice price is mid's 5, while its own price stays 7.
        EXPECT_EQ(bidder("b7")._noticePrice, 5);
        EXPECT_EQ(preloader().getNowMaxPriceAdWithPlatform("bigo"), 7);
        expect({}, {"mute7"}, "preload(mute7)", false);

        EXPECT_EQ(std::tuple(AdAuction::getStatisticPrice(0), AdAuction::getStatisticPrice(0.5f),
                             AdAuction::getStatisticPrice(1000)),
                  std::tuple(0.03f, 0.54f, 89.02f));
    });
}

TEST_F(CyclesTest, OfflineOneRetryWaitsAndCyclesAreCountedOverLaunches) {
    launch([this] {
        loadAds({{"interstitials", section({"bad"})}});
        setOnline(false);
        preloader().preloadAllAd();
        EXPECT_EQ(play(100), "");
        // The first call has left one retry waiting, and this one neither adds another nor brings
        // it forward. After 100 + 79 = 179 s nothing has been asked for; by 289 s bad has been
        // asked for once, though the device is still offline.
        preloader().preloadAllAd();
        EXPECT_EQ(play(79), "");
        EXPECT_EQ(play(110), "preload(bad)");
        // Compare "3_1_2" in the next launch: the first number goes on over launches, the second
        // starts again, and the third rises from 1 to 2.
        EXPECT_EQ(preloader().getOtherIdx(), "2_2_1");
        ads().onPause();
    });
    // b2 falls out by its id and the videos by their format, so only b7 is left to ask.
    writeRules(R"({"StopPreload": {"adId": ["b2"], "adShowType": ["VIDEO"]}})");
    launch([this] {
        startAds({{"interstitials", section({}, {"b2", "b7"})}, {"videos", section({"mid"})}});
        EXPECT_EQ(play(8), "bidQueryPrice(b7) preload(b7)");
        EXPECT_EQ(preloader().getOtherIdx(), "3_1_2");
    });
}

TEST_F(CyclesTest, ReportsTellOfACycle) {
    asset("sdk_event.json",
          R"({"activated": {"Ad_Request_Start": true, "ANA_kVornAdRequestEnd": true, "RequestTime": true,
                                              "CurrentAdPoolInfo": true, "OnPause": true, "BeforeLevelEndAdRequest": true}})");
    launch([this] {
        AdFlowLogHandle::setFlowLogMode(true);
        AdFlowLogHandle::setAdRequestLogMode(true);
        loadAds({{"interstitials", section({"low", "mid", "bad"}, {"b7"}, "page", {{"level", 9}})}});
        const json::Value end = takeEvents("ANA_kVornAdRequestEnd").at(0);
        // The pool asked for mid, which loaded, and then for bad, which failed: its results read
        // "10".
        EXPECT_EQ(end["info_channel_1"], "fyber;0.0000;[];[];10;0;0");
        EXPECT_EQ(end["pos"].asText() + end["req_idx"].asText(), "inter1");
        EXPECT_EQ(takeEvents("CurrentAdPoolInfo").at(0)["vornctm_ad_info_0"], "116;mid;5.00");

        std::map<std::string, std::string> times;
        for (const json::Value& event : takeEvents("RequestTime"))
            times[event["vornctm_type"].asText()] = event["vornctm_fyber"].asText() + event["vornctm_bigo"].asText();
        // The dot leaves one character of the measured time open. After the underscore comes the
        // result: 1 for mid, 0 for bad.
        EXPECT_THAT(times["pool"], testing::MatchesRegex("1:._1;2:._0;"));
        EXPECT_THAT(times["bid_request"] + times["bid_preload"], testing::MatchesRegex("1:._1;1:._1;"));

        // Empties the events, so that .at(0) below finds those of the second cycle.
        takeEvents();
        ads().preloadAllAdWithPageCheckFalse();
        EXPECT_EQ(takeEvents("Ad_Request_Start").at(0)["vornctm_loaded_ad_0"], "118_1,116_1,");
        EXPECT_THAT(takeEvents("BeforeLevelEndAdRequest").at(0)["vornctm_flow_0"].asText(),
                    testing::StartsWith("1_118_1*5_116_1*2_118_1*A_118_1_7.000*A_116_1_5.000*6_116_2*5_118_1"));
        ads().onPause();
        EXPECT_EQ(takeEvents("OnPause").size(), 3u);

        AdFlowLogHandle& log = *AdFlowLogHandle::share(Video);
        for (int i = 0; i < 200; ++i) log.addAdStateInfo("", AdType(1000), AdFlowLogState::Shown);
        // This call hands out the 200 entries in six chunks and leaves the log empty for the next
        // one.
        const Texts chunks = log.getAdFlowInfo(true);
        ASSERT_EQ(chunks.size(), 6u);
        EXPECT_EQ(chunks[5].size(), 98u);
        EXPECT_THAT(log.getAdFlowInfo(false), testing::IsEmpty());
        const RequestInfo record{0.42f, 5, 1, "10", {3, 5, 7}, {5, 7}, {0.5f, 12}};
        EXPECT_EQ(record.formatInfo2String() + record.formatFeatures(), "0.4200;[3,5,7];[5,7];10;5;1[0.5,12]");
    });
}

}  // namespace
