/*
 * Checks that prices depend on the player's group and that a price from the server can bring a
 * unit into use as the banner.
 */
#include "../Priced.h"

namespace {

TEST_F(PricedTest, AGroupHasCountryPricesOfItsOwn) {
    setGroup(28);
    useQuietServers();
    start([this] {
        waitForReport("banner");
        EXPECT_EQ(loads("banner"), "7 10 8");
        EXPECT_EQ(waitForReport("inter")["model_ver"], "2");
    });
}

TEST_F(PricedTest, APriceFromTheServerMakesAUnitTheBanner) {
    beginAt(4);
    useQuietServers();
    start([this] {
        waitForReport("banner");
        EXPECT_EQ(loads("smaato"), "");
        tapOnceThere("play");
        waitUntil(
            [this] {
                // The count is tested first because back() on an empty list is undefined, and the
                // condition runs before any ad has been shown.
                return countLines("host ads: show") > 0 && heard("host ads: show").back().ends_with(" smaato-1");
            },
            100);
        const auto requests = servers().requests("/getsmaatoecpm.php");
        ASSERT_EQ(requests.size(), 1u);
        EXPECT_EQ(requests[0].method + " " + requests[0].query, "GET country=US&packagename=org.example.gems");
    });
}

}  // namespace
