#include "Classes/offers/OffersGame.h"
#include "base/Packing.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"

namespace {

using servers::BidPattern;
using servers::Fault;
using testing::ElementsAre;

struct BidsGame : OffersGame {
    BidsGame() { useNetworks("* fill=1\n"); }

    std::vector<servers::Request> posts() { return servers().requests(BidPattern); }
    json::Value body(size_t post) { return json::parse(posts().at(post).body); }
    /// As "loss/inter-bid-g 102 12.000000": what was filled in.
    std::vector<std::string> notices() {
        std::vector<std::string> all;
        for (const servers::Request& notice : servers().requests(servers::NoticePattern)) {
            all.push_back(notice.path.substr(std::size("/notice")));
            for (const char* name : {"reason", "price", "least", "phase"})
                if (!notice.parameter(name).starts_with('$')) all.back() += " " + notice.parameter(name);
        }
        return all;
    }
};

TEST_F(BidsGame, ThreeNetworksBidAndTheBestIsShown) {
    beginAt(4);
    start([&] {
        waitForUnits();
        waitUntil(12);
        EXPECT_NEAR(timeOf("notifyAddRequestTiming inter-bid-a"), 0, ThreeFrames);
        EXPECT_NEAR(timeOf("notifyAddRequestTiming inter-bid-g"), 0, ThreeFrames);
        EXPECT_NEAR(timeOf("notifyAddRequestTiming inter-bid-m"), 0.1, ThreeFrames);
        ASSERT_EQ(posts().size(), 1u);
        EXPECT_NEAR(time(posts()[0].time), 1.1, ThreeFrames);
        EXPECT_EQ(body(0)["amazon_bid_points"][size_t(0)]["encoded_price_points"], "token-of-inter-bid-a");
        EXPECT_EQ(body(0)["meta_placements"]["buyer_uid"], "token-of-inter-bid-m");
        EXPECT_EQ(body(0)["google_bid_points"][size_t(0)]["timing"], 9);

        EXPECT_THAT(notices(), ElementsAre("loss/inter-bid-g 102 12.000000"));
        const double answered = timeOf("bidNotifyLoss inter-bid-a 12");
        EXPECT_NEAR(answered, time(posts()[0].time), ThreeFrames);
        EXPECT_NEAR(timeOf("preload inter-bid-m") - answered, 0.6, ThreeFrames);
        for (double due = 5.6;
             const char* call : {"preload banner-mid", "preload inter-mid", "preload video-mid",
                                 "bidQueryPrice video-bid-a", "bidQueryPrice video-bid-b", "preload banner-high",
                                 "preload inter-high", "preload video-high", "preload video-bid-a"})
            EXPECT_NEAR(timeOf(call), std::exchange(due, due + 0.6), ThreeFrames) << call;

        waitUntil(answered + 22);
        ASSERT_EQ(posts().size(), 2u);
        EXPECT_NEAR(time(posts()[1].time) - answered, 21, ThreeFrames);
        EXPECT_FALSE(body(1).has("meta_placements"));
        const json::Value expected = json::parse(
            R"({"request_index": 1, "timing_type": 1, "inter_price": 9, "inter_platform": "fyber", "rv_price": 13})");
        for (const auto& [name, value] : expected.asObject()) EXPECT_EQ(body(1)[name], value) << name;
        EXPECT_EQ(notices().back(), "loss/inter-bid-g 102 0.000000");

        winAndContinue();
        while (countLines("host ads: show inter-bid-m") == 0 && time() < 300) frames();
        const size_t before = posts().size();
        ASSERT_TRUE(waitFor("host_card/cross"));
        EXPECT_THAT(notices(), testing::Contains("win/inter-bid-m 12.000000 auction").Times(1));
        tap("host_card/cross");
        wait(4);
        EXPECT_FLOAT_EQ(HollixAdStatistics::getInstance()->getAvgPriceOfAdShow(ad::AdShowType::Interstitial, 9),
                        12.53f);
        EXPECT_EQ(body(before)["timing_type"], 0);

        wait(21);
        const auto all = posts();
        EXPECT_TRUE(std::any_of(all.begin() + before, all.end(),
                                [](const auto& post) { return json::parse(post.body).has("meta_placements"); }));
        EXPECT_EQ(countLines("notifyAddRequestTiming inter-bid-m"), 1);
        for (const char* secret : {"token-of", "markup of", "/notice/"}) EXPECT_EQ(countLines(secret), 0) << secret;
    });
}

TEST_F(BidsGame, AFailingServiceGetsTheSameBytesSixTimes) {
    useOffers([](servers::Servers& servers) { servers.setFault(BidPattern, {Fault::Fail}); });
    start([&] {
        waitForUnits();
        waitUntil(2);
        waitUntil(time(posts().at(0).time) + 82 - ThreeFrames);
        ASSERT_EQ(posts().size(), 6u);
        for (size_t i = 0; const double due : {0, 2, 6, 14, 30, 62}) {
            EXPECT_NEAR(posts()[i].time - posts()[0].time, due, ThreeFrames) << i;
            EXPECT_EQ(posts()[i++].body, posts()[0].body);
        }
        EXPECT_EQ(countLines("notifyAddRequestTiming inter-bid-a"), 1);
        waitUntil(time(posts()[0].time) + 82 + ThreeFrames);
        EXPECT_EQ(countLines("notifyAddRequestTiming inter-bid-a"), 2);
    });
}

TEST_F(BidsGame, ASilentNetworkIsLeftOutAfterFifteenSeconds) {
    useNetworks("* fill=1\ninter-bid-a fault=silent\n");
    start([&] {
        waitForUnits();
        waitUntil(16);
        EXPECT_NEAR(time(posts().at(0).time), 15, ThreeFrames);
        EXPECT_FALSE(body(0).has("amazon_bid_points"));
        EXPECT_TRUE(body(0).has("google_bid_points") && body(0).has("meta_placements"));
    });
}

TEST_F(BidsGame, ABadAnswerCostsOneLineAndNoInterstitial) {
    const servers::Reply bomb{.body = *base::deflate(std::string(9 << 20, ' '), base::Wrapper::Gzip),
                              .type = "application/octet-stream",
                              .headers = {{"Content-Encoding", "gzip"}}};
    const Prepare troubles[] = {
        [](auto& servers) { servers.setFault(BidPattern, {Fault::Nonsense}); },
        [](auto& servers) { servers.setFault(BidPattern, {Fault::Endless}); },
        [&](auto& servers) { servers.route(BidPattern, [&](const auto&) { return bomb; }); },
        [](auto& servers) { servers.setAppValue("s2s_bidding", "vorn_server_host", "ftp://x"); },
    };
    for (const Prepare& trouble : troubles) {
        useOffers(trouble);
        start([&] {
            waitForUnits();
            waitUntil(12);
            EXPECT_THAT(takeComplaints(), testing::SizeIs(1));
            askForInterstitial();
            EXPECT_TRUE(waitFor("host_card/cross"));
        });
    }
}

}  // namespace
