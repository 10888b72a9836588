// Times are processor time, but for the closing, and the two sides of a comparison take turns where they can.

#include <filesystem>
#include <fstream>
#include <future>

#include <GLES2/gl2.h>
#include <httplib.h>

#include "../Verdicts.h"
#include "Classes/offers/OffersGame.h"
#include "Support/Game/Living.h"
#include "base/Busy.h"
#include "engine/files/Files.h"
#include "engine/pictures/TextureCache.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidPreloader.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AsyncPost.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidderFactory.h"
#include "hollix_sdk/HolliXClass/HollixAd/VornAdLayerController.h"
#include "host/Table.h"

namespace fs = std::filesystem;
using bench::median, servers::BidPattern;

namespace {

// Adds to the game's fixture a start that is ready for measuring: the units are waited for and the
// log is quiet before the story begins.
struct OffersBench : OffersGame {
    OffersBench() { useNetworks("* fill=0\n"); }

    void startWithAds(const std::function<void()>& story) {
        start([&] {
            waitForUnits();
            waitUntil(12);
            // Lowered only now, so that messages from the start still show, while writing lines
            // doesn't count in the measured frames.
            base::log::setLowest(base::log::Priority::Error);
            story();
        });
    }
    static ad::AdServerBidPreloader& bids() { return *ad::AdServerBidPreloader::getInstance(); }
};

TEST_F(OffersBench, FramesWhileTheServiceHangs) {
    startWithAds([this] {
        std::vector<double> times[2];
        for (int turn = 0; turn < 20; ++turn) {
            // Odd turns hang and even ones don't, so the flag also picks the list: ten turns of 60
            // frames give 600 times for each side.
            const bool hangs = turn % 2;
            const size_t before = servers().requests(BidPattern).size();
            servers().setFault(BidPattern, {hangs ? servers::Fault::Slow : servers::Fault::None, 4});
            bids().startRequest();
            wait(1.5f);
            // Proves that a request has gone out in this turn. Otherwise the hanging side might
            // measure frames in which nothing hangs.
            ASSERT_GT(servers().requests(BidPattern).size(), before);
            // Only the time of this thread counts, since the question is whether the request
            // burdens the thread that plays the frames.
            for (int i = 0; i < 60; ++i)
                times[hangs].push_back(bench::timeOf(CLOCK_THREAD_CPUTIME_ID, [this] { frames(); }));
            // Gives a held-up request time to end, so that it doesn't reach into the plain frames
            // of the next turn.
            wait(4);
        }
        EXPECT_TRUE(bench::withinTimes("a frame while a request hangs", median(times[1]), 1.1, median(times[0])));
    });
}

/// In the real program, which outlives no server. Its last picture tells when it began to close.
TEST_F(OffersBench, ClosingWhileTheServiceHangs) {
    const fs::path place = folder(), game = fs::read_symlink("/proc/self/exe").parent_path() / "game";
    // Servers of its own, as the game runs as a separate program here. The variable hides the
    // fixture's method of the same name.
    servers::Servers servers(place / "servers", {"offers=on"});
    servers.setFault(BidPattern, {servers::Fault::Hang});
    servers.writeContent(engine::builtAssetsFolder(), place / "copy");
    std::ofstream(place / "steps") << "wait 20\npicture last.png\n";
    // The command changes into the folder first, as the data, the content and the steps are given
    // by relative names.
    const std::string command = "cd '" + folder() + "' && '" + game.string() +
                                "' --offscreen --size 108x208 --data . --content copy --steps steps 2>/dev/null";
    ASSERT_EQ(std::system(command.c_str()), 0);
    // From the writing of the last picture until the command has returned, both by the clock of
    // file times.
    const auto closing = fs::file_time_type::clock::now() - fs::last_write_time(place / "last.png");
    // Without a request to the bidding service nothing hung, and the closing time would say
    // nothing.
    ASSERT_FALSE(servers.requests(BidPattern).empty());
    EXPECT_TRUE(bench::atMost("closing while the bidding service hangs",
                              std::chrono::duration<double, std::milli>(closing).count(), 300, "ms"));
}

TEST_F(OffersBench, AThousandPosts) {
    startWithAds([this] {
        const std::string host = servers().address(""), body(1000, ' ');
        // The same 1,000 bytes travel in both directions, so both clients have equal work.
        servers().route("/plain", [&](const auto&) { return servers::Reply{body}; });
        const httplib::Headers packed{{"Accept-Encoding", "deflate, gzip"}};  // as ours asks
        const auto bare = [&] { EXPECT_TRUE(httplib::Client(host).Post("/plain", packed, body, "application/json")); };
        const auto own = [&] {
            // Turns the callback into a wait: get() blocks until the answer is there, so posts
            // follow one another as with the bare client. The value is true when a response came
            // at all, whatever its status.
            std::promise<bool> isAnswered;
            ad::asyncPost(host, "/plain", body, [&](const httplib::Result& result) { isAnswered.set_value(result); });
            EXPECT_TRUE(isAnswered.get_future().get());
        };
        double times[2] = {};
        // Turns alternate, so each side gets 50 turns of 20 posts, which makes 1,000.
        for (int turn = 0; turn < 100; ++turn) {
            const auto twenty = [&] {
                for (int i = 0; i < 20; ++i) turn % 2 ? own() : bare();
                // Run for both sides and inside the measured time, so that work left for the
                // scheduler is counted as well.
                engine::Scheduler::get().update(0);
            };
            // The clock of the whole process, since posts may do their work on other threads. The
            // server's share is in it too, on both sides.
            times[turn % 2] += bench::timeOf(CLOCK_PROCESS_CPUTIME_ID, twenty);
        }
        EXPECT_TRUE(bench::withinTimes("1,000 posts, against the bare client", times[1], 1.5, times[0]));
    });
}

TEST_F(OffersBench, ARoundOfAHundredBidders) {
    /// Online, and takes no time.
    struct Idle : host::Backend {
        std::optional<host::Value> call(const host::Method& method, std::span<const host::Value>) override {
            return method.name == "isNetworkAvailable" ? host::Value(true) : host::Value();
        }
    };
    startWithAds([this] {
        // Kept so that it can be put back at the end. Meanwhile the idle one keeps the cost of the
        // phone's side out of the figures.
        const auto phone = host::backend();
        host::setBackend(std::make_shared<Idle>());
        std::vector<ad::AdBidder*> bidders;
        json::List results;
        for (int i = 0; i < 100; ++i) {
            const char *platforms[] = {"facebook", "admob", "amazon"}, *address = "http://127.0.0.1/?${AUCTION_PRICE}";
            // The first three get the ids inter-bid-m, inter-bid-g and inter-bid-a, and the others
            // unit-3 to unit-99. In the results below those three lose and the other 97 win, so
            // both outcomes are handled in each round.
            const std::string id = i < 3 ? std::string("inter-bid-") + "mga"[i] : "unit-" + std::to_string(i);
            bidders.push_back(ad::AdBidderFactory::getInstance()->getOrCreateAdapter(ad::AdShowType::Interstitial,
                                                                                     platforms[i % 3], id));
            results.push_back(json::Object{{"placement_id", id},
                                           {"status", i < 3 ? "lose" : "win"},
                                           {"bid_price", 1.5},
                                           {"price_ratio", 0.9},
                                           {"bid_adm", "markup"},
                                           {"bid_nurl", address},
                                           {"bid_lurl", address}});
        }
        // Written once before the rounds: the service sends the same text each time, and the
        // yardstick parses it too.
        const std::string answer = json::Value(json::Object{{"results", results}}).toText();
        servers().route(BidPattern, [&](const auto&) { return servers::Reply{answer}; });

        engine::Scheduler& scheduler = engine::Scheduler::get();
        std::vector<double> rounds, texts;
        for (int turn = 0; turn < 31; ++turn) {
            // Back to the first state, or the bidders would still be in the one where the last
            // round left them.
            for (ad::AdBidder* bidder : bidders) bidder->_state = ad::AdBidderState::INIT;
            double round = bench::timeOf(CLOCK_THREAD_CPUTIME_ID, [&] {
                bids().startRequest();
                scheduler.beginFrame();
                scheduler.update(0.11f);
                // The test reports a token for each bidder itself, since the idle backend answers
                // such calls with an empty value.
                for (ad::AdBidder* bidder : bidders) bids().nativeOnGotQueryInfo(bidder->_adapter->_adId, "token");
            });
            // Waiting for the service lies between two measured parts. The second part, the
            // scheduler's step, handles the answer, and the sum of both is the round.
            base::Busy::waitUntilIdle(60);
            rounds.push_back(round + bench::timeOf(CLOCK_THREAD_CPUTIME_ID, [&] { scheduler.update(0); }));
            // Shows that the answer has been worked through to the last bidder, so the measured
            // round was a complete one.
            ASSERT_EQ(bidders.back()->_state, ad::AdBidderState::PRICE_READY);

            const json::Value request = json::parse(servers().requests(BidPattern).back().body);
            // The yardstick is what can't be avoided: writing this very request and parsing this
            // very answer. A limit in multiples of it doesn't depend on how fast the machine is.
            texts.push_back(bench::timeOf(CLOCK_THREAD_CPUTIME_ID, [&] { request.toText(), json::parse(answer); }));
        }
        host::setBackend(phone);
        EXPECT_TRUE(bench::withinTimes("a round of 100 bidders, against writing and parsing", median(rounds), 5,
                                       median(texts)));
    });
}

TEST_F(OffersBench, ThreeHundredHouseAdsOpenQuicklyAndLeaveNothingBehind) {
    // Has to be set before the game starts in startWithAds.
    beginAt(4);
    startWithAds([this] {
        double slowest = 0;
        const auto play = [&](int rounds) {
            for (int round = 0; round < rounds; ++round) {
                askForInterstitial();
                // glFinish waits until the commands have been carried out, so the driver's work on
                // this thread isn't put off beyond the measurement.
                slowest = std::max(slowest, bench::timeOf(CLOCK_THREAD_CPUTIME_ID, [this] { frames(8), glFinish(); }));
                ASSERT_TRUE(sees("house_ad"));
                wait(0.4f);
                // Either of two ads may be open, so the tap goes to the icon that is there.
                tap(sees("kites_icon") ? "kites_icon" : "orchard_icon");
                wait(0.15f);
                tap("btnClose");
                wait(0.3f);
                // Moves the clock ahead by 32 seconds in ten steps, with a frame after each one,
                // so that what depends on time can happen without real waiting.
                for (int step = 0; step < 10; ++step, frames()) base::clock::advance(3.2);
            }
        };
        const auto count = [&] {
            // Lets what is still ending go away first, otherwise it would be counted as left
            // behind.
            wait(5);
            return std::tuple(lastingObjects(),
                              std::ranges::count(engine::TextureCache::get().getCachedTextureInfo(), '\n'),
                              engine::Files::get().getSearchPaths().size());
        };
        // The comma plays before it counts, and early is finished before late begins. So early is
        // the state after 6 ads, when what is loaded once is already there, and late the state
        // after 6 + 294 = 300.
        const auto early = (play(6), count()), late = (play(294), count());
        bench::atMost("objects after 300 house ads, against those after 6", double(std::get<0>(late)),
                      double(std::get<0>(early)));
        // Compares all three figures exactly: objects, lines in the texture cache's list, and
        // search paths. The limit above only shows the first of them with its numbers.
        EXPECT_EQ(late, early);
        // One code of 1 for each of the 300 ads, so none was lost or reported twice.
        EXPECT_EQ(std::ranges::count(codes, 1), 300);
        EXPECT_TRUE(bench::atMost("the slowest opening of a house ad with its list", slowest, 100, "ms"));
    });
}

}  // namespace
