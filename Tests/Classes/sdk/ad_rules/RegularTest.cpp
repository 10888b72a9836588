/*
 * Plays through three starts and checks when an interstitial may come, which rule groups are
 * reported and which video bids win. setBids comes before each start and fixes the offers for it.
 * The later starts depend on what the first one built up.
 */
#include "Rules.h"

namespace {

using testing::ElementsAre;

TEST_F(RulesTest, EachInterstitialEarnsARestAndBidsFarBelowTheirWorthLose) {
    beginAt(4);
    setBids("14", "12");
    start([this] {
        wait(20);
        EXPECT_THAT(groups(), ElementsAre("default:newcomer;plans:everyone"));
        double closed = base::clock::wallSeconds();
        // An ad is due 121 seconds after the last one but not after 60. A refusal doesn't move
        // closed: if an ad closed at 1000, asking at 1060 fails, and the next round still counts
        // from 1000 and succeeds at 1121.
        for (const bool hasRested : {true, false, true, true, false}) {
            playLevel();
            const double next = leaveAt(std::max(closed + (hasRested ? 121 : 60), base::clock::wallSeconds()));
            ASSERT_EQ(next > 0, hasRested);
            if (hasRested)
                closed = next;
            else
                EXPECT_EQ(askForInterstitial(), 5);
        }
        EXPECT_EQ(groups().back(), "default:regular;plans:everyone");

        for (int count = 0; count < 3; ++count) {
            // Each pass waits for one preload more than the last, so no video is asked for before
            // a new one is loading.
            waitUntil([&] { return int(heard("host ads: preload video-bid-a").size()) > count; });
            wait(2);
            hollixSDKObj::getInstance()->showVideo(
                "PropVideo", [] {}, [] {});
            collectVideo();
        }
        waitUntil([this] { return groups().back() == "default:regular;floors:seasoned;plans:everyone"; }, 30);
    });
    setBids("11", "9", "video-high fill=0");
    start([this] {
        playLevel();
        waitUntil([this] { return heard("host ads: bidNotifyLoss ").size() >= 2; });
        // Both bids, 11 and 9, lie below 11.2 and are told that they lost to it. In the next start
        // 11.5 lies above and is shown.
        EXPECT_THAT(heard("host ads: bidNotifyLoss "), ElementsAre("video-bid-a 11.2", "video-bid-b 11.2"));
        wait(3);
        EXPECT_EQ(loads("video"), "mid high");
        tap("double");
        EXPECT_TRUE(waitFor("tip", 1));
        EXPECT_FALSE(sees("host_card"));
        EXPECT_THAT(groups(), ElementsAre());
    });
    setBids("11.5", "9", "video-high fill=0");
    start([this] {
        playLevel();
        waitUntil([this] { return countLines("host ads: preload video-bid-a") > 0; });
        wait(2);
        tap("double");
        collectVideo();
        EXPECT_THAT(heard("host ads: show video"), ElementsAre("-bid-a"));
    });
}

}  // namespace
