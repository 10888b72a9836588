/*
 * Follows the worth of shown videos from the booking to the events that report it. Each test is a
 * row of launches on one time line, counted in seconds from the same noon, and a later launch
 * relies on what the earlier ones left behind. The worth is checked twice: as totals in the
 * statistics and as lines in the log, where single cents leave some seconds apart.
 */
#include "Classes/ad_worth/Revenue.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthStatistic.h"

namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

// One player over four launches. Three videos at 14 for a thousand shows are worth 0.014 each,
// 0.042 together: four cents are sent and 0.002 remains.
TEST_F(RevenueTest, ANewPlayersFirstDays) {
    startAt(0, [this] {
        playOn();
        waitForVideo();
        tapOnceThere("double");
        collect();
        EXPECT_THAT(linesWith("ANA_kAdShow "), ElementsAre(HasSubstr(R"("ecpm":14000)")));
        EXPECT_EQ(countLines("host: sendOnAdShowEvent bigo video PropVideo 14"), 1);
        EXPECT_EQ(countLines(R"(host: sendAdjustAdRevenue 0.014 bigo video-bid-a "")"), 1);
        // Twice the 0.014 of the one video; the launch three days later expects the plain 0.014.
        EXPECT_THAT(linesWith("sendTiktokEvent"), ElementsAre("host: sendTiktokEvent gems_revenue 0.028"));

        wait(3);
        EXPECT_EQ(countLines("SendGoogleAnalyticsEventLog gems_cent"), 1);
        EXPECT_EQ(countLines(Cent), 1);
        tapOnceThere("next");

        // 0.004 was left of the first video, so the second makes 0.018: one more cent goes and
        // 0.008 stays.
        seeVideo();
        wait(6);
        EXPECT_EQ(countLines(Cent), 2);
        // With the third video 0.022 is waiting, which is two cents. They leave one after the
        // other, the first about 3 s after the reward and the second within the next 3 s.
        seeVideo();
        EXPECT_LE(secondsUntil(Cent), 3 + ThreeFrames);
        EXPECT_NEAR(secondsUntil(Cent), 3, ThreeFrames);
        wait(3);
        EXPECT_EQ(countLines(Cent), 4);
        // Rounded to millionths, because the float sum of such small amounts isn't exact: 0.002 is
        // 2000.
        EXPECT_FLOAT_EQ(std::round(unsent() * 1e6f), 2000);

        // Stops 6 s short of five minutes of total game time, so the tally must still be missing
        // and then come within 10 s.
        playFor(300 - 6 - ad::event::data().totalGameTimeSec);
        EXPECT_EQ(countLines(Tally), 0);
        EXPECT_LE(secondsUntil(Tally), 10);
        EXPECT_THAT(linesWith(Tally), ElementsAre(AllOf(HasSubstr(R"("v_type":"318")"), HasSubstr(R"("v_count":"3")"),
                                                        HasSubstr(R"("v_value":"42.000")"))));
        // Five more minutes without a new video bring no second tally.
        playFor(310);
        EXPECT_EQ(countLines(Tally), 1);

        for (const int level : {2, 3}) {
            // Asked before each level is entered, so the win of level 2 is also shown to log
            // nothing of level_3.
            EXPECT_EQ(countLines("level_3"), 0) << level;
            enterLevel();
            winLevel();
        }
        wait(9);
        EXPECT_THAT(linesWith("level_3"), ElementsAre("host: logFacebookCustomEvent level_3_01 0 {}"));
        EXPECT_EQ(countLines("ad worth: "), 0);
    });

    // Begins 20 s before midnight UTC. The totals are still there after the kill, and nothing that
    // was sent is sent again; 15 s and 12 s more lead past midnight, where gems_back is due.
    startAt(12 * Hour - 20, [this] {
        EXPECT_EQ(ad::AdWorthStatistic::getInstance()->adWorth_All(), 42);
        EXPECT_EQ(ad::AdWorthStatistic::getInstance()->adShow_All(), 3);
        wait(15);
        for (const char* part : {"gems_", "level_3", Cent, Tally}) EXPECT_EQ(countLines(part), 0) << part;
        wait(12);
        EXPECT_EQ(countLines(Back), 1);
    });
    // A launch a minute after that midnight must not report the return a second time.
    startAt(12 * Hour + 60, [this] {
        wait(7);
        EXPECT_EQ(countLines(Back), 0);
    });

    startAt(3 * Day, [this] {
        seeVideo();
        EXPECT_EQ(countLines(Back), 1);
        EXPECT_THAT(linesWith("sendTiktokEvent"), ElementsAre("host: sendTiktokEvent gems_revenue 0.014"));
    });
}

TEST_F(RevenueTest, AVideoOfflineIsBookedAndItsCentLeavesLater) {
    startAt(0, [this] {
        waitForVideo();
        setHost("network", "off");
        showVideo();
        collect();
        wait(6);
        // The show is booked at its price of 14 although nothing could be sent.
        EXPECT_EQ(ad::AdWorthStatistic::getInstance()->adWorth_All(), 14);
        EXPECT_EQ(countLines("gems_") + countLines(Cent), 0);
        setHost("network", "on");
        // The cent is made up for soon after the network is back, but gems_revenue is not.
        EXPECT_LE(secondsUntil(Cent), 3 + ThreeFrames);
        EXPECT_EQ(countLines("gems_revenue"), 0);
    });
}

TEST_F(RevenueTest, WhatIsQueuedOutlivesAKill) {
    // One shown ad gives three events under these rules. Their log texts are in items, in the
    // order in which they leave.
    setAsset(Rules, R"({"version": "9.2.2", "extras": {"condition_config": {}}, "events": {"1": {
        "sendingTime": ["adShow"], "conditions": {}, "sendPlatform": {
            "facebookCustom": {"name": "Ad Worth"},
            "dynamicFacebookCustom": {"baseName": "Bid", "ecpmField": "", "thresholds": [{"min": -1, "suffix": " Low"}]},
            "facebook": {"idx": 3}}}}})");
    const char* items[] = {"logFacebookCustomEvent Ad Worth 0", "logFacebookCustomEvent Bid Low 0", "AllIn1 3 0"};
    startAt(0, [&] {
        waitForVideo();
        showVideo();
        // The story ends a second later, when the show has been reported but the first event is
        // still waiting.
        wait(1);
        EXPECT_EQ(countLines("sendOnAdShowEvent"), 1);
        EXPECT_EQ(countLines(items[0]), 0);
    });
    startAt(100, [&] {
        // The queue starts again after the launch, and each further event follows its predecessor
        // by 3 s.
        EXPECT_LE(secondsUntil(items[0]), 10);
        for (const char* item : {items[1], items[2]}) EXPECT_NEAR(secondsUntil(item), 3, ThreeFrames);
        // Time enough for a repeated event to show up: each must have left just once.
        wait(6);
        for (const char* item : items) EXPECT_EQ(countLines(item), 1);
    });
}

}  // namespace
