/*
 * Follows house ads from the list a server sends to folders on disk, and on to showing, clicking
 * and reporting them. A test sets a list of offers, each with an archive, and calls request(),
 * which asks for the list and waits until things have settled; after that it compares the
 * catalogue's entries, the folders and the server's log. Most tests go through position "0" with
 * placement "7", which catalogue() creates on first use. Each ad takes two neighbouring entries in
 * the catalogue, which explains the doubled ids and the indices throughout.
 */
#include <thread>

#include "HouseAds.h"
#include "Support/KillSwitch/KillSwitch.h"
#include "base/Clock.h"
#include "engine/files/Files.h"
#include "hollix_sdk/HolliXClass/HollixAd/AdFolders.h"
#include "hollix_sdk/HolliXClass/HollixAd/HollixAdController.h"
#include "hollix_sdk/HolliXClass/HollixAd/HollixIconAdController.h"
#include "hollix_sdk/HolliXClass/HollixAd/HollixTableViewAdController.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "servers/Scramble.h"

namespace {

using house_ads::downloadDirectory;
using servers::Fault;
using servers::HouseAdListPattern;
using servers::Reply;
using testing::HasSubstr;
using testing::IsEmpty;

struct CatalogueTest : HouseAds {
    static HollixAdController& positions() { return *HollixAdController::getInstance(); }
    // Adds the position only when it is missing, so a test may call this first thing in any run
    // without adding it twice.
    static HollixInterstitialAd& catalogue() {
        if (!positions().getHollixInterstitialAd("0")) positions().addAdInit("0", "7");
        return *positions().getHollixInterstitialAd("0");
    }
    void request() {
        catalogue().requestAdArray("device");
        settle();
    }
    /// The least that counts as an ad with an icon.
    static Files smallAd(Text name) {
        // The main file contains the ad's name, so a test can tell from a folder's content which
        // archive it came from.
        const std::string icon = name + "/" + name + "_adIcon";
        return {{name + "/VornInterstitialAd.ccbi", name}, {icon + ".ccbi", ""}, {icon + ".plist", ""}};
    }
    json::Value offerSmall(Text id, Text name) { return offer(id, name, zip(smallAd(name))); }
    // Takes the newest request that matches, so it has to be called before another one of the same
    // kind goes out.
    json::Value lastRecord(const char* pattern) { return servers::houseAdRecord(servers().requests(pattern).back()); }
};

TEST_F(CatalogueTest, AListBecomesFoldersAndLastsWithoutServers) {
    play([this] {
        // The second offer's package counts as installed, so that ad is neither downloaded nor
        // listed, only reported as installed.
        answer("isInstalledApp", [](std::string package) { return package == "org.example.b"; });
        setList({offerSmall("1", "a"), offerSmall("2", "b"), offerSmall("3", "c")});
        request();

        // Two ads remain with two entries each: 0 and 1 are "a", 2 and 3 are "c". The saved list
        // has the same four, so its entry 3 is "c" again.
        EXPECT_EQ(catalogue().getAdPlacementIdSavedAll(), ",1,1,3,3");
        EXPECT_EQ(onDisk(), "a c");
        EXPECT_EQ(servers().requests("/files/*").size(), 2u);
        EXPECT_EQ(json::parse(HollixFile::getAdDataArrayString("7"))[3].toText(), R"(["org.example.c","3","c"])");
        std::multiset<std::string> reported;
        for (const json::Value& event : takeEvents()) reported.insert(event["ad_id"].asText());
        EXPECT_THAT(reported, testing::IsSupersetOf({",1,3", "1", "3"}));
        EXPECT_EQ(json::Value(positions().getInstalledAdArray()).toText(), R"(["org.example.b"])");
    });
    // Nothing here calls request(), so the entries come from what the first run saved. Index 4 is
    // just past the end and gives "0".
    launch([] {
        EXPECT_EQ(catalogue().getAdResData(2)[size_t(0)], downloadDirectory() + "c");
        EXPECT_EQ(catalogue().getAdPlacementIdByMapIndex(3), "3");
        EXPECT_EQ(catalogue().getAdPlacementIdByMapIndex(4), "0");
    });
}

TEST_F(CatalogueTest, RequestsSayWhoAsks) {
    play([this] {
        answer("getCountryCode", [] { return std::string("DE"); });
        answer("getScreenOrientation", [] { return std::string("portrait"); });
        HollixFile::getInstance()->setMaxLevel(12);
        setList({offerSmall("1", "a")});
        request();
        // Adds to the members of one request those that every request carries. The day is a
        // parameter because the test moves the clock between the reports.
        const auto record = [](Text own, int day) {
            json::Object all = json::parse(own).asObject();
            all.insert({{"placementId", "7"}, {"DeviceID", "device"}, {"country", "DE"}, {"maxLevel", 12}});
            all.insert({{"lan", HollixTool::getCurrentLanguageCode()}, {"launchDay", day}});
            return json::Value(all).toText();
        };
        EXPECT_EQ(lastRecord(HouseAdListPattern).toText(),
                  record(R"({"screen": "portrait", "adPList": [], "sdkVersion": 2})", 1));

        // 1439 minutes is one minute short of a day, so this still counts as launch day 1; the 60
        // seconds added before the click complete the 24 hours and make it day 2.
        base::clock::jump(1439 * 60);
        // No position "any" was added, so the ad of position "0" is used and reported.
        positions().showAdForPosition("any");
        settle();
        EXPECT_EQ(lastRecord(servers::HouseAdReportPattern).toText(),
                  record(R"({"cmd": "Impressions", "adsId": "1"})", 1));

        base::clock::jump(60);
        positions().clickAdForPosition("any");
        settle();
        EXPECT_EQ(lastRecord(servers::HouseAdReportPattern).toText(), record(R"({"cmd": "Click", "adsId": "1"})", 2));
        const std::string query = servers().requests(servers::HouseAdTrackingPattern).at(0).query;
        EXPECT_TRUE(query.starts_with("dd="));
        // The device id is scrambled in the query. It starts after the three characters of "dd="
        // and ends at the first ampersand.
        EXPECT_EQ(servers::unscramble(query.substr(3, query.find('&') - 3)), "device");
        EXPECT_EQ(query.substr(query.find('&')),
                  "&placementId=7&adsId=1&pn=org.example.a&lan=" + HollixTool::getCurrentLanguageCode() +
                      "&country=DE&launchDay=2&maxLevel=12");
        EXPECT_THAT(takeCalls(), HasSubstr("showMarketForHollix(org.example.a)"));

        // With this answer for the memory no list is asked for, so the count stays at the one
        // request from the beginning.
        answer("getTotalMemory", [] { return 2700; });
        request();
        EXPECT_EQ(servers().requests(HouseAdListPattern).size(), 1u);
    });
}

TEST_F(CatalogueTest, OnlyStatusOneReplacesTheCatalogue) {
    play([this] {
        // Only the number 1 as status lets an answer in; with the text "1", 0 or no status the old
        // ad stays. Once it is in, data that can't be read replaces the catalogue with an empty
        // one, whose ids read "0". The last row is scrambled correctly but holds broken JSON.
        const std::pair<std::string, const char*> rows[] = {
            {"nonsense", ",1,1"},
            {R"({"data": ""})", ",1,1"},
            {R"({"status": "1"})", ",1,1"},
            {R"({"status": 0})", ",1,1"},
            {R"({"status": 1, "data": 5})", "0"},
            {R"({"status": 1, "data": ")" + servers::scramble("[{") + "\"}", "0"},
        };
        for (const auto& [body, ids] : rows) {
            // Every row starts again from a catalogue with ad 1, since the rows before may have
            // emptied it.
            setList({offerSmall("1", "a")});
            request();
            servers().route(HouseAdListPattern, [body = body](const auto&) { return Reply{body}; });
            request();
            seconds(5.2f);
            EXPECT_EQ(catalogue().getAdPlacementIdSavedAll(), ids) << body;
            // A new object for the same placement reads what was saved, so memory and disk have to
            // agree.
            EXPECT_EQ(HollixAd("7").getAdPlacementIdSavedAll(), ids) << body;
        }
    });
}

TEST_F(CatalogueTest, ABadItemCostsOneLineAndNoFolder) {
    play([this] {
        const json::Value good = offerSmall("1", "a");
        // Each change spoils a copy of the good offer. The folder's name comes from the end of the
        // path without ".zip", so these paths would give an empty name, "..", or one with a tab in
        // it.
        const std::pair<const char*, json::Value> changes[] = {{"Path", nullptr},
                                                               {"adsId", 2},
                                                               {"productId", nullptr},
                                                               {"Path", "http://x/.zip"},
                                                               {"Path", "http://x/...zip"},
                                                               {"Path", "http://x/"},
                                                               {"Path", "http://x/a\tb.zip"},
                                                               {"Path", ".."}};
        for (const auto& [name, value] : changes) {
            json::Object bad = good.asObject();
            bad[name] = value;
            // The bad item comes first, so the good one is only found if reading goes on after it.
            setList({bad, good});
            request();
            EXPECT_EQ(takeComplaints(), 1) << name << value.toText();
            EXPECT_EQ(catalogue().getAdPlacementIdSavedAll(), ",1,1");
            EXPECT_TRUE(positions().isHasAd("0"));
        }
        // Saved entries are checked like those of a list: a folder "..", a missing folder and a
        // plain number are dropped. The remaining "3" appears once, because the doubling happens
        // before saving and not when reading.
        HollixFile::setAdDataArrayString("8", R"([["p", "1", ".."], ["p", "2"], 5, ["p", "3", "a"]])");
        EXPECT_EQ(HollixAd("8").getAdPlacementIdSavedAll(), ",3");
    });
}

TEST_F(CatalogueTest, TheFirstThirtyAdsOfAListCount) {
    play([this] {
        // Thirty times the same ad makes 30 * 2 = 60 entries and a single folder. The 31st offer
        // is the only one for "b", so a folder "b" would show that the limit was passed.
        json::List list(30, offerSmall("1", "a"));
        list.push_back(offerSmall("2", "b"));
        setList(list);
        request();
        EXPECT_EQ(catalogue().getAdMaxNum(), 60);
        EXPECT_EQ(onDisk(), "a");
    });
}

TEST_F(CatalogueTest, ADownloadBelongsToItsAddress) {
    play([this] {
        const json::Value a = offerSmall("1", "a"), b = offerSmall("2", "b"), c = offerSmall("3", "c");
        // The downloads are slowed down so that the second list arrives while those of the first
        // are still running.
        servers().setFault("/files/*", {Fault::Slow, 2});
        setList({a, b, c});
        request();
        setList({c, a});
        request();
        seconds(2.2f);
        settle();

        // Three requests and not five: "a" and "c" are taken over from the first list. The archive
        // of "b" is fetched too, but no folder is made from it.
        EXPECT_EQ(servers().requests("/files/*").size(), 3u);
        EXPECT_EQ(onDisk(), "a c");
        EXPECT_EQ(catalogue().getAdResData(0)[size_t(0)], downloadDirectory() + "c");
        // "c" moved from the third place to the first while it was being loaded, and its folder
        // still has the content of its own archive.
        EXPECT_EQ(base::readFile(downloadDirectory() + "c/VornInterstitialAd.ccbi"), "c");
    });
}

TEST_F(CatalogueTest, AnArchiveGivesItsOwnPlainFilesOrNothing) {
    play([this] {
        // A usable ad with additions. Pictures, sounds and plists directly in the ad's folder are
        // kept; the other file type, the subfolder, other folders and paths that lead out of "a"
        // are left behind.
        Files foreign = smallAd("a");
        for (const char* name : {"a/b.jpg", "a/c.mp3", "a/d.png", "a/e.plist", "a/vornAdPng1.png", "a/map.drovik",
                                 "a/Quiver_BT/x.png", "a/../out.png", "other/d.png", "top.png", "/root.png"})
            foreign[name] = "x";
        Files huge = smallAd("huge");
        huge["huge/a.png"] = std::string(9 << 20, ' ');
        const std::string whole = zip(smallAd("cut"));

        // One archive has no folder of the ad's name, one holds a file of 9 MiB, and one is cut in
        // half. Each must cost one complaint, leave no folder and send no event with its id.
        for (const json::Value& item : {offer("1", "none", zip(smallAd("other"))), offer("2", "huge", zip(huge)),
                                        offer("3", "cut", whole.substr(0, whole.size() / 2))}) {
            setList({item});
            request();
            EXPECT_EQ(onDisk(), "") << item.toText();
            EXPECT_EQ(takeComplaints(), 1) << item.toText();
            for (const json::Value& event : takeEvents()) EXPECT_NE(event["ad_id"], item["adsId"]);
        }

        setList({offer("4", "a", zip(foreign))});
        request();
        EXPECT_EQ(onDisk(), "a");
        EXPECT_EQ(onDisk("a"),
                  "VornInterstitialAd.ccbi a_adIcon.ccbi a_adIcon.plist b.jpg c.mp3 d.png e.plist vornAdPng1.png");
        // After the folder come the plists, jpgs, mp3s and pngs, each in a list of its own. The
        // icon's plist and vornAdPng1.png are on disk but not listed.
        EXPECT_EQ(catalogue().getAdResData(0).toText(),
                  "[\"" + downloadDirectory() + R"(a",["e.plist"],["b.jpg"],["c.mp3"],["d.png"]])");
        // The pngs left behind must not have landed in the parent folder either.
        EXPECT_THAT(engine::Files::get().listFolder(engine::Files::get().getInsyncPath()),
                    testing::Each(testing::Not(testing::EndsWith(".png"))));
    });
}

TEST_F(CatalogueTest, AnAdThatNeverMovedIntoPlaceIsFetchedAgain) {
    // What a kill before the last step leaves.
    launch([] { base::replaceFile(downloadDirectory() + ".incoming/0/a/VornInterstitialAd.ccbi", "half"); });
    play([this] {
        setList({offerSmall("1", "a")});
        // Makes the last step fail for this ad, so its files arrive but never appear under the
        // final name.
        brokenTarget = downloadDirectory() + "a";
        request();
        EXPECT_FALSE(positions().isHasAd("0"));
        EXPECT_EQ(onDisk(), "");

        brokenTarget.clear();
        // The same offer is asked for again and must now give a full folder; the failed attempt
        // may not count as done.
        request();
        EXPECT_EQ(onDisk("a"), "VornInterstitialAd.ccbi a_adIcon.ccbi a_adIcon.plist");
    });
}

TEST_F(CatalogueTest, AdsTakeTurnsAndUnusableFoldersGo) {
    play([this] {
        // The first archive has a folder "a" with only a picture in it, which isn't enough to be
        // shown.
        setList({offer("1", "a", zip({{"a/x.png", ""}})), offerSmall("2", "b")});
        request();
        EXPECT_TRUE(positions().isHasAd("0"));
        // Entries 0 and 1 belong to "a", so the first usable one is 2, and the search has removed
        // the folder of "a".
        EXPECT_EQ(catalogue().getCurShowAdIndex(), 2);
        EXPECT_EQ(onDisk(), "b");
        // Closing moves on by one entry, from 2 to 3, and then from the last of the four back to
        // 0.
        for (const int next : {3, 0}) {
            positions().closeAdForPosition("0");
            EXPECT_EQ(catalogue().getCurShowAdIndex(), next);
        }

        // Without its plist the icon of "b" is unusable: asking for it gives -1 and removes the
        // whole folder, so no ad is left.
        std::filesystem::remove(downloadDirectory() + "b/b_adIcon.plist");
        EXPECT_EQ(catalogue().getIconCcbiPath(2).adIndex, -1);
        EXPECT_EQ(onDisk(), "");
        EXPECT_FALSE(positions().isHasAd("0"));
        EXPECT_EQ(catalogue().getCurShowAdIndex(), 3);
    });
}

TEST_F(CatalogueTest, PositionsWaitForTheDeviceIdAndFallBackOnZero) {
    play([this] {
        const auto countRequests = [this] { return settle(), servers().requests(HouseAdListPattern).size(); };
        setList({});
        // Position "0" is missing on purpose. The host is told so, and an unknown position such as
        // "5" gives null as long as there is nothing to fall back on.
        positions().init({{"1", "11"}, {"2", "12"}});
        EXPECT_THAT(takeCalls(), HasSubstr("缺少0位置默认字段"));
        EXPECT_FALSE(positions().getHollixInterstitialAd("5"));
        positions().firstRequestAdMap("");
        // An empty device id starts nothing; the real one then sends one request for each of the
        // two positions.
        EXPECT_EQ(countRequests(), 0u);
        positions().firstRequestAdMap("device");
        EXPECT_EQ(countRequests(), 2u);

        // The device id is known by now, so each call sends a request at once, which makes four.
        // Position "1" exists already and keeps its placement "11" in spite of the "99".
        positions().addAdInit("0", "10");
        positions().addAdInit("1", "99");
        EXPECT_EQ(countRequests(), 4u);
        EXPECT_EQ(positions().getHollixInterstitialAd("1")->getAdPlacementId(), "11");
        EXPECT_EQ(positions().getHollixInterstitialAd("5")->getAdPlacementId(), "10");
    });
}

TEST_F(CatalogueTest, TheMapsIconSkipsAdsWithoutOne) {
    play([this] {
        HollixIconAdController& icons = *HollixIconAdController::getInstance();
        // Comes before init(), so it must have no effect, not even storing the device id.
        icons.firstRequestAd("device");
        EXPECT_EQ(HollixFile::getInstance()->getDeviceId(), "");
        EXPECT_EQ(icons.getNextIconPath().adIndex, -1);

        setList({offer("1", "a", zip({{"a/VornInterstitialAd.ccbi", ""}})), offerSmall("2", "b")});
        icons.init("5");
        icons.firstRequestAd("device");
        icons.init("5");  // the first one's answer is still to come
        settle();
        // The ad "a" has no icon, so its entries 0 and 1 are skipped and the turn goes between 2
        // and 3, both of "b".
        for (const int index : {2, 3, 2}) EXPECT_EQ(icons.getNextIconPath().adIndex, index);
        EXPECT_EQ(icons.getNextIconPath().ccbiPath, downloadDirectory() + "b/b_adIcon.ccbi");
        EXPECT_EQ(icons.getAdResData()[size_t(0)], downloadDirectory() + "b");

        icons.showAd();
        icons.clickAd();
        settle();
        EXPECT_EQ(servers().requests(servers::HouseAdReportPattern).size(), 2u);
    });
}

// Runs the host's question on a second thread while the main one keeps adding positions and
// replacing the catalogue, so the two have to get along at any moment.
TEST_F(CatalogueTest, TheHostMayAskAllTheWhile) {
    play([this] {
        std::atomic<bool> hasSeenAd = false;
        std::jthread host([&](std::stop_token stop) {
            // Goes on until a stop is requested and an ad was seen, so the thread can't finish
            // without one positive answer. The jthread's destructor requests the stop and waits.
            while (!stop.stop_requested() || !hasSeenAd)
                if (tell<bool>("nativeIsHasHollixInterstitialAd", "0")) hasSeenAd = true;
        });
        for (int round = 0; round < 20; ++round) {
            const std::string name = std::to_string(round);
            positions().addAdInit("position " + name, "9");
            // Every third list is empty, from round 0 to round 18. Round 19 leaves two ads behind,
            // which the host's loop may need in order to end. The round's number in the names
            // makes new folders each time.
            setList(round % 3 ? json::List{offerSmall("1", "a" + name), offerSmall("2", "b" + name)} : json::List());
            request();
            EXPECT_EQ(positions().isHasAd("0"), round % 3 != 0);
        }
    });
}

}  // namespace
