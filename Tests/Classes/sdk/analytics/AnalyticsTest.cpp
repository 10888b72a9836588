/*
 * Drives the game through whole sessions and compares what arrives at the phone, in the cloud log
 * and at the ad services. Tests fire events through hub(), ask source() where the install came
 * from, and read the outcome from the host's log with heard() or from the servers with cloud() and
 * count(). Each start() is a launch in the same player's folder, so a number that a later launch
 * needs travels in a small file there. Faults, late answers and absences are injected to show
 * events that get lost, doubled or sent too early.
 */
#include <filesystem>

#include <gmock/gmock.h>
#include <unistd.h>

#include "Support/Game/Game.h"
#include "base/SafeFile.h"
#include "engine/files/Settings.h"
#include "engine/stage/Application.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdType.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/conversions/GoogleEvents.h"
#include "servers/Servers.h"
#include "servers/services/CloudLog.h"
#include "servers/services/Reports.h"
#include "servers/services/Tokens.h"

namespace {

using servers::CloudLog;
using servers::Fault;
using servers::Servers;
using servers::Tokens;

constexpr char FirstOpen[] = "/pagead/*?app_event_type=first_open";

struct AnalyticsTest : Game {
    static auto& hub() { return *vornAnalytics::VornGoogleAnalytics::getInstance(); }
    static auto& source() { return *adsource::AdSourceUtils::getInstance(); }

    /// The properties of the events in the host's log: all, or those of one name.
    json::List heard(const std::string& name = "ANA_") {
        // The name is compared as a prefix, so the default takes names that begin with ANA_; an
        // event such as AdShowFail has to be asked for by its own name.
        json::List events;
        for (const std::string& line : lines())
            if (line.starts_with("host: SendGoogleAnalyticsEventLog " + name))
                events.push_back(json::parse(line.substr(line.find('{'))));
        return events;
    }
    CloudLog& cloud() { return servers().state<CloudLog>(); }
    // Settles before it looks, so a caller that needs a starting count, such as uploads below,
    // takes it under the same conditions as the later one.
    size_t count(const char* pattern) {
        settle();
        return servers().requests(pattern).size();
    }
    static int numberOf(const json::Value& record) { return std::stoi(record["vorn_idx"].asText()); }
    void minimiseAndRestore() {
        stayAway();
        settle();
    }
};

// ---- Events

TEST_F(AnalyticsTest, ThePhoneHearsANewPlayerWinAndComeBack) {
    start([this] {
        winLevel();
        const json::Value registration = heard("ANA_kRegistUser").at(0), end = heard("ANA_kLevelEnd").back();
        EXPECT_EQ(registration["idx"], 1);
        EXPECT_EQ(registration["device_memory"], 4096);
        EXPECT_EQ(registration["group"], 27);
        EXPECT_EQ(heard("ANA_kAdSourceGot").at(0)["channel"], "google-play");
        EXPECT_EQ(end["level_id"], 1);
        EXPECT_EQ(end["end_type"], 1);
        // The index is read after the game has gone to the background, so that events sent on the
        // way out are already counted in it.
        engine::Application::get()->enterBackground();
        base::replaceFile(folder() + "/count", std::to_string(engine::Settings::get().getInt("ana20201231_logindex")));
    });
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder()))
        EXPECT_NE(file.path().filename(), "vorn.hollix.log");
    start([this] {
        EXPECT_TRUE(heard("ANA_kRegistUser").empty());
        const json::Value begin = heard("ANA_kAppStart").at(0);
        EXPECT_EQ(begin["app_start_time"], 2);
        // Numbering goes on across launches: if the first run left 9 in the file, this start must
        // carry 10.
        EXPECT_EQ(begin["idx"], std::stoi(*base::readFile(folder() + "/count")) + 1);
    });
}

TEST_F(AnalyticsTest, TheCloudGetsThemInBatchesAndNoSecretIsShown) {
    std::mutex mutex;
    std::string printed;
    useServers([&](Servers& servers) {
        // The lines are collected under a mutex because they can arrive while the test's own code
        // is running; the same lock is taken again before printed is searched.
        servers.arrivals.append([&](const std::string& line) {
            const std::lock_guard guard(mutex);
            printed += line + "\n";
        });
    });
    start([&] {
        wait(0.5f);
        ASSERT_EQ(count(Tokens::Path), 1u);
        const servers::Request first = servers().requests(CloudLog::Path).at(0);
        // The first upload must follow its token within 0.2 s, so events are not held back for the
        // 60 s beat at launch.
        EXPECT_NEAR(first.time, servers().requests(Tokens::Path)[0].time, 0.2);
        EXPECT_EQ(json::parse(first.body)["logName"], "projects/gems-sample/logs/events");

        minimiseAndRestore();
        hub().onAdShowFailed(ad::AdShowType::Video, "none");
        engine::Application::get()->enterBackground();
        settle();
        // One pause comes from minimiseAndRestore() and one from the enterBackground() just above.
        // The failed show goes to the cloud alone, so the phone's log must have nothing of it.
        EXPECT_EQ(cloud().records("ANA_kAppOnPause").size(), 2u);
        EXPECT_EQ(cloud().records("AdShowFail").back()["vornctm_fail_type"], "none");
        EXPECT_TRUE(heard("AdShowFail").empty());
        engine::Application::get()->enterForeground();

        // Twenty starts fill one batch, which leaves at once and raises the count by exactly one.
        // The single click after them does not fill another, so it waits for the upload due 60 s
        // after the first.
        const size_t uploads = count(CloudLog::Path);
        for (int i = 0; i < 20; ++i) hub().onLevelStart(100 + i);
        EXPECT_EQ(count(CloudLog::Path), uploads + 1);
        hub().onAdClicked("waits");
        wait(60);
        EXPECT_NEAR(servers().requests(CloudLog::Path).back().time - first.time, 60, 0.5);
        EXPECT_EQ(cloud().records("ANA_kAdClick").size(), 1u);

        // The refused click must not be lost. The first return fetches a second token while the
        // cloud still holds one click; the next return delivers the second click together with a
        // report of the 401.
        cloud().revokeTokens();
        hub().onAdClicked("is refused");
        minimiseAndRestore();
        EXPECT_EQ(count(Tokens::Path), 2u);
        EXPECT_EQ(cloud().records("ANA_kAdClick").size(), 1u);
        minimiseAndRestore();
        ASSERT_EQ(cloud().records("VGL_SendToServer_Failed").size(), 1u);
        EXPECT_EQ(cloud().records("VGL_SendToServer_Failed")[0]["vornctm_code"], "401");
        EXPECT_EQ(cloud().records("ANA_kAdClick").size(), 2u);
        // Each record's number is compared with its place, counted from 1, so a lost, repeated or
        // swapped event breaks the match from there on.
        for (int number = 0; const json::Value& record : cloud().records()) EXPECT_EQ(numberOf(record), ++number);

        const std::lock_guard guard(mutex);
        for (const std::string& line : lines()) printed += line + "\n";
        // The first seven characters are the scheme "Bearer ", so what is searched for is the
        // token alone. The search covers both the servers' arrivals and the game's own log.
        for (const std::string& secret :
             {first.header("authorization").substr(7), std::string("sample-dev-token"), std::string("PRIVATE KEY")})
            EXPECT_EQ(printed.find(secret), printed.npos) << secret;
    });
}

TEST_F(AnalyticsTest, WhatWasInABatchOutlivesFailuresAndAKill) {
    useServers([](Servers& servers) { servers.setFault(CloudLog::Path, {Fault::Fail}); });
    start([this] {
        wait(2);
        minimiseAndRestore();
        minimiseAndRestore();
        // A hanging answer leaves the batch sent but unconfirmed, which is the state the kill has
        // to hit. The failures before it have already built up a backlog.
        servers().setFault(CloudLog::Path, {Fault::Hang});
        for (int i = 0; i < 20; ++i) hub().onLevelStart(100 + i);
        settle();
        const json::Value batch = json::parse(servers().requests(CloudLog::Path).back().body);
        // Keeps the number of the last event in the open batch, since no variable of this run
        // survives the kill.
        base::replaceFile(folder() + "/last", batch["entries"].asList().back()["jsonPayload"]["vorn_idx"].asText());
        // _exit ends the process without destructors or exit handlers, so nothing can be saved on
        // the way out; the status still tells whether an expectation failed.
        _exit(HasFailure());
    });
    useServers();
    start([this] {
        settle();
        const json::List records = cloud().records();
        const int last = std::stoi(*base::readFile(folder() + "/last"));
        // Twenty of the numbers belong to the level starts, so a last number above 25 means that
        // at least six other events were at stake too.
        ASSERT_GT(last, 25);
        // The second launch adds events of its own, so there must be more records than the killed
        // run had numbered.
        ASSERT_GT(records.size(), size_t(last));
        for (int number = 0; const json::Value& record : records) EXPECT_EQ(numberOf(record), ++number);
    });
}

TEST_F(AnalyticsTest, WithoutTheListOfEventsThePhoneSaysSo) {
    leaveOut({"sdk_event.json"});
    start([this] {
        ASSERT_TRUE(waitFor("host_card"));
        EXPECT_EQ(text("host_card/text"), "BigQuery事件配置文件sdk_event.json不存在");
    });
}

// ---- Where the install came from

TEST_F(AnalyticsTest, ACampaignReplacesTheReferrerAndIsRemembered) {
    // The name mixes Chinese text with #, @ and &, which have a meaning in addresses, so a slip in
    // escaping would change it on the way.
    const std::string campaign = "#美国_a_b_c_d_e_f_@2@&1.5&x";
    setHost("referrer", "gems://fb.sample?pid=p1&creative_name=c7&country=DE&ecpm=2.5&campaign_id=42");
    useServers([&](Servers& servers) {
        servers.settings().set("campaign", campaign);
        // Ten seconds of delay put the checks at 2 s before this answer, while those after the
        // further 15 s come well behind it.
        servers.setFault("/api/ip", {.kind = Fault::Slow, .seconds = 10});
    });
    const auto describe = [] {
        return source().getCurrentChannel() + " " + source().getCurrentSubChannelFrom() + " " +
               source().getCurrentSubChannelCreative() + " " + source().getCurrentCountry();
    };
    start([&] {
        wait(2);
        EXPECT_EQ(describe(), "facebook p1 c7 DE");
        // The event carries a thousand times the referrer's ecpm: 2.5 becomes 2500.
        EXPECT_EQ(heard("ANA_kAdSourceGot").at(0)["price"], 2500);
        EXPECT_EQ(ad::AdWorthUtils::getInstance()->getUserCountry(), "DE");

        SendCustomEvent("", "", "meanwhile", nullptr);
        wait(15);
        EXPECT_EQ(count("/pagead/*?app_event_name=meanwhile"), 1u);
        EXPECT_EQ(describe(), "GoogleS2S " + campaign + " 9876543210 US");
        EXPECT_EQ(source().getCurrentPrice(), 3);
        const json::Value items = servers::reports(servers(), "retention", 307).at(0)["i"];
        EXPECT_EQ(items.asList().size(), 30u);
        EXPECT_EQ(items[4], campaign);
    });
    useServers();
    start([&] {
        wait(2);
        EXPECT_EQ(describe(), "GoogleS2S " + campaign + " 9876543210 US");
        // The second launch must take the origin from what was stored: the host is asked for none
        // of the three sources, and the first open is not reported again.
        EXPECT_EQ(countLines("host: callFacebook") + countLines("host: callGoogle") + countLines("host: requestGoogle"),
                  0);
        EXPECT_EQ(count(FirstOpen), 0u);
    });
}

TEST_F(AnalyticsTest, ALateIdBringsEachQuestionOnceAndThenTheSession) {
    setHost("advertising_id_delay", "10");
    useServers([](Servers& servers) {
        servers.settings().set("install_source", R"(["unityads","f","c1","g1","a1","1700000000"])");
    });
    start([this] {
        const char* question = "/adtrack/*?act=114";
        // The id arrives at 10 s, so at 9 s nothing may have been asked, and at 12 s both
        // questions are out. The absence that follows must not repeat them.
        wait(9);
        EXPECT_EQ(count(FirstOpen) + count(question), 0u);
        wait(3);
        minimiseAndRestore();
        EXPECT_EQ(count(FirstOpen), 1u);
        EXPECT_EQ(count(question), 1u);
        ASSERT_EQ(count("/v1/events"), 1u);
        // The session takes its fields from the install source by position: c1 is the campaign, g1
        // the gamer, a1 the game and 1700000000 the install time.
        EXPECT_THAT(
            servers().requests("/v1/events")[0].query,
            testing::MatchesRegex(".*campaign_id=c1&game_id=a1.*event=session.*install_ts=1700000000.*gamer_id=g1"));

        ad::AdWorthUtils::getInstance()->hasDisplayPlacementWithPrice("video", ad::AdType::AdType_Video_Admob, "", 14);
        wait(3);
        // The price is divided by a thousand for this service, so 14 is sent as 0.014.
        EXPECT_EQ(count("/v1/events?value=0.014"), 1u);
    });
}

TEST_F(AnalyticsTest, ThePhonesOtherOriginsAnswerWhenTheyAreSet) {
    setHost("advertising_id", "");
    setHost("facebook", "gems://fb.sample?pid=f");
    setHost("broadcast", "gclid=1");
    setHost("provider", "7,p");
    setHost("adjust", "a,b,c,1.5");
    start([this] {
        wait(2);
        // A set makes the order of the answers and repeated events irrelevant. An origin without a
        // sub-channel leaves two spaces in its text, as in "gclid  0".
        std::set<std::string> sources;
        for (const json::Value& event : heard("ANA_kAdSourceGot"))
            sources.insert(event["channel"].asText() + " " + event["sub_channel_from"].asText() + " " +
                           event["price"].toText());
        EXPECT_THAT(sources, testing::UnorderedElementsAre("google-play  0", "facebook f 0", "gclid  0", "facebook p 0",
                                                           "a b 1500"));
        EXPECT_TRUE(heard("ANA_kGotUserIDFA").empty());
    });
}

}  // namespace
