/*
 * Checks what the app reports to two ad services: conversions to Google, and sessions and ad
 * revenue to the Unity network. A conversion first asks a time service, then posts its query, and
 * its completion turns the answer into a result, which note() collects as text. Sessions and
 * revenue need an install credited to the network, and are stored until the server accepts them.
 * Each withId is one launch, and a later one in the same test finds the settings the earlier one
 * stored.
 */
#include "Online.h"
#include "base/Clock.h"
#include "base/Texts.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "hollix_sdk/HolliXClass/AdSource/IDFATool.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdType.h"
#include "hollix_sdk/HolliXClass/conversions/GoogleEvents.h"
#include "hollix_sdk/HolliXClass/conversions/UnityEventManager.h"

namespace {

using namespace std::string_literals;
using adsource::AdSourceUtils;
using testing::HasSubstr;

constexpr char Conversion[] = "/pagead/conversion/app/1.0", WorldTime[] = "/api/ip",
               GatewayTime[] = "/adtrack/www/wwwroot/getip.php";
// Both kinds share one path and differ in the query's event, so a fault set on Events hits both of
// them.
constexpr char Events[] = "/v1/events", Sessions[] = "/v1/events?event=session",
               Revenue[] = "/v1/events?event=ad_revenue";

/// What the completions have heard.
std::string outcomes;

// Writes the result type, channel, subchannel, material, country, price and error as one line of
// text. The type is 0 for a credited install, 1 for one that isn't credited and 2 for a failure.
// Appending makes a completion that is called twice show up as a longer text.
void note(AdMobResponseEvent* response) {
    outcomes +=
        base::format("%d %s|%s|%s|%s|%g|%s", response->GetResultType(), response->GetChannel().c_str(),
                     response->GetSubchannel().c_str(), response->GetMaterial().c_str(), response->GetCountry().c_str(),
                     double(response->GetPrice()), response->GetErrorMsg().c_str());
}

struct ConversionsTest : Online {
    static UnityEventManager& network() { return *UnityEventManager::GetUnityEventManager(); }

    void withId(const std::function<void()>& story) {
        // The event log is closed, so its uploads don't mix with the requests counted here.
        online("[VornGoolgLog]\nisOpen = false", [&] {
            for (const char* key : {adsource::GatewayIdKey, adsource::RealIdKey}) settings().set(key, "id"s);
            answer("getAndroidAPIVersion", [] { return 33; });
            story();
        });
    }
    // Returns what the completion reported and empties the collected text for the next case. An
    // empty result means that no completion has come.
    std::string outcomeOfFirstOpen() {
        SendFirstOpenEvent("secret", "link", note);
        settle();
        return std::exchange(outcomes, "");
    }
    void creditToTheNetwork(const std::string& campaign = "c1") {
        // The list's third to sixth entries come back in the queries as campaign_id, gamer_id,
        // game_id and install_ts. The campaign is pasted in as it is, so it must hold no quotation
        // mark.
        servers().settings().set("install_source", R"(["unityads","f",")" + campaign + R"(","g1","a1","1700000000"])");
        AdSourceUtils::getInstance()->callS2SApi();
        settle();
    }
    std::string lastQuery(const char* pattern) {
        const auto requests = servers().requests(pattern);
        return requests.empty() ? "" : requests.back().query;
    }
};

// ---- Conversions

TEST_F(ConversionsTest, EachKindHasItsAddress) {
    withId([this] {
        reply(WorldTime, R"({"client_ip": "1.2.3.4", "unixtime": 17})");
        const std::string head = "dev_token=t&link_id=l&";
        // The time service's whole seconds, 17, get a fraction of six digits.
        const std::string device =
            "&rdid=id&id_type=advertisingid&lat=0&app_version=1&os_version=33&sdk_version=1&timestamp=17.123456";
        SendGoogleEvent("t", "l", nullptr, 4);
        settle();
        EXPECT_EQ(lastQuery(Conversion), head + "app_event_type=view_item" + device);
        SendGoogleEventInAppPurchase("t", "l", nullptr, 1.5f);
        settle();
        EXPECT_EQ(lastQuery(Conversion),
                  head + "app_event_type=in_app_purchase" + device + "&value=1.5000&currency_code=USD");
        // The name is long enough to show a cut by a short buffer, and its "&lat=1#" must be
        // escaped, or it would add a parameter of its own and end the query.
        const std::string name(400, 'x');
        SendCustomEvent("t", "l", name + "&lat=1#", nullptr);
        settle();
        EXPECT_EQ(lastQuery(Conversion),
                  head + "&app_event_type=custom&app_event_name=" + name + "%26lat%3D1%23" + device);
        EXPECT_EQ(servers().requests(Conversion).at(0).method, "POST");
        EXPECT_EQ(takeEvents("ANA_kGotIP").at(0)["ip"], "1.2.3.4");
    });
}

TEST_F(ConversionsTest, WhatAnAnswerMeans) {
    withId([this] {
        const auto credited = [](const std::string& campaign) {
            return R"({"ad_events": [{"external_customer_id": 9876543210, "campaign_name": ")" + campaign + "\"}]}";
        };
        const std::pair<std::string, std::string> cases[] = {
            {credited("#美国_a_b_c_d_e_f_@2@&1.5&x"), "0 GoogleS2S|#美国_a_b_c_d_e_f_@2@&1.5&x|9876543210|US|3|"},
            {credited("#捷克__a_b_c_d_e_f_@x@&y&z"), "0 GoogleS2S|#捷克__a_b_c_d_e_f_@x@&y&z|9876543210|CZ|0|"},
            {credited("#美国_a_b_c_d_e_@2@&1.5&x"), "0 GoogleS2S|#美国_a_b_c_d_e_@2@&1.5&x|||0|"},
            {R"({"ad_events": [], "attributed": false})", "1 ||||0|"},
            {R"({"ad_events": [1]})", R"(2 ||||0|[err 1]:{"ad_events": [1]})"},
            {credited(""), "2 ||||0|[err 2]:"},
            {WebPage, "2 ||||0|[err 3]: no Response data"},
            {R"({"ad_events": []})", R"(2 ||||0|[err 6]:{"ad_events": []})"},
            {R"({"ad_events":[],"attributed":false,"errors":[1]})",
             R"(2 ||||0|[err 6]:{"ad_events":[],"attributed":false,"errors":[1]})"},
            {"{}", "2 ||||0|[err 7]:{}"},
        };
        for (const auto& [answer, outcome] : cases) {
            reply(Conversion, answer);
            EXPECT_EQ(outcomeOfFirstOpen(), outcome);
            EXPECT_EQ(takeLines("conversions"),
                      outcome[0] == '2' ? "A conversion has failed: " + outcome.substr(8, 7) : "");
        }
        reply(Conversion, "secret is wrong", 403);
        EXPECT_EQ(outcomeOfFirstOpen(), "2 ||||0|[err 4]:secret is wrong");
        // The server's text goes to the completion, while the log line stops at the error's
        // number.
        EXPECT_EQ(takeLines("conversions"), "A conversion has failed: [err 4]");
    });
}

TEST_F(ConversionsTest, TheGatewayTellsTheTimeWhenTheWorldDoesNot) {
    withId([this] {
        reply(GatewayTime, R"({"ip": "1.2.3.4", "time": 18})");
        // An error status and a web page with status 200 must both lead to the gateway, whose 18
        // then stands in the timestamp.
        for (const int status : {500, 200}) {
            reply(WorldTime, WebPage, status);
            EXPECT_EQ(outcomeOfFirstOpen(), "1 ||||0|");
            EXPECT_THAT(lastQuery(Conversion), HasSubstr("timestamp=18.123456"));
        }
        EXPECT_EQ(takeLines("conversions"), "The answer of /api/ip is no JSON.");
        reply(GatewayTime, WebPage);
        EXPECT_EQ(outcomeOfFirstOpen(), "2 ||||0|[err 5]: ip time");
        EXPECT_THAT(takeLines("conversions"), HasSubstr("The answer of "s + GatewayTime + " is no JSON."));
        // Without a time no conversion is sent, so the count stays at the two from the loop.
        EXPECT_EQ(count(Conversion), 2u);
    });
}

TEST_F(ConversionsTest, TheFirstStartIsTriedFourTimesALaunchUntilItIsAnswered) {
    const auto tryFiveTimes = [this] {
        for (int i = 0; i < 5; ++i) {
            AdSourceUtils::getInstance()->callGoogleS2SAPI();
            settle();
        }
        return count(Conversion);
    };
    withId([&] {
        servers().setFault(Conversion, {Fault::Fail});
        // The fifth call sends nothing, as a launch has four tries.
        EXPECT_EQ(tryFiveTimes(), 4u);
    });
    // The tries start anew with the launch, and the first answer ends them. The third launch
    // remembers that answer and sends nothing.
    withId([&] { EXPECT_EQ(tryFiveTimes(), 1u); });
    withId([&] { EXPECT_EQ(tryFiveTimes(), 0u); });
}

// ---- Sessions and revenue

TEST_F(ConversionsTest, ASessionIsSentUntilItIsAccepted) {
    withId([this] {
        reply(Events, WebPage);
        // The & and # must arrive escaped in campaign_id, or they would break up the query.
        creditToTheNetwork("c&1#");
        EXPECT_EQ(takeLines("conversions"), "A web page has answered in place of the ad network.");
        EXPECT_EQ(lastQuery(Sessions),
                  "aid=id&tracking_enabled=1&campaign_id=c%261%23&game_id=a1&platform=android&store_id=org.example.gems"
                  "&event=session&ts=1800000000&install_ts=1700000000&was_conversion_attributed=1&gamer_id=g1");
        // The web page is no acceptance, so the session's time stays stored. Each time is followed
        // by a *.
        EXPECT_EQ(settings().getText("UnityEventsSaveKey_SessionTsLog"), "1800000000*");

        SessionEvent_st other{.platform = "ios"};
        EXPECT_THAT(network().FormatSessionUrl(&other), HasSubstr("/v1/events?tracking_enabled=0&"));
        other.adId = "x";
        EXPECT_THAT(network().FormatSessionUrl(&other), HasSubstr("/v1/events?ifa=x&"));
    });
    withId([this] {
        for (int i = 0; i < 3; ++i) {
            network().scanUnityEventLogSend();
            // The first scan isn't settled, so the second comes while the session may still be on
            // its way, and must not send it again.
            if (i > 0) settle();
        }
        EXPECT_EQ(count(Sessions), 1u);
        EXPECT_EQ(settings().getText("UnityEventsSaveKey_SessionTsLog"), "");
        // Of the 200 times from 1001 to 1200 the newest hundred stay, so the stored text begins
        // with 1101.
        for (int time = 1001; time <= 1200; ++time) network().setNewEventRecordSession(std::to_string(time));
        EXPECT_EQ(settings().getText("UnityEventsSaveKey_SessionTsLog").substr(0, 5), "1101*");
    });
}

TEST_F(ConversionsTest, RevenueGoesOutInWindowsAndOutlivesAFailure) {
    const auto showVideo = [] {
        // The price is for a thousand displays: 14 gives a value of 0.014 for this one.
        ad::AdWorthUtils::getInstance()->hasDisplayPlacementWithPrice("video", ad::AdType::AdType_Video_Admob, "", 14);
    };
    withId([&] {
        UnityEventManager::scanUnityEventRevenue();
        creditToTheNetwork();
        showVideo();
        seconds(3);
        EXPECT_THAT(lastQuery(Revenue), HasSubstr("&event=ad_revenue&value=0.014&currency=USD&ts=180000000"));
        seconds(57);
        showVideo();
        servers().setFault(Events, {Fault::Fail});
        // 3 + 57 + 240 seconds make 300, and the second video is still held back, because the next
        // window ends 300 seconds after the first request. The failed request is then repeated
        // every 3 seconds.
        seconds(240);
        ASSERT_EQ(count(Revenue), 1u);
        seconds(9.5f);
        const auto requests = servers().requests(Revenue);
        ASSERT_GE(requests.size(), 3u);
        EXPECT_NEAR(requests[1].time - requests[0].time, 300, 0.1);
        EXPECT_NEAR(requests[2].time - requests[1].time, 3, 0.1);
    });
    withId([&] {
        UnityEventManager::scanUnityEventRevenue();
        seconds(10);
        EXPECT_EQ(count(Revenue), 1u);
        // The stored record goes out with the time of its own window, about 300 seconds after the
        // start, and not with the time of this launch.
        EXPECT_THAT(lastQuery(Revenue), HasSubstr("value=0.014&currency=USD&ts=180000030"));
        showVideo();
        seconds(6);
        EXPECT_EQ(count(Revenue), 2u) << "The last window lies in the future, and holds nothing up.";
    });
}

TEST_F(ConversionsTest, TheRevenueOfAnotherInstallIsDropped) {
    withId([this] {
        network().SaveActData("c", "g", "a");
        network().UnityPurchaseEventCountEcpm(12.5f);
        UnityEventManager::scanUnityEventRevenue();
        seconds(4);
        EXPECT_EQ(count(Events), 0u);
        // The default of -1 tells a stored 0 from a missing entry, so this shows that the sum was
        // reset.
        EXPECT_EQ(settings().getFloat("UnityEventsSaveKey_AdRevenueEcmpCount", -1), 0);
    });
}

TEST_F(ConversionsTest, OfAHundredPendingRecordsTheNewestAreStored) {
    constexpr char Key[] = "UnityEventsSaveKey_AdRevenueTsLog";
    withId([&] {
        creditToTheNetwork();
        // Of these entries, "x", the pair without a value, the one with time 0 and the one with a
        // text for its value are skipped. Time 5 occurs twice, and the later 0.25 replaces 0.5
        // instead of being added.
        settings().set(Key, R"([[5, 0.5], "x", [6], [0, 1], [7, "x"], [5, 0.25]])"s);
        network().readUnityEventRecordAdRevenue();
        network().setNewEventRecordAdRevenue(9, 0.5f);
        EXPECT_EQ(settings().getText(Key), "[[5, 0.25], [9, 0.5]]");

        for (int i = 0; i < 100; ++i) network().setNewEventRecordAdRevenue(Morning + i, 0.014f);
        // The limit is the stored text's length, just under 3000 characters, and not a count of
        // records; the lower bound shows that the room is used.
        EXPECT_THAT(settings().getText(Key).size(), testing::AllOf(testing::Gt(2950u), testing::Le(2999u)));
        UnityEventManager::scanUnityEventRevenue();
        seconds(3.5f);
        // Memory still holds what the stored text had no room for, so the oldest record, from time
        // 5, goes first.
        EXPECT_THAT(lastQuery(Revenue), HasSubstr("&ts=5&"));
    });
    withId([&] {
        // Read before the scan, as sending may change the stored text. The newest record must be
        // its last, and its first is the one this launch sends first.
        const json::List stored = json::parse(settings().getText(Key)).asList();
        EXPECT_EQ(stored.back()[size_t(0)], Morning + 99);
        UnityEventManager::scanUnityEventRevenue();
        seconds(3.5f);
        EXPECT_THAT(lastQuery(Revenue), HasSubstr("&ts=" + stored.front()[size_t(0)].toText() + "&"));
    });
}

}  // namespace
