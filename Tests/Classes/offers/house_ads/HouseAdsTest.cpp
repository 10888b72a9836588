#include <filesystem>

#include "Classes/offers/OffersGame.h"
#include "engine/files/Files.h"
#include "engine/nodes/Node.h"
#include "engine/sounds/FileSounds.h"
#include "hollix_sdk/HolliXClass/HollixAd/AdFolders.h"
#include "hollix_sdk/HolliXClass/HollixAd/VornAdLayerController.h"
#include "sound/VornWise.h"

namespace {

using engine::Files;
using servers::Fault;
using testing::ElementsAre;
using testing::IsEmpty;

struct HouseAdsGame : OffersGame {
    HouseAdsGame() { useNetworks("* fill=0\nbanner-low fill=1\nbanner-mid fill=1\nbanner-high fill=1\n"); }

    void SetUp() override {
        beginAt(4);
        OffersGame::SetUp();
    }

    void waitForAds() {
        waitForUnits();
        waitUntil(12);
    }
    static std::vector<std::string> onDisk() { return Files::get().listFolder(house_ads::downloadDirectory()); }
    /// The id of the ad that is up, and the icons in its list.
    std::string onScreen() {
        if (!sees("house_ad")) return "";
        const VornAdLayerController& controller = *VornAdLayerController::getInstance();
        std::string text = controller.getHollixAd()->getAdPlacementIdByMapIndex(controller.getCurAdIndex());
        for (const std::string name : {"kites", "tides", "orchard"})
            if (sees(name + "_icon")) text += " " + name;
        return text;
    }
    /// What it showed.
    std::string watchInterstitial() {
        askForInterstitial();
        wait(0.6f);
        const std::string shown = onScreen();
        if (!shown.empty()) tap("btnClose");
        wait(0.3f);
        return shown;
    }
    /// As "Click 71".
    std::vector<std::string> reports() {
        std::vector<std::string> all;
        for (const servers::Request& request : servers().requests(servers::HouseAdReportPattern)) {
            const json::Value record = servers::houseAdRecord(request);
            all.push_back(record["cmd"].asText() + " " + record["adsId"].asText());
        }
        return all;
    }
    size_t countRequests(const char* pattern) { return servers().requests(pattern).size(); }
};

TEST_F(HouseAdsGame, TheMakersGamesFillTheGapsAndLastWithoutServers) {
    start([&] {
        waitForAds();
        EXPECT_EQ(countRequests(servers::HouseAdListPattern), 1u);
        EXPECT_EQ(countRequests(servers::HouseAdArchivePattern), 3u);
        EXPECT_THAT(onDisk(), ElementsAre("kites", "orchard", "tides"));
        ASSERT_TRUE(waitFor("host_banner", 60));

        winAndContinue();
        const std::vector<std::string> searchPaths = Files::get().getSearchPaths();
        for (int i = 0; i < 600 && countLines("interstitial Before") == 0; ++i) frames();
        const double asked = time();
        while (!engine::Steps::find("house_ad") && time() < asked + 1) frames();
        EXPECT_NEAR(time() - asked, 0.1, ThreeFrames);
        wait(0.6f);
        EXPECT_EQ(onScreen(), "71 tides orchard");
        EXPECT_FALSE(sees("host_banner"));

        EXPECT_THAT(reports(), ElementsAre("Impressions 71"));

        tap("btnDownload");
        ASSERT_TRUE(waitFor("host_card"));
        EXPECT_EQ(text("host_card/text"), "The store would open at org.example.kites.");
        EXPECT_EQ(servers().requests(servers::HouseAdTrackingPattern).at(0).parameter("pn"), "org.example.kites");
        tapOnceThere("host_card/OK");
        wait(0.5f);

        tap("orchard_icon");
        wait(0.6f);
        EXPECT_EQ(onScreen(), "73 kites tides");
        EXPECT_THAT(reports(), ElementsAre("Impressions 71", "Click 71", "Impressions 73"));

        tap("btnClose");
        wait(0.3f);
        EXPECT_FALSE(engine::Steps::find("house_ad"));
        EXPECT_TRUE(waitFor("trail", 1)) << "The level's piece waits until it can be seen.";
        EXPECT_TRUE(sees("play") && sees("host_banner"));
        EXPECT_EQ(Files::get().getSearchPaths(), searchPaths);

        for (const char* next : {"71 tides orchard", "72 kites orchard", "72 kites orchard", "73 kites tides"}) {
            wait(31);
            EXPECT_EQ(watchInterstitial(), next);
        }
        EXPECT_THAT(codes, ElementsAre(1, 1, 1, 1));
        EXPECT_THAT(takeComplaints(), IsEmpty());
    });

    useOffers([](servers::Servers& servers) { servers.setFault("*", {Fault::Fail}); });
    start([&] {
        waitForAds();
        askForInterstitial();
        wait(0.6f);
        EXPECT_EQ(onScreen(), "71 tides orchard");
        const engine::Node& play = *engine::Steps::find("play");
        tap(play.convertToWorldSpace({40, play.getContentSize().height / 2}));
        tap({30, 900});
        EXPECT_EQ(engine::Steps().key("back"), "");
        stayAway();
        wait(4);
        askForInterstitial();
        EXPECT_EQ(onScreen(), "71 tides orchard") << "It lies in the game itself, and waits for its player.";
        tap("tides_icon");
        wait(0.6f);
        tap("btnClose");
        wait(1);
        EXPECT_THAT(codes, ElementsAre(5, 1));
    });

    useOffers();
    setHost("installed", "org.example.kites");
    start([&] {
        waitForAds();
        EXPECT_EQ(servers::houseAdRecord(servers().requests(servers::HouseAdListPattern).at(0))["adPList"].toText(),
                  R"(["org.example.kites"])");
        EXPECT_EQ(countRequests(servers::HouseAdArchivePattern), 0u);
        askForInterstitial();
        wait(0.6f);
        EXPECT_EQ(onScreen(), "72 orchard");  // and the game ends under it
    });
}

TEST_F(HouseAdsGame, TheChimeFollowsTheSwitchOfEffects) {
    start([&] {
        // Sounds are numbered, so two probes tell how many came between them.
        const auto countChimes = [&] {
            const std::string probe = house_ads::downloadDirectory() + "tides/chime.mp3";
            const int before = engine::FileSounds::get().play(probe);
            EXPECT_NE(watchInterstitial(), "");
            return engine::FileSounds::get().play(probe) - before - 1;
        };
        waitForAds();
        EXPECT_EQ(countChimes(), 1);
        VornWise::getInstance()->setSFXEnable(false);
        wait(31);
        EXPECT_EQ(countChimes(), 0);
    });
}

TEST_F(HouseAdsGame, BadAdsCostALineEachAndTheNextOneComes) {
    useOffers([](servers::Servers& servers) {
        json::List items = servers::sampleHouseAds(servers);
        items.insert(items.begin(), json::Object{{"adsId", "70"}, {"productId", "org.example.nowhere"}});
        servers.route(servers::HouseAdListPattern, [=](const auto&) { return servers::houseAdList(items); });
        servers.route("/house_ads/tides.zip", [](const auto&) {
            return servers::Reply{base::readFile(servers::offersFolder() + "tides.zip")->substr(0, 9000)};
        });
    });
    start([&] {
        waitForAds();
        EXPECT_THAT(takeComplaints(), ElementsAre(testing::HasSubstr("left out"), testing::HasSubstr("zip")));
        std::filesystem::resize_file(house_ads::downloadDirectory() + "kites/VornInterstitialAd.ccbi", 1000);
        EXPECT_EQ(watchInterstitial(), "");
        EXPECT_THAT(takeComplaints(), ElementsAre(testing::HasSubstr("holds no scene")));

        wait(2);
        EXPECT_EQ(watchInterstitial(), "73");
        EXPECT_THAT(codes, ElementsAre(6, 1));
        EXPECT_THAT(onDisk(), ElementsAre("orchard"));
    });
}

}  // namespace
