// Times are processor time, and the two sides of a comparison take turns.

#include <GLES2/gl2.h>

#include "../Verdicts.h"
#include "Classes/ads/AdsGame.h"
#include "Support/Allocations.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "base/Texts.h"
#include "engine/drawing/Unseen.h"
#include "engine/nodes/Node.h"
#include "engine/scheduler/JobCount.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/bridge/PreloadLimiter.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdUtilsReader.h"
#include "hollix_sdk/HolliXClass/gateway/HollixNet.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GameToolNet.h"
#include "host/CardView.h"
#include "host/Table.h"

using bench::median, bench::timeOf, engine::Steps;

namespace {

struct AdsBench : AdsGame {
    AdsBench() { leaveOut({"ad_rule.json"}); }

    void startOnTheMap(const std::function<void()>& story) {
        // Set ahead of the launch, so that writing lesser log lines doesn't count in the times.
        beforeLaunch([] { base::log::setLowest(base::log::Priority::Error); });
        beginAt(5);
        start([&] {
            waitForAds();
            // A failed ASSERT only returns from this lambda: the story is left out, and the test
            // has failed.
            ASSERT_TRUE(sees("host_banner"));
            story();
        });
    }
};

/// At rest ads are the banner and its job; without those two, the frame is that of a game with ads off.
TEST_F(AdsBench, AnIdleFrame) {
    setWindow({540, 1040});
    startOnTheMap([this] {
        engine::isScreenUnseen = false;
        const engine::RefPtr<engine::Node> banner = Steps::find("host_banner");
        const void* refresh = ad::AdUtils::shared()->getBannerAdUtils();
        std::vector<double> times[2], allocations[2];
        for (int turn = 0; turn < 200; ++turn) {
            // Odd turns have ads and even ones don't, 100 of each. The flag is also the index into
            // the two arrays: 0 without ads, 1 with them.
            const bool hasAds = turn % 2;
            banner->setVisible(hasAds);
            // Hiding the node wouldn't stop its job, so the job is paused and resumed along with
            // it.
            hasAds ? engine::Scheduler::get().resume(refresh) : engine::Scheduler::get().pause(refresh);
            // Three frames are timed together and divided by 3, while allocations are noted for
            // each frame. The process clock also takes in what other threads of the program do for
            // a frame.
            times[hasAds].push_back(timeOf(CLOCK_PROCESS_CPUTIME_ID,
                                           [&] {
                                               for (int frame = 0; frame < 3; ++frame) {
                                                   const size_t before = tests::countAllocations();
                                                   frames();
                                                   glFinish();  // off-screen, the driver would gather frames
                                                   const size_t made = tests::countAllocations() - before;
                                                   // The count is already taken, so the growth of this
                                                   // vector isn't laid to a frame.
                                                   allocations[hasAds].push_back(double(made));
                                               }
                                           }) /
                                    3);
        }
        EXPECT_TRUE(bench::withinTimes("an idle frame with ads loaded and the banner up", median(times[1]), 1.1,
                                       median(times[0])));
        EXPECT_TRUE(bench::atMost("its allocations", median(allocations[1]), 0));
    });
}

/// Ten pools of thirty units that no other turn has.
std::string makeSection(int turn) {
    json::Object pools;
    json::List names;
    for (const char* name : {"admob", "admob_open", "unity", "ironsource", "pangle", "fyber", "verve",
                             "admob_bidding_bind", "applovin_pool", "hollix"}) {
        json::List units;
        // The turn is part of the name, so nothing kept from an earlier turn can shorten the
        // reading: unit 5 of "admob" in turn 2 is admob/00000002/0005.
        for (int i = 0; i < 30; ++i) units.push_back(base::format("%s/%08d/%04d", name, turn, i));
        // emplace_back returns the new entry, so one step adds the name to the list for the pages
        // and makes it the key of its pool.
        pools[names.emplace_back(name).asText()] =
            json::Object{{"preload_strategy", "Static"}, {"ad_unit_list", units}};
    }
    const json::Object page = {{"ctrl", json::Object{{"level", 4}}}, {"pools", names}};
    return json::Value(json::Object{{"pools", pools}, {"pages", json::Object{{"Before", page}, {"After", page}}}})
        .toText();
}

TEST_F(AdsBench, ReadingThreeHundredUnits) {
    struct Deaf : host::Backend {
        std::optional<host::Value> call(const host::Method&, std::span<const host::Value>) override {
            return host::Value();
        }
    };
    startOnTheMap([] {
        const auto phone = host::backend();
        // Calls to the phone now get an empty value at once, so that the figure is the reader's
        // and not that of the phone's work.
        host::setBackend(std::make_shared<Deaf>());
        std::vector<double> parsing, reading;
        // Nine turns have a true middle, the fifth smallest.
        for (int turn = 0; turn < 9; ++turn) {
            const std::string text = makeSection(turn);
            json::Value section;
            engine::Vector<ad::AdPoolItem> items;
            ad::AdPools pools;
            ad::AdBidders bidders;
            ad::AdPages pages;
            int level = 0;
            parsing.push_back(timeOf(CLOCK_THREAD_CPUTIME_ID, [&] { section = json::parse(text); }));
            // The order matters, as readPageInfo is given the pools and bidders that the two calls
            // before it fill. The containers are declared outside the timed lambda, so taking them
            // down isn't counted.
            reading.push_back(timeOf(CLOCK_THREAD_CPUTIME_ID, [&] {
                ad::AdUtilsReader reader(ad::AdShowType::Interstitial, section);
                reader.readPoolInfo(items, pools);
                reader.readBiddersInfo(bidders);
                reader.readPageInfo(pools, bidders, pages, level);
            }));
            // Ten pools of 30 units. A reader that skipped some would otherwise pass for a fast
            // one.
            EXPECT_EQ(items.size(), 300u);
        }
        // The comparison is done, so the phone that was there before takes over again.
        host::setBackend(phone);
        EXPECT_TRUE(
            bench::withinTimes("reading 300 ad units, against parsing them", median(reading), 10, median(parsing)));
    });
}

/// Without gaps, so that all rounds fit into one day: a new one would change the map.
TEST_F(AdsBench, TenThousandShowsLeaveNothingBehind) {
    changeAsset("ad.json", R"("showGap": 30, "adAnyBlockGap": 20)", R"("showGap": 0)");
    useNetworks("* delay=0");
    startOnTheMap([this] {
        int closed = 0;
        const auto play = [&](int rounds) {
            for (int round = 0; round < rounds; ++round) {
                ad::AdUtils::shared()->getInterstitialUtils()->show(
                    "Before", [&] { ++closed; }, nullptr);
                frames(2);
                // Without a card the cast gives null and the round goes on. `closed` then falls
                // short, which the check for 10,000 finds.
                if (auto* card = dynamic_cast<desktop::CardView*>(Steps::find("host_card"))) card->close(0);
                // The clock moves by 0, 0, 0.65, 0.65 and 0.65, with a frame after each step. That
                // is 1.95 s a round, so over 10,000 rounds these steps add up to 19,500 s, or
                // about 5.4 hours.
                for (int step = 0; step < 5; ++step, frames()) base::clock::advance(step < 2 ? 0 : 0.65);
            }
        };
        // The map's scripts and the banner's refresh come and go, so the fewest of a minute count.
        const auto count = [&] {
            // Without servers, the reports of retention and of the install's source are tried again for hours.
            engine::Scheduler::get().unscheduleAll(HollixNet::getInstance());
            engine::Scheduler::get().unscheduleAll(GameToolNet::getInstance());
            // Starts at the largest value, so that the first frame replaces it. Each of the three
            // then keeps its own least, perhaps from different frames.
            std::array<size_t, 3> fewest{SIZE_MAX, SIZE_MAX, SIZE_MAX};
            for (int frame = 0; frame < 3600; ++frame, frames()) {
                const size_t now[] = {base::Ref::livingObjects(), engine::scheduledJobs,
                                      ad::PreloadLimiter::getInstance()->countTasks()};
                std::ranges::transform(fewest, now, fewest.begin(), std::ranges::min);
            }
            return fewest;
        };
        wait(180);  // for the last job of consent
        // A first ten rounds, so that whatever is made once and then kept is in both counts. What
        // still grows over the next 9,990 shows up as a difference.
        play(10);
        const auto early = count();
        play(9990);
        const auto late = count();

        // Checks that the ads really came and were closed, as rounds that showed nothing would
        // leave nothing behind either.
        EXPECT_EQ(closed, 10'000);
        const std::string names[] = {"living objects", "jobs", "queued requests"};
        for (size_t i = 0; i < std::size(names); ++i)
            EXPECT_TRUE(bench::atMost(names[i] + " after 10,000 ads, against 10", double(late[i]), double(early[i])));
    });
}

}  // namespace
