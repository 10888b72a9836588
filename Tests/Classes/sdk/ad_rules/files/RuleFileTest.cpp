/*
 * Swaps ad_rule.json for other rules or for broken text and watches whether the next interstitial
 * still comes.
 */
#include "../Rules.h"
#include "base/SafeFile.h"
#include "servers/Shelf.h"

namespace {

TEST_F(RulesTest, AHotUpdateStopsTheNextInterstitial) {
    beginAt(4);
    setBids("14", "12");
    useQuietServers();
    start([this] {
        playLevel();
        ASSERT_GT(leaveAt(base::clock::wallSeconds()), 0);
        base::replaceFile(folder() + "/patch/ad_rule.json", R"({"groups": [{"name": "calm", "ruleSets": ["none"]}],
            "ruleSet": {"none": {"StopPreload": {"adShowType": ["INTERSTITIAL"]}}}})");
        ASSERT_TRUE(servers::Shelf(folder() + "/servers/shelf").addVersion("rules", folder() + "/patch", {}));
        // The new rules reach the shelf while the game runs, so the player has to go away and come
        // back before their group can appear.
        stayAway(1300);
        waitUntil([this] { return groups().back() == "default:calm"; }, 5);
        EXPECT_EQ(askForInterstitial(), 5);
    });
}

TEST_F(RulesTest, ARuleFileThatIsCutOffCostsALine) {
    beginAt(4);
    setBids("14", "12");
    // The text stops inside a key and cannot be parsed, yet the interstitial must come and the log
    // gets one line.
    setAsset("ad_rule.json", R"({"version": "1", "gro)");
    start([this] {
        wait(20);
        playLevel();
        EXPECT_GT(leaveAt(base::clock::wallSeconds()), 0);
        EXPECT_EQ(countLines("ad rules: ad_rule.json"), 1);
    });
}

}  // namespace
