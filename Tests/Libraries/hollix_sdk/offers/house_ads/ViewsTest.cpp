#include "HouseAds.h"
#include "engine/files/Files.h"
#include "engine/nodes/Scene.h"
#include "engine/pictures/TextureCache.h"
#include "engine/stage/Director.h"
#include "engine/stage/Steps.h"
#include "engine/stage/View.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdConditionGameResume.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapterFactory.h"
#include "hollix_sdk/HolliXClass/HollixAd/HollixIconAdController.h"
#include "hollix_sdk/HolliXClass/HollixAd/HollixTableViewAdController.h"
#include "hollix_sdk/HolliXClass/HollixAd/VornAdLayerController.h"
#include "hollix_sdk/HolliXClass/HollixAd/layer/HollixTableViewLayer.h"
#include "hollix_sdk/HolliXClass/HollixAd/layer/VornInterstitialAdLayer.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"

namespace {

using namespace ad;
using engine::Director;
using engine::Steps;
using testing::HasSubstr;

struct ViewsTest : HouseAds, AdIntersitialShowListener {
    using Change = std::function<void(Files&)>;
    static constexpr char Poster[] = "kites/VornInterstitialAd.ccbi";

    /// With the three sample ads on the disk and a scene on stage. `change` gets the files of the first ad.
    void withAds(const std::function<void()>& story, const Change& change = nullptr) {
        std::filesystem::remove_all(folder() + "/data");
        play([&] {
            engine::View::setup() = {.size = {1080, 2080}, .offscreen = true};
            Director::get().runWithScene(engine::Scene::create());
            Files kites = sampleFiles("kites", "kites");
            if (change) change(kites);
            json::List items = servers::sampleHouseAds(servers());
            items[0] = offer("71", "kites", zip(kites));
            setList(items);
            HollixFile::getInstance()->setDeviceId("device");
            unit = AdAdapterFactory::getInstance()->getOrCreateAdapter(AdShowType::Interstitial, "7001", "hollix");
            settle();
            takeComplaints();
            story();
            expectNothingLeft();
        });
    }
    /// Puts another text into the table of a scene file.
    static Change rename(Text from, Text to) {
        const auto entry = [](Text text) { return "\x12" + std::string(1, char(text.size())) + text; };
        return [=](Files& files) {
            std::string& bytes = files[Poster];
            bytes.replace(bytes.find(entry(from)), from.size() + 2, entry(to));
        };
    }

    void show() {
        unit->preload(nullptr);
        unit->show(this);
        seconds(0.6f);
    }
    void tap(Text name) { EXPECT_EQ(Steps().tap(name), ""); }
    void tapCross() {
        tap("btnClose");
        seconds(0.3f);
    }
    /// The id of the ad that is up, and the icons in its list.
    static std::string onScreen() {
        if (!VornInterstitialAdLayer::getInstance()) return "";
        std::string text = controller().getHollixAd()->getAdPlacementIdByMapIndex(controller().getCurAdIndex());
        for (const std::string name : {"kites", "tides", "orchard"})
            if (Steps::isShown(Steps::find(name + "_icon"))) text += " " + name;
        return text;
    }
    void expectNothingLeft() {
        EXPECT_FALSE(Steps::find("house_ad"));
        EXPECT_THAT(engine::Files::get().getSearchPaths(), testing::Each(testing::Not(HasSubstr("house_ads"))));
        EXPECT_THAT(engine::TextureCache::get().getCachedTextureInfo(), testing::Not(HasSubstr("poster")));
        EXPECT_FALSE(AdConditionGameResume::shared()->_isAdShowing);
        EXPECT_TRUE(AdUtils::shared()->getBannerAdUtils()->isBannerVisible());
    }
    static VornAdLayerController& controller() { return *VornAdLayerController::getInstance(); }

    void onIntersitialAdShown(AdAdapter*) override { heard += "shown "; }
    void onIntersitialAdShowFailed(Text reason) override { heard += reason + " "; }
    void onIntersitialAdClicked(AdAdapter*) override { heard += "clicked "; }
    void onIntersitialAdClosed(AdAdapter*) override {
        heard += "closed ";
        if (afterClose) std::exchange(afterClose, nullptr)();
    }

    AdAdapter* unit = nullptr;
    std::string heard;
    std::function<void()> afterClose;
};

TEST_F(ViewsTest, AViewEndsOnceInWhateverWay) {
    const struct {
        const char* name;
        std::function<void()> end;
        const char* heard;
    } rows[] = {
        {"cross", [&] { tapCross(); }, "shown closed "},
        {"switch",
         [&] {
             AdUtils::shared()->setAdShowing(true);
             tap("orchard_icon");
             seconds(0.6f);
             EXPECT_EQ(onScreen(), "73 kites tides");
             EXPECT_TRUE(AdUtils::shared()->getAdShowing());
             tapCross();
             EXPECT_FALSE(AdUtils::shared()->getAdShowing());
         },
         "shown shown closed "},
        {"cross during a switch", [&] { tap("tides_icon"), tapCross(); }, "shown closed "},
        {"switch during the fade", [&] { tap("btnClose"), tap("tides_icon"); }, "shown closed "},
        {"switch to an ad without files",
         [&] {
             std::filesystem::remove_all(controller().getCurAdFolder() + "/../tides");
             tap("tides_icon");
             seconds(0.3f);
             EXPECT_EQ(onScreen(), "71 tides orchard");
             tapCross();
         },
         "shown closed "},
        {"switch to a broken ad",
         [&] {
             base::replaceFile(controller().getCurAdFolder() + "/../tides/VornInterstitialAd.ccbi", "broken");
             tap("tides_icon");
         },
         "shown closed "},
        {"scene gone", [] { Director::get().replaceScene(engine::Scene::create()); }, "shown closed "},
        {"cross after a scene above it",
         [&] {
             Director::get().pushScene(engine::Scene::create());
             frames(2);
             Director::get().popScene();
             frames(2);
             tapCross();
         },
         "shown closed "},
        {"removed", [] { VornInterstitialAdLayer::getInstance()->removeSelf(); }, "shown closed "},
        {"next ad from the callback",
         [&] {
             afterClose = [&] { unit->preload(nullptr), unit->show(this); };
             tapCross();
             seconds(0.6f);
             EXPECT_EQ(onScreen(), "71 tides orchard");
             EXPECT_GT(Steps::find("hero")->getContentSize().width, 0);
             tapCross();
         },
         "shown closed shown closed "},
    };
    withAds([&] {
        for (const auto& row : rows) {
            SCOPED_TRACE(row.name);
            HollixAdController::getInstance()->requestAdMap();
            settle();
            HollixInterstitialAd& catalogue = *HollixAdController::getInstance()->getHollixInterstitialAd("7001");
            while (catalogue.getCurShowAdIndex() != 0) catalogue.closeAd();
            show();
            ASSERT_EQ(onScreen(), "71 tides orchard");
            row.end();
            seconds(0.5f);
            EXPECT_EQ(std::exchange(heard, ""), row.heard);
            expectNothingLeft();
        }
    });
}

TEST_F(ViewsTest, AnAdThatCantOpenIsAFailedShowAndLosesItsFolder) {
    const Change cutOff = [](Files& files) { files[Poster].resize(files[Poster].size() / 2); };
    for (const Change& change : {cutOff, rename("VornInterstitialAd", "Other")}) {
        withAds(
            [this] {
                show();
                EXPECT_EQ(std::exchange(heard, ""), "Hollix No Fill ");
                EXPECT_EQ(takeComplaints(), 1);
                EXPECT_EQ(onDisk(), "orchard tides");
                EXPECT_EQ(servers().requests(servers::HouseAdReportPattern).size(), 0u);
                expectNothingLeft();

                show();
                EXPECT_EQ(onScreen(), "72 orchard");
                tapCross();
            },
            change);
    }
}

TEST_F(ViewsTest, AShowFailsWithoutFilesWithoutASceneAndWhenSwitchedOff) {
    withAds([this] {
        unit->preload(nullptr);
        EXPECT_EQ(unit->getRequestTime(), 0);
        AdUtils::shared()->setHollixAdActivate(false);
        unit->show(this);
        EXPECT_EQ(std::exchange(heard, ""), "Hollix was set not to show ");
        EXPECT_TRUE(unit->isReady());
        unit->preload(nullptr);
        EXPECT_FALSE(unit->isReady());
        AdUtils::shared()->setHollixAdActivate(true);

        Director::get().reset();
        show();
        EXPECT_EQ(std::exchange(heard, ""), "Hollix No Fill ");
        EXPECT_EQ(onDisk(), "kites orchard tides");

        unit->preload(nullptr);
        std::filesystem::remove_all(engine::Files::get().getInsyncPath() + "house_ads");
        unit->show(this);
        EXPECT_EQ(heard, "Hollix No Fill ");
        EXPECT_EQ(servers().requests(servers::HouseAdReportPattern).size(), 0u);
    });
}

TEST_F(ViewsTest, AViewGoesOnWithoutWhatItsSceneLacks) {
    const struct {
        const char* name;
        Change change;
        const char* onScreen;
        int complaints;
    } rows[] = {
        {"no timeline to close", rename("close", "other"), "71 tides orchard", 0},
        {"a member of the wrong kind", rename("ndBg", "btnDownload"), "71 tides orchard", 1},
        {"no place for the list", rename("nodeTableView", "other"), "71", 0},
        {"no cells", [](Files& files) { files.erase("kites/HollixTableViewCell.ccbi"); }, "71", 0},
        {"no icon of its own", [](Files& files) { files.erase("kites/kites_adIcon.ccbi"); }, "71", 0},
    };
    for (const auto& row : rows) {
        withAds(
            [&] {
                show();
                EXPECT_EQ(onScreen(), row.onScreen) << row.name;
                EXPECT_EQ(takeComplaints(), row.complaints) << row.name;
                tapCross();
                EXPECT_EQ(heard, "shown closed ") << row.name;
            },
            row.change);
    }
}

TEST_F(ViewsTest, AListThatComesDuringAShowIsTakenAtTheClose) {
    withAds([this] {
        show();
        const json::List items = servers::sampleHouseAds(servers());
        setList({items[2], items[1]});
        HollixAdController::getInstance()->requestAdMap();
        settle();
        tap("btnDownload");
        EXPECT_THAT(takeCalls(), HasSubstr("showMarketForHollix(org.example.kites)"));
        tapCross();

        show();
        EXPECT_EQ(onScreen(), "73 tides");
        tapCross();
        EXPECT_EQ(heard, "shown clicked closed shown closed ");
    });
}

TEST_F(ViewsTest, TheListSlidesInAndKeepsNoPileOfCells) {
    withAds([this] {
        unit->preload(nullptr);
        unit->show(this);
        while (!VornInterstitialAdLayer::getInstance()) frames();
        auto& table = dynamic_cast<engine::TableView&>(*Steps::find("nodeSlide")->getChildren().at(0));
        EXPECT_LT(table.getContentOffset().x, -400);
        seconds(0.35f);
        EXPECT_EQ(table.getContentOffset().x, 0);

        const engine::TableViewCell* first = table.cellAtIndex(0);
        const unsigned holders = first->getReferenceCount();
        for (int i = 0; i < 20; ++i) table.setContentOffset({i % 2 ? 0.f : -300.f, 0});
        frames();
        EXPECT_EQ(first->getReferenceCount(), holders);
        tapCross();
    });
}

TEST_F(ViewsTest, TheOtherOpenersNeedNoAdapter) {
    withAds([this] {
        controller().openIconAdLayer();
        controller().openTableViewAdLayer(0);
        controller().openCallbackAdLayer("unknown");
        seconds(0.3f);
        EXPECT_EQ(onScreen(), "");

        HollixIconAdController::getInstance()->init("1");
        HollixTableViewAdController::getInstance()->init("2");
        settle();
        for (int i = 0; i < 3; ++i) HollixIconAdController::getInstance()->getNextIconPath();
        HollixTableViewAdController::getInstance()->getHollix()->updateIconCcbiPathArray();
        const std::pair<std::function<void()>, const char*> rows[] = {
            {[] { controller().openIconAdLayer(); }, "72 kites orchard"},
            {[] { controller().openTableViewAdLayer(2); }, "73 kites tides"},
            {[] { controller().openCallbackAdLayer("7001"); }, "71 tides orchard"}};
        for (const auto& [open, seen] : rows) {
            open();
            seconds(0.6f);
            EXPECT_EQ(onScreen(), seen);
            EXPECT_FALSE(AdConditionGameResume::shared()->isResumeCanShow());
            tapCross();
        }
        EXPECT_EQ(heard, "");
    });
}

}  // namespace
