#include <filesystem>

#include "Online.h"
#include "base/Clock.h"
#include "engine/files/Files.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdFlowLogHandle.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdType.h"
#include "hollix_sdk/HolliXClass/cloud_log/EventLog.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "servers/services/CloudLog.h"

namespace {

using namespace vornAnalytics;
using ad::AdType;
using testing::HasSubstr;

constexpr char Registration[] = "ANA_kRegistUser ANA_AdWorth001_kLoginDays_230601";

struct HubTest : Online {
    static std::string namesOf(const json::List& events, const char* key) {
        std::string names;
        for (const json::Value& event : events) names += (names.empty() ? "" : " ") + event[key].asText();
        return names;
    }
    std::string takeNames() { return namesOf(takeEvents(), "event"); }

    /// What the phone has heard, as `name {"a":1}`, without the base properties.
    std::string takeReports() {
        std::string text;
        for (const json::Value& event : takeEvents()) {
            json::Object own = event.asObject();
            for (const char* key : {"event", "idx", "mediation", "user_id", "time", "local_time", "ver", "group",
                                    "adGroup", "group_dynamic", "use_special_bind"})
                own.erase(key);
            text += event["event"].asText() + " " + json::Value(own).toText();
        }
        return text;
    }
};

#define EXPECT_REPORT(call, report) \
    hub().call;                     \
    EXPECT_EQ(takeReports(), report)

TEST_F(HubTest, AnInstallRegistersOnceAndItsEventsAreNumberedThrough) {
    launch([this] {
        answer("getTotalMemory", [] { return 4096; });
        hub();
        EXPECT_EQ(takeReports(), R"(ANA_kRegistUser {"device_memory":4096,"first_ver":1})"
                                 R"(ANA_AdWorth001_kLoginDays_230601 {"currency":"USD","value":0.0099999997764825821,)"
                                 R"("vorn_ad_purchase":0.0099999997764825821})"
                                 R"(ANA_kAppStart {"app_start_time":1})");
        hub().onGotUserIDFA("id");
        hub().onGotIPAndServerTime("1.2.3.4", 0);
        hub().onAdWorthCountryGot("DE");
    });
    launch([this] {
        hub().onGotUserIDFA("id");
        hub().onGotIPAndServerTime("1.2.3.4", 0);
        hub().onAdWorthCountryGot("DE");
        const json::List events = takeEvents();
        ASSERT_EQ(namesOf(events, "event"), "ANA_kAppStart");
        const json::Value& start = events[0];
        EXPECT_EQ(start["app_start_time"], 2);
        EXPECT_EQ(start["idx"], 7);
        EXPECT_EQ(start["time"], Morning);
        EXPECT_EQ(start["user_id"], HollixFile::getInstance()->getRandomUUID());
        EXPECT_EQ(start["mediation"], "inhouse");
        EXPECT_EQ(start["use_special_bind"], false);
        EXPECT_THAT(start["local_time"].asText(), testing::MatchesRegex("2027-01-1. ..:..:00"));
        EXPECT_EQ(start.asObject().size(), 12u);
        EXPECT_FALSE(std::filesystem::exists(engine::Files::get().getInsyncPath() + "vorn.hollix.log"));
    });
}

TEST_F(HubTest, APlayerOfAnOlderVersionIsAnUpdate) {
    launch([] { HollixFile::getInstance()->getFirstVersionCode(); });
    for (const char* names : {"ANA_kUpdateUser ANA_kAppStart", "ANA_kAppStart"}) {
        launch([&] {
            answer("getAppVersion", [] { return 2; });
            hub();
            EXPECT_EQ(takeNames(), names);
        });
    }
}

TEST_F(HubTest, ReportsOfLevelsRewardsAndTheInstall) {
    launch([this] {
        hub();
        takeEvents();
        base::clock::advance(50);
        EXPECT_REPORT(onAppResume(), "ANA_kAppOnResume {}");
        base::clock::advance(1.999);
        EXPECT_REPORT(onAppPause(), R"(ANA_kAppOnPause {"session_time":1})");
        EXPECT_REPORT(onAppPause(), R"(ANA_kAppOnPause {"session_time":0})");
        base::clock::advance(5);
        base::clock::jump(-3600);
        EXPECT_REPORT(onAppPause(), R"(ANA_kAppOnPause {"session_time":5})");
        EXPECT_REPORT(onLevelStart(3), R"(ANA_kLevelStart {"level_id":3})");
        EXPECT_REPORT(onLevelEnd(3, Hub::LevelWon, 40, 0, {}),
                      R"(ANA_kLevelEnd {"end_type":1,"level_id":3,"level_time":40,"moves":0})");
        EXPECT_REPORT(onLevelEnd(3, Hub::LevelFailed, 40, 9, {{"level_id", "x"}}),
                      R"(ANA_kLevelEnd {"end_type":2,"level_id":"x","level_time":40})");

        EXPECT_REPORT(getReward(1, 2, {}), R"(ANA_GetRvReward {"level_id":2,"timing":1})");
        EXPECT_REPORT(initPurchase(1, 2, 3), R"(ANA_InitPurchase {"level_id":3,"sku":1,"timing":2})");
        EXPECT_REPORT(inAppPurchased(1, 2, 3, {{4, 5}}),
                      R"(ANA_InAppPurchase {"items":"{\"4\":5}","level_id":2,"sku":1,"timing":3})");
        EXPECT_REPORT(consume(1, 2, 3, {{3, 1}, {12, 5}}),
                      R"(ANA_Consume {"count":2,"items":"{\"12\":5,\"3\":1}","level_id":3,"sku":1})");
        EXPECT_REPORT(PaymentAction(1, 2, 3, 4), R"(ANA_PaymentAction {"action":3,"error":4,"shop_id":1,"timing":2})");

        EXPECT_REPORT(onAdWorthCountryGot(""), R"(ANA_kUpdateCountry {"country":""})");
        EXPECT_REPORT(onGotIPAndServerTime("", 0), "");
        EXPECT_REPORT(onGotIPAndServerTime("1.2.3.4", 0), R"(ANA_kGotIP {"ip":"1.2.3.4"})");
        EXPECT_REPORT(onGotUserIDFA("id"), R"(ANA_kGotUserIDFA {"user_idfa":"id"})");
        EXPECT_REPORT(onAdSourceGot("a", "b", "c", "d", "e", 1e30f, "f", "g"),
                      R"(ANA_kAdSourceGot {"api":"a","campaign_Id":"f","channel":"b","country":"e","fb_deeplink":"g",)"
                      R"("price":2147483647,"sub_channel_creative":"d","sub_channel_from":"c"})");
        const std::string letters(96, 'x');
        for (const auto& [end, left] : {std::pair("ab", "ab"), {"abc", "ab"}, {"美国", ""}}) {
            hub().onAdSourceGot("", "", letters + end, "", "", 0, "", "");
            EXPECT_EQ(takeEvents().at(0)["sub_channel_from"], letters + left);
        }
    });
}

TEST_F(HubTest, ReportsOfAds) {
    launch([this] {
        hub();
        takeEvents();
        EXPECT_REPORT(onAdShouldShow(Hub::VideoAd, "t", 4),
                      R"(ANA_kAdShouldShow {"ad_type":3,"level":4,"timing":"t"})");
        EXPECT_REPORT(onInternetOKShouldShowAd("p"), R"(ANA_kAdShouldShowNetOk {"ad_id":"p"})");
        EXPECT_REPORT(onAdShow("a", 1.2345f, AdType::AdType_Video_Admob, "p", "t", "n"),
                      R"(ANA_kAdShow {"ad_id":"a","ad_platform":"p","ad_show_days":"0","ad_type":300,"ecpm":1234,)"
                      R"("network_info":"n","timing":"t"})");
        EXPECT_EQ(settings().getInt("ana20201231_adlogindex"), 1);
        EXPECT_REPORT(onAdShowFailed(ad::AdShowType::Interstitial, "none"),
                      R"(AdShowFail {"vornctm_ad_show_type":"inter","vornctm_fail_type":"none"})");
        EXPECT_REPORT(onAdClicked("a"), R"(ANA_kAdClick {"ad_id":"a"})");
        EXPECT_REPORT(onAdRequestEnd({{"a", "1"}, {"country", "x"}}),
                      R"(ANA_kVornAdRequestEnd {"a":"1","country":""})");
        json::Object bid{{"a", 1}};
        EXPECT_REPORT(onGoogbigRequest(bid), R"(ANA_kGBidVornServerRequest {"a":1})");
        EXPECT_TRUE(bid.contains("idx"));
        EXPECT_REPORT(onGoogbigResponse(bid), R"(ANA_kGBidVornServerResponse {"a":1})");
        EXPECT_REPORT(onBannerShowOrRefresh("a", 1.5f, 1, 2, 3),
                      R"(ANA_kOnBannerShowOrRefresh {"ad_id":"a","ecpm":1.5,"showing_nowtime":3,"showing_oldtime":2,)"
                      R"("showing_time":1})");
        EXPECT_REPORT(onFacebookBannerBid(1, 2), R"(ANA_kOnFacebookBannerBid {"last_lvl_time":2,"old_time":1})");
        EXPECT_REPORT(onGetInternalAdConfig("7x", "a"), R"(ANA_kInternalAdConfig {"ad_id":"a","type":7})");
        EXPECT_REPORT(onDownloadInternalAd("x", "a"), R"(ANA_kInternalAdDownload {"ad_id":"a","type":0})");
        EXPECT_REPORT(onMapInternalAdShow("a"), R"(ANA_kMapIconShow {"ad_id":"a"})");
        EXPECT_REPORT(onLevelOverInternalAdTableShow("a"), R"(ANA_kLevelOverIconTableShow {"ad_id":"a"})");
        EXPECT_REPORT(onInternalAdInterstitialShow("7", "a", 2),
                      R"(ANA_kInternalAdInterstitialShow {"ad_id":"a","result":2,"type":7})");

        EXPECT_EQ(hub().getAdTypeName(AdType::AdType_Interstitial_Admob), "AdType_Interstitial_Admob");
        EXPECT_EQ(hub().getAdTypeName(AdType::AdType_Video_Facebook_Bid), "AdType_Video_Facebook");
        EXPECT_EQ(hub().getAdTypeName(AdType::AdType_AppOpenAds_Admob), "");
        EXPECT_EQ(Hub::_getEventNameWithEventType(RFcEventType), "ANA_kUnknown");
    });
}

TEST_F(HubTest, AShowTakesTheFlowAlongAndAFailureOnlyReadsIt) {
    asset("sdk_event.json", R"({"activated": {"ANA_kAdShow": 1, "AdShowFail": 1}})");
    launch([this] {
        ad::AdFlowLogHandle::setFlowLogMode(true);
        ad::AdFlowLogHandle& log = *ad::AdFlowLogHandle::share(ad::AdShowType::Video);
        log.addAdStateInfo("unit", AdType::AdType_Video_Admob, ad::AdFlowLogState::Loaded);
        const std::string flow = log.getAdFlowInfo(false).at(0);

        hub().onAdShowFailed(ad::AdShowType::Video, "none");
        const json::Value failure = takeEvents("AdShowFail").at(0);
        EXPECT_EQ(failure["vornctm_flow_0"], flow);
        EXPECT_EQ(failure["vornctm_other_idx"], "__0");
        EXPECT_EQ(failure["vornctm_session_changed"], false);

        for (int i = 0; i < 2; ++i) hub().onAdShow("unit", 1, AdType::AdType_Video_Admob, "", "", "");
        const json::List shows = takeEvents("ANA_kAdShow");
        EXPECT_EQ(shows.at(0)["flow_0"], flow);
        EXPECT_FALSE(shows.at(1).has("flow_0"));
    });
}

TEST_F(HubTest, TheFileSwitchesEventsAndPrunesThem) {
    asset("sdk_event.json",
          R"({"base_properties": ["idx", "time", "other"], "activated": {"a": ["vornctm_x"], "b": 1}})");
    launch([this] {
        hub();
        EXPECT_EQ(takeNames(), "ANA_AdWorth001_kLoginDays_230601");
        const Hub::Texts texts{{"x", "1"}, {"event_name", "mine"}};
        EXPECT_REPORT(onLevelStart(1), "");
        EXPECT_REPORT(_onVornANACustomEvent("c", texts), "");
        EXPECT_REPORT(_onVornANACustomEvent("a", texts), R"(a {"vornctm_x":"1"})");
        EXPECT_REPORT(_onVornANACustomEvent("b", json::Object{{"y", 2}}),
                      R"(b {"vornctm_event_name":"ANA_kce_b","vornctm_firstver":"1","vornctm_y":2})");
        EXPECT_REPORT(onVornANACustomEvent("c", texts),
                      R"(c {"vornctm_event_name":"mine","vornctm_firstver":"1","vornctm_x":"1"})");
        EXPECT_REPORT(onVornAnalyticsEventNoParam("c"), R"(c {"event_type_int":94})");
        hub().sendRFcEvent("a", {{"time", "mine"}, {"other", 1}, {"y", 1}});
        EXPECT_EQ(takeEvents().at(0).toText(), R"({"event":"a","idx":6,"other":1,"time":"mine"})");
    });
}

TEST_F(HubTest, ABrokenFileCostsALineAndAMissingOneADialog) {
    asset("sdk_event.json", R"({"activated": {"ANA_kLevelStart")");
    launch([this] {
        hub().onLevelStart(1);
        EXPECT_TRUE(takeEvents("ANA_kLevelStart").empty());
        EXPECT_EQ(takeLines("analytics"), "sdk_event.json is broken: every event is off.");
        EXPECT_EQ(takeCalls(), "");
    });
    std::filesystem::remove(folder() + "/assets/sdk_event.json");
    launch([this] {
        hub();
        EXPECT_THAT(takeCalls(), HasSubstr("BigQuery事件配置文件sdk_event.json不存在"));
    });
}

TEST_F(HubTest, AListedDeviceOnlyRegisters) {
    launch([this] {
        settings().set("diu_did_21038", std::string("device"));
        Hub::addAnalyticsBlacklist("device");
        hub().onVornAnalyticsEventNoParam("a");
        EXPECT_EQ(takeNames(), Registration);
    });
}

TEST_F(HubTest, WhoHearsWhat) {
    const std::string start = Registration + std::string(" ANA_kAppStart");
    const struct {
        std::string log, phone, cloud;
    } cases[] = {
        {"type = logging_all", start, start + " custom"},
        {"type = firebase_all", start + " custom", ""},
        {"type = firebase_watch\nisOpen = true", start, start + " custom"},
        {"FilterOrNot = true", start, "ANA_kRegistUser"},
        {"type = loging_all", start + " custom", ""},
    };
    for (const auto& each : cases) {
        std::filesystem::remove_all(folder() + "/data");
        online("[VornGoolgLog]\n" + each.log, [&] {
            hub().onVornANACustomEvent("custom", Hub::Texts());
            settle();
            EXPECT_EQ(takeNames(), each.phone) << each.log;
            EXPECT_EQ(namesOf(servers().state<servers::CloudLog>().records(), "event_name"), each.cloud) << each.log;
            EXPECT_EQ(takeLines("event log"), each.log == "type = loging_all" ? "type拼写错误!" : "");
        });
    }
}

}  // namespace
