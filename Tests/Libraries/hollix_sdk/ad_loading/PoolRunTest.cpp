/*
 * Checks how an AdPoolPreloader run turns the platform's answers into one result per request.
 * Listed replaces a real strategy with a fixed list of keys; begin() gives that list to a new pool
 * and, when the run ends, appends its results and the number of loaded units to ends, as in "110/1
 * ". Tests play time or use say() to send answers early, late or twice, and then read ends with
 * takeEnds().
 */
#include <thread>

#include "Support/Sdk/Ads.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategy.h"

using namespace ad;

namespace {

/// Asks for its keys one after the other, whatever comes of them.
struct Listed : PreloadStrategy {
    bool isNeedSubThread() override { return usesWorker; }
    // Rewinds, so that one strategy can serve several runs. An empty list must leave _hasNext
    // false, since getCurrentAdKey() reads keys[next].
    void start(float) override {
        thread = std::this_thread::get_id();
        next = 0;
        _hasNext = !keys.empty();
    }
    std::string getCurrentAdKey() override { return keys[next]; }
    void onAdPreloadSuccess(const std::string&) override { _hasNext = ++next < keys.size(); }
    void onAdPreloadFailed(const std::string& key) override { onAdPreloadSuccess(key); }

    AdKeys keys;
    size_t next = 0;
    bool usesWorker = false;
    std::thread::id thread;
};

struct PoolRunTest : Ads {
    void begin(const PreloadStrategy::AdKeys& keys, const char* network = "fyber") {
        AdFlowLogHandle::setAdRequestLogMode(true);
        // The pool shares this strategy, so a test with two runs at once has to make a new Listed
        // before the second begin().
        strategy->keys = keys;
        pool = AdPoolPreloader::create(Interstitial, network, strategy.get(), "");
        const auto finished = [=, this](const engine::Vector<AdAdapter>& loaded) {
            ends += log().getAdPlatformRequestInfo(network).requestResults + "/" + std::to_string(loaded.size()) + " ";
        };
        pool->start(0, finished, nullptr);
    }

    static AdFlowLogHandle& log() { return *AdFlowLogHandle::share(Interstitial); }
    /// The results of each run that has ended, and how many units it has loaded.
    std::string takeEnds() { return std::exchange(ends, ""); }

    engine::RefPtr<Listed> strategy = engine::make<Listed>();
    engine::RefPtr<AdPoolPreloader> pool;
    std::string ends;
};

TEST_F(PoolRunTest, EachRequestTakesOneResult) {
    launch([this] {
        begin({"a", "a", "bad"});
        pool->start(
            0, [](const auto&) { ADD_FAILURE() << "A run was under way."; }, nullptr);
        // The second a counts as a success without another call, as the unit is already loaded:
        // three results, one unit.
        EXPECT_EQ(play(2), "preload(a) preload(bad)");
        EXPECT_EQ(takeEnds(), "110/1 ");

        begin({"mute"});
        // The 45 s time-out has by now given the request its 0, so the load that follows adds
        // neither a result nor a unit.
        play(45.05f);
        say("nativeOnAdLoaded", "mute");
        play(1);
        EXPECT_EQ(takeEnds(), "0/0 ") << "late";

        begin({"mute 2", "mute 3"});
        // Five failures make two results: the first comes before "mute 3" is asked for, and the
        // third and fifth repeat an answer already taken.
        for (const char* id : {"mute 3", "mute 2", "mute 2", "mute 3", "mute 3"})
            say("nativeOnAdLoadError", id, false, "");
        play(2);
        EXPECT_EQ(takeEnds(), "00/0 ") << "early and repeated";

        begin({"mute 4"});
        // After this notice the time-out no longer applies, so the run is still waiting after 60
        // s.
        say("onSdkAdContinue", "mute 4");
        play(60);
        EXPECT_TRUE(pool->isPreloading());
        say("nativeOnAdLoaded", "mute 4");
        play(1);
        EXPECT_EQ(takeEnds(), "1/1 ") << "continued";

        begin({"mute 5", "mute 5"});
        say("nativeOnAdLoadError", "mute 5", false, "");
        play(46);
        EXPECT_EQ(takeEnds(), "00/0 ") << "The second request has a time-out of its own.";

        unit("mute 6").show();
        begin({"mute 6"});
        say("onSdkAdContinue", "mute 6");
        say("nativeOnAdLoadError", "mute 6", false, "");
        play(1);
        EXPECT_EQ(takeEnds(), "0/0 ") << "A show that was never answered takes no load's failure.";

        log().getPoolRequestTimeInfo();
        // This unit may not load on pangle: no call is made, yet the request leaves an entry in
        // the times.
        begin({"worthless"}, "pangle");
        EXPECT_EQ(play(1), "");
        EXPECT_EQ(log().getPoolRequestTimeInfo()["pangle"], "-1:0_0;");
    });
}

TEST_F(PoolRunTest, WhoAskedFirstForASharedUnitHearsItsAnswerToo) {
    launch([this] {
        begin({"mute", "bad"});
        // begin() overwrites pool, so the first run is held here.
        const auto first = pool;
        strategy = engine::make<Listed>();
        begin({"mute", "a"}, "verve");
        play(30);
        say("nativeOnAdLoaded", "mute");
        EXPECT_EQ(play(2), "preload(bad) preload(a)");
        EXPECT_EQ(takeEnds(), "10/1 11/2 ");
        // Both runs have ended, and a repeated answer must not revive either.
        say("nativeOnAdLoaded", "mute");
        EXPECT_FALSE(first->isPreloading() || pool->isPreloading());
    });
}

TEST_F(PoolRunTest, AStrategyMayPlanOnAWorker) {
    launch([this] {
        strategy->usesWorker = true;
        begin({"mute"});
        play(46);
        EXPECT_NE(strategy->thread, std::this_thread::get_id());
        EXPECT_EQ(takeEnds(), "0/0 ");

        // This run reports through the third callback and has no first one. The failure below
        // belongs to the earlier run, and mute's load then ends this one.
        pool->start(0, nullptr, [this] { ends = "told"; });
        pool->onLoadFail(&unit("mute"));  // of the last run
        play(1);
        say("nativeOnAdLoaded", "mute");
        EXPECT_EQ(takeEnds(), "told");
    });
}

}  // namespace
