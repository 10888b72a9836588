/*
 * Delays the remote settings so that the pools first work with the models on the disk, then
 * follows the change to newer ones. A pool shows which model it used in its next report, so the
 * tests start a new preload after the version has changed.
 */
#include "../Priced.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"

namespace {

TEST_F(PricedTest, NewModelsComeWhileTheGameRuns) {
    setHost("remote_delay", "40");
    useQuietServers();
    start([this] {
        EXPECT_EQ(waitForReport("inter")["model_ver"], "1");
        waitForReport("banner");
        EXPECT_EQ(loads("banner"), "4 7 10 8");
        // Measured from the files on the disk, apart from the running pools, so a greater sum
        // later proves that the model itself was replaced.
        const int before = heightForNewcomer();
        waitUntil([] { return ad::StrategyConfigUtils::getInstance()->getModelCurVersion() == 2; });
        EXPECT_GT(heightForNewcomer(), before);
        // Reports are counted from 0, so the old count is the index of the first report after the
        // new preload.
        const size_t count = reports("inter").size();
        ad::AdUtils::shared()->preloadAllAdWithPageCheckFalse();
        EXPECT_EQ(waitForReport("inter", count)["model_ver"], "2");
        EXPECT_EQ(servers().requests(Archive).size(), 1u);
    });
    setHost("remote_delay", "0.5");
    start([this] {
        EXPECT_EQ(waitForReport("inter")["model_ver"], "2");
        EXPECT_EQ(servers().requests(Archive).size(), 0u);
    });
}

TEST_F(PricedTest, APoolTakesTheNewModelInPlaceOfABadOneAndNoArchiveComesTwice) {
    setAsset("dynamic_ad/xgb_inter_admob.txt", "{");
    setHost("remote_delay", "40");
    useQuietServers();
    start([this] {
        waitUntil([] { return ad::StrategyConfigUtils::getInstance()->getModelCurVersion() == 2; });
        ASSERT_EQ(reports("inter").size(), 1u);
        ad::AdUtils::shared()->preloadAllAdWithPageCheckFalse();
        EXPECT_EQ(listIn(waitForReport("inter", 1)["info_feature_1"]).size(), 12u);
        EXPECT_EQ(events("Algorithm_Error_RC").size(), 1u);
    });
    setHost("remote_delay", "0.5");
    useQuietServers([](servers::Servers& servers) { servers.settings().set("models_version", "3"); });
    start([this] {
        EXPECT_EQ(waitForReport("inter")["model_ver"], "3");
        // The version rises to 3, yet no archive is requested in this launch.
        EXPECT_EQ(servers().requests(Archive).size(), 0u);
    });
}

}  // namespace
