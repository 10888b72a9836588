/*
 * Checks how the ad configuration is picked, replaced by a remote fetch, and read when it contains
 * mistakes, and how consent and foreground time decide what happens next. Most tests prepare
 * assets, settings and native answers first, then run a launch and look at AdConfig's shared
 * static state, the events and the logged lines. Because that state and the stored settings
 * outlast a single step, helpers set their inputs again before each reload, and some tests use a
 * second launch to see what was stored.
 */
#include "Support/Sdk/Ads.h"
#include "engine/events/Touch.h"
#include "engine/files/Settings.h"
#include "engine/nodes/Node.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdCommonUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdTimeCountUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AppLovinPoolConfig.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"

using namespace ad;
using testing::HasSubstr;

namespace {

struct ConfigurationTest : Ads {
    // The lambda copies the map, so a caller may pass a temporary. A key that isn't in it is
    // answered with an empty string.
    void setRemote(const std::map<std::string, std::string>& values) {
        answer("getGoogleRemoteConfigString",
               [=](std::string key) { return values.contains(key) ? values.at(key) : ""; });
    }

    // The frames let work that the announcement puts off to a later frame finish before the caller
    // looks at the outcome.
    void fetch() {
        tell("nativeRemoteConfigFetchComplete");
        frames();
    }

    // The setting is written first; getUserCountry is then called for its effect, as its result is
    // dropped.
    static void liveIn(const std::string& country) {
        engine::Settings::get().set("awu_2oi2_ci1", country);
        AdWorthUtils::getInstance()->getUserCountry();
    }
};

TEST(AdVersions, CountAsManyComponentsAsTheyHave) {
    for (const char* version : {"10.0.0", "10.0.1", "10", "11", "10.0.0.0"})
        EXPECT_TRUE(AdUtils::compareWithMinVersion(version, "10.0.0")) << version;
    // Compared as text, 9.10.0 would come after 10.0.0; compared as numbers, 9 is below 10. A word
    // in place of a number is refused.
    for (const char* version : {"9.10.0", "ten"})
        EXPECT_FALSE(AdUtils::compareWithMinVersion(version, "10.0.0")) << version;
}

TEST_F(ConfigurationTest, TheFileIsChosenByRemoteEntryGroupChannelAndMemory) {
    asset("app.txt",
          "version = 3\n[ab_test]\nopen = true\ngroup = 7,8\n"
          "[ad_init]\nfile_path = plain\nfile_path_no_ads = none\nfile_path_low_memory = small\nfile_path_google = "
          "google\n"
          "[ab_test_7]\nfile_path = seven\nuse_dy_pricing = true\n[ab_test_8]\nfile_path_no_ads = "
          "none\nfile_path_unknown = channel\n");
    launch([this] {
        // Group, memory and remote entry have to be in place before reloadAdConfig, which makes
        // the choice from them. The remote entry is filed under the key 1, so the calls that are
        // about it use group 1.
        const auto choose = [this](int group, int memory, const std::string& remoteFile = "",
                                   const char* more = R"(, "use_dy_pricing": false)") {
            HollixSdk::getInstance()->_adTestGroup = group;
            answer("getTotalMemory", [=] { return memory; });
            setRemote(
                {{"MediationType", R"({"1": {"mediation": "amm", "file_path": ")" + remoteFile + "\"" + more + "}}"}});
            AdConfig::reloadAdConfig();
            return AdConfig::getAdConfigFileName();
        };
        // Both upper bounds are inclusive: 1500 still takes the no-ads path and 2000 the
        // low-memory one. A reading of 0 doesn't count as little memory and gives the plain file.
        for (const auto& [memory, file] : std::map<int, std::string>{
                 {0, "plain"}, {1500, "none"}, {1501, "small"}, {2000, "small"}, {2001, "plain"}})
            EXPECT_EQ(choose(0, memory), file) << memory;
        // A std::map runs in key order, so 2001 came last and its plain choice is the one still in
        // force.
        EXPECT_EQ(AdConfig::_mediation + " " + AdConfig::_nowAdStrategyStr, "plain static");
        // 1000 lies in the no-ads range. Group 8 has a path for the unknown channel, which goes
        // before its no-ads path. Group 7 has neither, and its own file_path is used rather than
        // the no-ads path of ad_init.
        EXPECT_EQ(choose(8, 1000), "channel");
        EXPECT_EQ(choose(7, 1000), "seven");
        EXPECT_THAT(AdConfig::_nowAdStrategyStr, testing::MatchesRegex("dynamic_dc_[23]"));

        // Two dots inside a name are no step up to a parent folder, so this path is accepted.
        EXPECT_EQ(choose(1, 0, "far/a..b.json"), "far/a..b.json");
        EXPECT_TRUE(AdConfig::isAdmobMediation() && !AdConfig::_isDynamic);
        // Without use_dy_pricing the remote entry is passed over as a whole, although its file
        // name would do.
        EXPECT_EQ(choose(1, 0, "far.json", ""), "plain");
        // An empty name, an absolute path and one that climbs out of its folder all fall back to
        // the plain file. Each is chosen twice but logged once, so repeated reloads don't fill the
        // log.
        for (const std::string name : {"", "/etc/passwd", "a/../../b"}) {
            EXPECT_EQ(choose(1, 0, name) + choose(1, 0, name), "plainplain");
            EXPECT_EQ(takeLines("ad file"),
                      "The remote configuration names a file that won't be read: \"" + name + "\"");
        }

        const auto source = engine::make<adsource::AdSource>();
        source->channel = "google";
        adsource::AdSourceUtils::getInstance()->debugSetAdSource(source.get());
        // With the channel known, group 0 takes its google path even at 1000. Group 8 has no path
        // for google, so its no-ads path decides now.
        EXPECT_EQ(choose(0, 1000) + " " + choose(8, 1000), "google none");
    });
}

TEST_F(ConfigurationTest, AFetchStoresTheNextAlgorithmAndEndsOnce) {
    asset("sdk_event.json", R"({"activated": {"Remote_Updated": true}})");
    launch([this] {
        // Puts the run type back to 2 so that a round doesn't start from what the last one left.
        // initAdConfig has to come before the fetch: it sets the values in use, against which the
        // fetched ones are compared.
        const auto update = [this](const std::string& entry, const std::string& files) {
            engine::Settings::get().set("VornDypricingAlgoRunType", 2);
            setRemote({{"DyPricingConfig", R"({"0": )" + entry + files + "}"}});
            AdConfig::initAdConfig();
            fetch();
            return engine::Settings::get().getInt("VornDypricingAlgoType");
        };
        EXPECT_EQ(update(R"({"strategy": "rc"})", ""), 1) << "There is no model.";
        // The md5 is missing, so these files make no model and the stored type stays 1.
        EXPECT_EQ(update(R"({"strategy": "rc"})", R"(, "RCFiles": {"url": "a", "ver": 9})"), 1);
        EXPECT_THAT(takeEvents("Remote_Updated"), testing::IsEmpty());

        // Empty strings make no model either, but run type 3 differs from the 2 in use. That alone
        // is worth one event, while the value in use stays 2 for this launch.
        EXPECT_EQ(update(R"({"strategy": "rc", "runType": 3})", R"(, "RCFiles": {"url": "", "md5": "", "ver": 9})"), 1);
        const json::List events = takeEvents("Remote_Updated");
        ASSERT_EQ(events.size(), 1u);
        EXPECT_EQ(events[0]["vornctm_a_runtype"], 3);
        EXPECT_EQ(AdConfig::_dyPricingAlgoRunType, 2);

        // A version of 0 is accepted as long as url and md5 are filled. The same kind of files
        // under the strategy dc give 1 again, so it takes both the strategy and the files to get
        // 2.
        EXPECT_EQ(update(R"({"strategy": "rc"})", R"(, "RCFiles": {"url": "a", "md5": "b", "ver": 0})"), 2);
        EXPECT_EQ(update(R"({"strategy": "dc"})", R"(, "RCFiles": {"url": "a", "md5": "b", "ver": 9})"), 1);
    });
}

TEST_F(ConfigurationTest, AFetchReportsAnotherFileAndKeepsTheOneInUse) {
    asset("sdk_event.json", R"({"activated": {"Remote_Updated": true}})");
    launch([this] {
        HollixSdk::getInstance()->_adTestGroup = 1;
        // Runs before the remote values are set, so ad.json is in use when the fetch brings
        // b.json.
        AdConfig::initAdConfig();
        setRemote({{"MediationType", R"({"1": {"mediation": "amm", "file_path": "b.json", "use_dy_pricing": true}})"}});
        fetch();
        const json::List events = takeEvents("Remote_Updated");
        ASSERT_EQ(events.size(), 1u);
        // The names with b_ hold what is in use and those with a_ what was fetched. Without a
        // configured mediation, the file's name stands in its place.
        const json::Object changes = {{"b_mediation", "ad.json"}, {"a_mediation", "amm"}, {"b_filePath", "ad.json"},
                                      {"a_filePath", "b.json"},   {"b_isDynamic", false}, {"a_isDynamic", true}};
        for (const auto& [name, value] : changes) EXPECT_EQ(events[0]["vornctm_" + name], value) << name;
        EXPECT_EQ(AdConfig::getAdConfigFileName(), "ad.json");
    });
}

TEST_F(ConfigurationTest, MistakesCostADialogOrOneLineAndTheRestWorks) {
    launch([this] {
        answer("is3rdAppMusicPlaying", [] { return true; });
        // The mistakes are mixed with usable entries on purpose: a platform without p beside a
        // whole one, a strategy in the wrong case, a unit listed twice, and a page that has
        // neither ctrl nor pools.
        startAds({{"videos", nullptr},
                  {"platform_ids", json::parse(R"([{"aid": "lost"}, {"p": 9, "aid": "app", "extra": "more"}])")},
                  {"global", json::parse(R"({"showGap": 1, "bci": 9, "preload_type": "Serial"})")},
                  {"interstitials", json::parse(R"({
            "pools": {"verve": {"preload_strategy": "static", "ad_unit_list": ["v0", "v1"]},
                      "ironsource": {"preload_strategy": "Static", "ad_unit_list": ["loud"]},
                      "applovin_pool": {"preload_strategy": "", "preload_timing": "Manual", "ad_unit_list": ["a", "b", "a"]},
                      "fyber": {"preload_strategy": "Static", "ad_unit_list": ["mid"]}},
            "pages": {"page": {"ctrl": {}, "pools": ["lost", "lost", "verve", "fyber"]}, "bare": {}}})")}});
        EXPECT_EQ(takeLines("assertion"), "池applovin_pool缺少预加载策略, 没有奖励视频配置");
        // Strategy names are matched by case, so static is unknown where Static is not. The pool
        // lost is named twice by the page but reported once.
        EXPECT_EQ(takeLines("ad file"),
                  "不存在的preload_type, 无法识别的预加载策略:static, page没有ctrl信息: bare, page没有池信息: bare, "
                  "无对应池: lost");
        EXPECT_THAT(takeCalls(),
                    testing::AllOf(HasSubstr("initPlatformAdapters(9, app, more)"), testing::Not(HasSubstr("lost"))));
        // The list a, b, a is joined as a,b here, whereas the pool map below keeps an item for
        // both entries of a.
        EXPECT_EQ(AdConfig::_facebookAppId + " " + AppLovinPoolConfig::getInstance()->getFormattedAdIds(), "app a,b");

        std::string items;
        for (const auto& item : ads().getInterstitialUtils()->getAllPoolMap()) items += item->_adId + " ";
        EXPECT_EQ(items, "a b v1 a mid v0 ");
        // fyber is the one pool that has a recognised strategy and is also listed by a page, so
        // mid alone is preloaded.
        EXPECT_EQ(play(7), "preload(mid)");
        ads().getInterstitialUtils()->show("page", [] {});
        EXPECT_EQ(play(), "show(mid)");
        EXPECT_FALSE(ads().getVideoUtils()->hasVideo("page"));
        ads().reloadModel();
    });
}

TEST_F(ConfigurationTest, TheStartWaitsForTheSwitchAndANewPlayersForTheFetch) {
    writeAdFile({});
    asset("app.txt", "version = 3\n[ad_init]\nuse_dy_pricing = true");
    launch([this] {
        AdConfig::initAdConfig();
        // The argument says whether the switch is stored. True outlasts this launch; the later
        // enabling passes false and doesn't, so the second launch finds the system off and gets -1
        // as its price.
        ads().disableAdSystem(true);
        ads().initWithGDPRSkip(true);
        ads().passGDPRCheck();
        seconds(16);
        ads().enableAdSystem(false);
        fetch();
        // The 16 seconds spent switched off don't shorten the wait: the start comes about 15
        // seconds after the enabling, even with the fetch done.
        seconds(14.9f);
        EXPECT_FALSE(ads()._initialized);
        seconds(0.2f);
        EXPECT_TRUE(ads()._initialized);
    });
    launch([] { EXPECT_EQ(ads().getAvgPriceOfAdShow(Video, 1), -1) << "Only the switching off was stored."; });
}

TEST_F(ConfigurationTest, ConsentIsAskedOnceAndNotBeforeItsLevel) {
    writeAdFile({});
    launch([this] {
        AdConfig::initGDPR();
        AdConfig::autoCheckPrivacyBanner(0);
        seconds(11);
        AdConfig::autoCheckPrivacyBanner(1);
        AdConfig::autoCheckPrivacyBanner(2);
        EXPECT_FALSE(AdConfig::shouldShowGDPR());
        liveIn("BR");
        seconds(11);
        const std::string calls = takeCalls();
        EXPECT_NE(calls.find("nativeAutoShowGDPR"), calls.npos);
        // Equal positions mean a single call, although two levels ran the check. The line before
        // is needed, since two failed searches would be equal as well.
        EXPECT_EQ(calls.find("nativeAutoShowGDPR"), calls.rfind("nativeAutoShowGDPR"));
        EXPECT_TRUE(AdConfig::shouldShowGDPR() && !ads()._initialized);
        // The ads stay uninitialised while the question is open; this message from the native side
        // lets them start.
        say("nativeUpdateGDPRConsent");
        EXPECT_TRUE(ads()._initialized);
        EXPECT_TRUE(AdConfig::isEUCountry("AT") && AdConfig::isEUCountry("SK") && !AdConfig::needsGDPRConsent("fr"));
    });
}

TEST_F(ConfigurationTest, OnlyTimeInTheForegroundCounts) {
    using base::clock::jump;
    // Counts 120 seconds up to the first pause. The 1000 in the background are left out, and the
    // clock going back by 500 takes nothing away, so the next launch reads 120.
    launch([] {
        AdTimeCountUtils& times = *AdTimeCountUtils::getInstance();
        jump(120);
        times.onAppPause();
        jump(1000);
        times.onAppResume();
        jump(-500);
        times.onAppPause();
    });
    launch([this] {
        AdTimeCountUtils& times = *AdTimeCountUtils::getInstance();
        EXPECT_EQ(std::tuple(times.getInGameTimeTotal(), times.getFacebookShowTime()), std::tuple(120, 9999999));
        times.setLevelStartTime();
        times.setFacebookShowTime(true);
        // The time since the level's start is 5, then 5 + 35 = 40, then 40 - 50 = -10. The first
        // is raised to 30, the second is taken as it is, and the negative one leaves the 40
        // standing.
        for (const auto& [passes, lasted] : {std::pair(5, 30), {35, 40}, {-50, 40}}) {
            jump(passes);
            times.countLevelStartTime();
            EXPECT_EQ(times.getLastLevelTime(), lasted);
        }
        // No lower bound applies here, so the same sum of -10 comes through.
        EXPECT_EQ(times.getFacebookShowTime(), -10);
        EXPECT_EQ(takeEvents("ANA_kOnFacebookBannerBid").at(0)["last_lvl_time"], -10);
    });
}

TEST(AdTouches, ANodesScaleCountsOnce) {
    const auto node = engine::make<engine::Node>();
    node->setContentSize({100, 100});
    node->setScale(2);
    // The temporary touch lives until the whole return expression is done, so the bare pointer
    // stays valid during the call.
    const auto isIn = [&](float place) {
        return AdCommonUtils::isTouchInNode(engine::make<engine::Touch>(0, engine::Vec2(place, place)).get(),
                                            node.get());
    };
    // A size of 100 at scale 2 ends at 200. Were the scale applied twice, the node would reach 400
    // and 201 would still hit it.
    EXPECT_TRUE(isIn(199) && !isIn(201));
}

}  // namespace
