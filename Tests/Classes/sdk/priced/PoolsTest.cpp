/*
 * Runs the priced ad pools against scripted networks and compares the order of their requests with
 * the reports they send afterwards. Most checks wait for a format's report first, because its
 * cycle of requests is complete by then.
 */
#include "Priced.h"
#include "base/Clock.h"

namespace {

using testing::ElementsAre;
using testing::StartsWith;

TEST_F(PricedTest, EachPoolSearchesInItsOwnWay) {
    start([this] {
        const json::Value inter = waitForReport("inter"), video = waitForReport("video");
        waitForReport("banner");
        EXPECT_EQ(loads("video"), "4 6");
        EXPECT_EQ(video["info_channel_1"], "admob;0.0000;[0,1,2,3,4,5];[3,5];11;5;1");
        EXPECT_EQ(loads("unity"), "12 10 2");
        const json::Value grouping = events("Ad_Request_Analytics_Grouping").at(0);
        EXPECT_EQ(grouping["vornctm_involved_layers"], "12,10,2");
        EXPECT_EQ(grouping["vornctm_request_result"], "success");
        EXPECT_EQ(loads("banner"), "10 7 8");
        EXPECT_EQ(events("Ad_Request_Analytics_Combination").at(0)["vornctm_involved_layer_status"], "0,1,0");
        EXPECT_EQ(loads("fyber"), "6 9 7 8");
        EXPECT_EQ(loads("smaato"), "");

        const json::List ladder = listIn(inter["info_channel_1"]), requested = listIn(inter["info_channel_1"], 1);
        ASSERT_EQ(ladder.size(), 7u);
        for (size_t i = 1; i < ladder.size(); ++i) EXPECT_LT(ladder[i - 1].asInt(), ladder[i].asInt());
        ASSERT_EQ(requested.size(), 3u);
        // The search starts in the middle of the ladder: of seven rungs that is index 3, with
        // three below and three above. It needed three requests.
        EXPECT_EQ(requested[0], ladder[3]);
        EXPECT_EQ(listIn(inter["info_feature_1"]).size(), 12u);
        EXPECT_EQ(inter["model_ver"], "1");
        EXPECT_EQ(countLines("Algorithm_Error") + countLines("ad rules: "), 0);

        playOn();
        tapOnceThere("double");
        collectVideo();
        EXPECT_THAT(heard("host ads: show "), ElementsAre("video-6"));
        waitForReport("video", 1);
        // Showing video-6 empties a place in the pool, so a new cycle follows, and unity's earlier
        // requests 12, 10 and 2 are joined by 6.
        EXPECT_EQ(loads("unity"), "12 10 2 6");
    });
}

TEST_F(PricedTest, WithoutAnyFillTheLastLayerIsAskedForEverMoreRarely) {
    setHost("networks", "* fill=1 delay=1 pays=0");
    start([this] {
        const auto waitForRequest = [this](int count) {
            // The limit of 70 s must exceed the longest gap measured here, 1 + 64 + 0.3 = 65.3 s.
            waitUntil([&] { return countLines("preload unity-2") == count; }, 70);
            return base::clock::monotonicSeconds();
        };
        for (int count = 1; count < 6; ++count) waitForRequest(count);
        const double before = waitForRequest(6);
        // The answer takes 1 s, and the next request waits up to 0.6 s for its turn.
        EXPECT_NEAR(waitForRequest(7) - before, 1 + 64 + 0.3, 0.6);
        winLevel();
    });
}

// The two cases differ: an empty admob model is reported as an error and the search begins at 11,
// while a missing unity model shortens the features from 12 to 11 without any error.
TEST_F(PricedTest, ABadModelLeavesTheFallbackAndAMissingOneTheParameters) {
    setAsset("dynamic_ad/xgb_inter_admob.txt", "");
    start([this] {
        waitForReport("inter");
        EXPECT_THAT(loads("inter"), StartsWith("11 "));
        EXPECT_EQ(events("Algorithm_Error_RC").at(0)["vornctm_error"], "Init Failed.");
    });
    leaveOut({"dynamic_ad/xgb_inter_unity.txt"});
    start([this] {
        EXPECT_EQ(listIn(waitForReport("inter")["info_feature_1"]).size(), 11u);
        EXPECT_EQ(countLines("Algorithm_Error"), 0);
    });
}

}  // namespace
