/*
 * Checks which price a unit gets and which country the user is taken to be from. Both have several
 * sources in a fixed order: reported figures, shipped tables, a download and stored settings for
 * prices, and the campaign, the service and stored values for the country. Downloads come from
 * local servers set up by `withServers` and arrive only as frames pass, so the tests check before
 * and after `frames`. A second `launch` shows what was stored.
 */
#include "Libraries/hollix_sdk/ad_worth/Worth.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidderFactory.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr char CountryService[] = "/adsaccount/www/getCountry.php";

struct PricesTest : Worth {
    // The same unit has a different price in each table, so the answer tells which table gave it:
    // "fixed" is 1 in the prices, 4 among the bidder defaults and 2 in the static file. The price
    // of "word" is a string, not a number.
    PricesTest() {
        asset("ad_worth.json", R"({"package": "org.example.gems",
            "prices": {"bid": 1, "real": 1, "fixed": 1, "inter-high": 9, "inter-low": 2, "word": "7"},
            "bidder_default": {"US": {"bid": 3, "fixed": 4}}})");
        asset("ad_worth_static.json", R"({"bid": 2, "real": 2, "fixed": 2})");
    }
    static float ecpm(const std::string& adKey) { return prices().getEcpmForAdKey(adKey); }
    // Counts for the servers now running, so it may be called only inside `withServers`, and each
    // new set of servers starts at none.
    size_t questions() { return servers->requests(CountryService).size(); }
};

TEST_F(PricesTest, TheFirstTableThatKnowsAUnitDecides) {
    asset("ad_amazon_worth.json", R"({"point": 1.5})");
    launch([] {
        // The bidder defaults are listed by country, so one must be known before they are read.
        settings().set("awu_2oi2_ci1", "US");
        ad::AdBidder* bidder =
            ad::AdBidderFactory::getInstance()->getOrCreateAdapter(ad::AdShowType::Video, "bigo", "bid");
        // Given to a bidder and to an ordinary unit alike, but only "real" takes it; "bid" stays
        // at 0 until its adapter has a price.
        for (const char* unit : {"bid", "real"}) prices().gotRealEcpm(unit, 3);
        // A unit that is not found is tried again without the part up to its first underscore.
        // That second look skips the static file, so "x_fixed" is 1 and not 2, and it removes one
        // part only, so "x_y_inter-low" is 0.
        const std::map<std::string, float> expected = {
            {"bid", 0},        {"real", 3},    {"fixed", 2},         {"inter-high", 9}, {"word", 0}, {"x_inter-low", 2},
            {"_inter-low", 2}, {"x_fixed", 1}, {"x_y_inter-low", 0}, {"x_", 0},         {"none", 0},
        };
        for (const auto& [unit, price] : expected) EXPECT_EQ(ecpm(unit), price) << unit;
        bidder->setStatisticPrice(14);
        EXPECT_EQ(ecpm("bid"), 14);

        EXPECT_EQ(prices().getBidderDefaultEcpm("bid"), 3);
        // The table has 4 for it, but it is no bidder's unit.
        EXPECT_EQ(prices().getBidderDefaultEcpm("fixed"), 0);
        EXPECT_EQ(prices().getFacebookBoundPrice(ad::AdType::AdType_Video_Bigo_Bid, ad::AdShowType::Video, "bid"), 3);
        EXPECT_EQ(prices().getAmazonPrice("point"), 1.5f);
        // Here -1 means that there is no price, unlike the 0 of the other lookups.
        EXPECT_EQ(prices().getAmazonPrice("other"), -1);
    });
}

TEST_F(PricesTest, ADownloadWinsOverShippedPricesFromThenOn) {
    launch([this] {
        withServers(
            {R"(ecpm={"a": {"inter-high": 15, "new": 6}, "b": {"inter-high": 20}, "c": 5, "d": {"inter-high": 1e39}})"},
            [this] {
                // The answer is still on its way, so the shipped price holds until the frames
                // below.
                EXPECT_EQ(ecpm("inter-high"), 9);
                frames(4);
                EXPECT_EQ(servers->requests("/getecpm.php").at(0).query, "packagename=org.example.gems&country=ALL");
                // The groups are merged in turn, so the 20 of "b" replaces the 15 of "a". "c" is
                // no object, and 1e39 is beyond what a float can hold, so neither changes
                // anything.
                EXPECT_EQ(ecpm("inter-high"), 20);
                prices().setEcpmForAdKey("set", 8);
            });
    });
    // As after an app update with other prices.
    asset("ad_worth.json", R"({"package": "org.example.gems", "prices": {"inter-low": 3, "newer": 4}})");
    launch([] {
        // The stored table also has the prices shipped back then, so "inter-low" stays at 2. The
        // new file is used only for "newer", which that table lacks.
        EXPECT_THAT((std::vector{ecpm("inter-high"), ecpm("new"), ecpm("set"), ecpm("inter-low"), ecpm("newer")}),
                    ElementsAre(20, 6, 8, 2, 4));
    });
}

TEST_F(PricesTest, ATableTooLargeForACloudSaveIsRefused) {
    launch([this] {
        // The JSON is valid and has a better price; only the key of 262144 characters makes it too
        // large. So the refusal must come from its size.
        const std::string large = R"({"a": {"inter-high": 15, ")" + std::string(256 << 10, 'x') + R"(": 1}})";
        withServers({"ecpm=" + large}, [this] {
            prices().readEcpmFromServer();
            frames(4);
            EXPECT_THAT(mistakes(), HasSubstr("\"ecpm\" is too large"));
            EXPECT_EQ(ecpm("inter-high"), 9);
            // Refused before it is stored, and not merely left unused.
            EXPECT_EQ(settings().getText("awu_2oi2_sc2"), "");
        });
        // Written past the check for downloads, straight into the settings. It is read at the next
        // launch, which must also remove it.
        settings().set("awu_2oi2_sc2", R"({"inter-high": 15, ")" + std::string(1 << 20, 'x') + R"(": 1})");
    });
    launch([] {
        EXPECT_EQ(ecpm("inter-high"), 9);
        EXPECT_TRUE(settings().getText("awu_2oi2_sc2").empty()) << "It is from before there was a limit.";
    });
}

TEST_F(PricesTest, AWebPageFromEitherServiceCostsALine) {
    launch([this] {
        // A login page, as a public network may send in place of an answer.
        withServers({"ecpm=<html>Log in</html>", "country=<html>Log in</html>"}, [this] {
            prices().readEcpmFromServer();
            frames(4);
            EXPECT_THAT(mistakes(),
                        AllOf(HasSubstr("prices that came is no JSON"), HasSubstr("country that came is none")));
            // What was known before stays as it was.
            EXPECT_EQ(ecpm("inter-high"), 9);
            EXPECT_EQ(prices().getUserCountry(), "");
        });
    });
}

TEST_F(PricesTest, ADynamicConfigurationHasItsOwnFolder) {
    launch([this] {
        // Has to be set before the first use of `prices()`, which reads the tables.
        ad::AdConfig::_isDynamic = true;
        asset("dynamic_ad/ad_worth_static.json", R"({"fixed": 5})");
        EXPECT_EQ(ecpm("fixed"), 5);
        // The main table is missing from the folder, which the phone is told, and still the static
        // one is used.
        EXPECT_THAT(takeCalls(), HasSubstr("adworth::广告价值配置文件不存在"));
        asset("dynamic_ad/ad_worth.json", R"({"package": "org.example.gems", "prices": {"inter-high": 6}})");
        // The tables are kept in memory, so the file added just now has no effect until this.
        prices().refreshOnAdStrategyChanged();
        EXPECT_EQ(ecpm("inter-high"), 6);
    });
}

TEST_F(PricesTest, WithoutAdsOnlyWhoAsksGetsACountry) {
    // Must come before `withServers`, which builds its own "app.txt" from this one.
    asset("app.txt", "version = 3\n[ad]\nisUseAdSdk = false\n");
    launch([this] {
        withServers({}, [this] {
            EXPECT_EQ(ecpm("inter-high"), 0);
            frames(4);
            EXPECT_EQ(questions(), 0u);
            // This question is what sends the request, so the first answer is empty and the one
            // after the frames is right.
            EXPECT_EQ(prices().getUserCountry(), "");
            frames(4);
            EXPECT_EQ(prices().getUserCountry(), "US");
        });
    });
}

TEST_F(PricesTest, TheFirstSourceThatNamesACountryDecides) {
    launch([] {
        // Loads three times, because a load also stores the country it found, and the next must
        // not take that for a better source.
        const auto staysAt = [](const std::string& country) {
            for (int load = 0; load < 3; ++load) {
                prices().refreshOnAdStrategyChanged();
                EXPECT_EQ(prices().getUserCountry(), country);
            }
            EXPECT_EQ(settings().getText("adwls_w12"), country);
        };
        staysAt("");
        // From the weakest source to the strongest. The earlier ones stay set, so each new one has
        // to win against them.
        for (const auto& [key, country] : {std::pair("ci3", "JP"), {"ci2", "FR"}, {"ci1", "GB"}}) {
            settings().set(std::string("awu_2oi2_") + key, country);
            staysAt(country);
        }
        // The country of the campaign beats all three stored ones.
        comeFrom("channel", "", "US");
        staysAt("US");
    });
}

TEST_F(PricesTest, AllWhoAskedHearOnceOfACountryWithoutItsLineBreak) {
    launch([this] {
        withServers({"country= DE\r\n"}, [this] {
            std::string heard;
            // Both ask before there is an answer. They must be called back in the order of asking
            // and once each, which a second call would show as a longer text.
            for (const char* who : {"a", "b"})
                prices().getCountry([&, who](std::string country) { heard += who + country; });
            frames(8);
            EXPECT_EQ(heard, "aDEbDE");
            // The country is known by now, so the callback runs before `getCountry` returns,
            // without a frame.
            prices().getCountry([&](std::string country) { heard = country; });
            EXPECT_EQ(heard, "DE");
            EXPECT_EQ(servers->requests("/getecpm.php").size(), 1u);
        });
    });
    launch([] { EXPECT_EQ(prices().getUserCountry(), "DE"); });
}

TEST_F(PricesTest, ACampaignsCountryOutlastsTheServicesAnswer) {
    const auto staysInTheUS = [this](size_t asked) {
        for (int load = 0; load < 10; ++load) {
            prices().refreshOnCountryChanged("");
            frames(2);
            EXPECT_EQ(prices().getUserCountry(), "US");
        }
        EXPECT_EQ(questions(), asked);
    };
    launch([&] {
        withServers({"country=GB"}, [&] {
            // Creates the instance, and with it the request, before a campaign is known.
            prices();
            comeFrom("channel", "", "US");
            staysInTheUS(1);
            // The answer of the service is stored under its own key although the campaign decides.
            // So one source never overwrites the other.
            EXPECT_EQ(settings().getText("awu_2oi2_ci1"), "GB");
        });
    });
    // Neither the campaign nor the answer is set again, and no question is asked: both come from
    // storage.
    launch([&] { withServers({"country=GB"}, [&] { staysInTheUS(0); }); });
}

}  // namespace
