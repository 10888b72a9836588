/*
 * Checks how the origin of an install is found, ranked, stored and reported. Entries called as the
 * phone would call them turn referrers, links and gateway answers into AdSource records;
 * AdSourceData stores these per kind along with a log, and AdSourceUtils keeps the one of highest
 * priority as the current source. A change of that source may have to be told to the gateways,
 * whose requests are counted and read back from local servers. Tests without servers run in a
 * plain launch, the others inside withId(), which stores the ids first.
 */
#include <filesystem>

#include "Online.h"
#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourceData.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourcePlatformUtils.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "hollix_sdk/HolliXClass/AdSource/IDFATool.h"
#include "hollix_sdk/HolliXClass/AdSource/Referrers.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "servers/services/Reports.h"

namespace {

using namespace adsource;
using namespace std::string_literals;
using testing::HasSubstr;

// Begins with a line break so that it can be put straight behind "version = 3".
const std::string Settings = R"(
[attribution]
deep_link_prefix = gems://fb.sample
facebook_hosts = apps.one.example, apps.two.example
[gs2s]
isRequestGoogleS2S = false
[VornGoolgLog]
isOpen = false
[is_test_open]
log_facebook_event_to_firebase = true
)";
const std::string DeepLink = "gems://fb.sample?pid=p1&creative_name=c7&country=DE&ecpm=2.5&campaign_id=42";
// The "*" covers the middle of the path. Question asks a gateway for the source, Notice tells it
// that its source was replaced, and Report carries the user's data.
constexpr char Question[] = "/adtrack/*?act=114", Notice[] = "/adtrack/*?act=112", Report[] = "/remain/*?act=307";

struct AttributionTest : Online {
    AttributionTest() { asset("app.txt", "version = 3" + Settings); }

    static AdSourceUtils& sources() { return *AdSourceUtils::getInstance(); }
    static AdSourceData& data() { return *AdSourceData::getInstance(); }
    static std::string textOf(const AdSource* source) { return json::Value(source->toJson()).toText(); }
    // Fills in just kind, channel and sub-channel; the kind is a plain number so that tables can
    // also use values outside the known origins, such as -1 and 99.
    static base::RefPtr<AdSource> sourceOf(int kind, const std::string& channel, const std::string& from = "") {
        auto source = base::make<AdSource>();
        source->init(AdSourceFromType(kind), channel, from, "", "", 0, "", "");
        return source;
    }

    void enter(const char* entry, const auto&... arguments) {
        // The check on found keeps a misspelt entry from passing as one that does nothing.
        EXPECT_TRUE(host::entries().ask(AdSourcePlatformUtils::HostClass, entry, arguments...).found);
        settle();
    }
    void withId(const std::function<void()>& story) {
        online(Settings, [&] {
            // With both ids already stored, a request that carries the id needn't wait for the
            // phone.
            for (const char* key : {GatewayIdKey, RealIdKey}) settings().set(key, "id"s);
            story();
        });
    }
};

// ---- Referrers and records

TEST_F(AttributionTest, TheChannelOfAReferrer) {
    launch([] {
        // An explicit utm_source beats a deep link, unless it is empty. The link counts only at
        // the very start of the text, as does a lone "gclid", while "utm_source" is found even
        // inside "xutm_source". A host counts as Facebook because the settings list it.
        const struct {
            std::string referrer, channel;
            ChannelPlatform platform;
        } cases[] = {
            {"", "", kChannelUnknown},
            {"utm_source=google-play&utm_medium=organic", "google-play", kChannelGoogle},
            {"xutm_source=Applovin", "Applovin", kChannelAppLovin},
            {"utm_source=(not%20set)&utm_medium=(not%20set)", "(not%20set)", kChannelFacebook},
            {"utm_source=apps.two.example", "apps.two.example", kChannelFacebook},
            {DeepLink + "&utm_source=", "facebook", kChannelFacebook},
            {DeepLink + "&utm_source=vungle", "vungle", kChannelVungle},
            {"x" + DeepLink, "", kChannelUnknown},
            {"gclid=1&adsplayload=CAE&mat_click_id=1", "mat_click_id", kChannelOther},
            {"gclid=1&adsplayload=CAE", "adsplayload", kChannelGoogle},
            {"a=1&campaigntype=a&network=g", "campaigntype=a", kChannelOther},
            {"pcampaignid=inline|youtubeads|1", "youtubeads", kChannelGoogle},
            {"gclid=1", "gclid", kChannelGoogle},
            {"a=1&gclid=1", "", kChannelUnknown},
        };
        for (const auto& [referrer, channel, platform] : cases) {
            EXPECT_EQ(parseGoogleReferrerApi(referrer), channel) << referrer;
            EXPECT_EQ(sourceOf(3, channel)->getChannelPlatform(), platform) << referrer;
        }
    });
    asset("app.txt", "version = 3");
    // Without the attribution settings there is no prefix to compare with, so the same link has no
    // channel.
    launch([] { EXPECT_EQ(parseGoogleReferrerApi(DeepLink), ""); });
}

TEST_F(AttributionTest, EachOriginMakesItsRecord) {
    launch([this] {
        // Parsing the expected record and writing it out again removes differences of layout, so
        // the texts can be compared whole.
        const auto expectRecord = [&](const char* tag, int kind, const std::string& record) {
            EXPECT_EQ(takeEvents("ANA_kAdSourceGot").at(0)["api"], tag);
            EXPECT_EQ(textOf(data().getSource(AdSourceFromType(kind))), json::parse(record).toText());
        };
        // "null" makes no record and no event, yet it is an answer, so the request is finished.
        enter("receiveFacebookApi", "null");
        EXPECT_TRUE(takeEvents("ANA_kAdSourceGot").empty());
        EXPECT_TRUE(data().isSourceRequestFinished(kFromFacebookApi));

        enter("receiveGoogleReferrerBroadcast", "gclid=1&pid=x");
        expectRecord("broadcast", 3, R"({"ft":3,"ch":"gclid","scf":"","scc":"","c":"","p":0,"cmpid":"","fbdl":""})");
        // The broadcast and the referrer API fill the same kind 3, but the broadcast doesn't
        // finish the API's request. The API's answer further down replaces this record.
        EXPECT_FALSE(data().isSourceRequestFinished(kFromGoogleReferrerApi));
        enter("receiveAdjustAdSource", "a", "b", "c", 1.5);
        expectRecord("adjust_api", 5, R"({"ft":5,"ch":"a","scf":"b","scc":"c","c":"","p":1.5,"cmpid":"","fbdl":""})");
        enter("receiveGoogleReferrerApi", DeepLink);
        expectRecord("google_ref_api", 3,
                     R"({"ft":3,"ch":"facebook","scf":"p1","scc":"c7","c":"DE","p":2.5,"cmpid":"42","fbdl":")" +
                         DeepLink + "\"}");
        // "video" stands in for a missing creative_name, and "price" is taken before "ecpm": 3,
        // not 4.
        enter("receiveFacebookApi", "gems://fb.sample?video=v&price=3&ecpm=4");
        expectRecord("facebook_api", 0,
                     R"({"ft":0,"ch":"facebook","scf":"","scc":"v","c":"","p":3,"cmpid":"","fbdl":""})");
        enter("receiveFacebookContentProvider", "a", "b");
        expectRecord("facebook_content_provider", 6,
                     R"({"ft":6,"ch":"facebook","scf":"b","scc":"","c":"","p":0,"cmpid":"a","fbdl":""})");

        // Facebook's own entries have been called by now without setting the flag; the same kind
        // of call sets it once the clock has moved on.
        EXPECT_FALSE(settings().getBool("Hollix_awec_is_facebook_user"));
        base::clock::step(1735660700);
        enter("receiveFacebookApi", DeepLink);
        EXPECT_TRUE(settings().getBool("Hollix_awec_is_facebook_user"));
    });
}

TEST_F(AttributionTest, OfTwoSourcesTheHigherOrElseTheFirstStays) {
    launch([this] {
        // For kind 3 the spelling of the channel decides: "facebook" has priority 4, "Facebook"
        // only 1.
        const struct {
            int kind;
            const char* channel;
            int priority;
        } origins[] = {{3, "", 1},         {3, "Facebook", 1}, {1, "a", 2}, {5, "facebook", 3},
                       {3, "facebook", 4}, {0, "a", 4},        {6, "a", 5}, {4, "a", 6}};
        for (const auto& first : origins) {
            for (const auto& second : origins) {
                // The stored maximum and the one held in memory both have to go, or the winner of
                // the last pair would take part in this one.
                settings().remove("asd213_z1");
                sources().__unitTestRereadCurrentMax();
                sources().receiveAdSource("", sourceOf(first.kind, first.channel, "first").get());
                // Drops the calls caused by the first source, so that only those of the second are
                // compared.
                takeCalls();
                sources().receiveAdSource("", sourceOf(second.kind, second.channel, "second").get());
                // A draw keeps the first source, and without a change of source no
                // sendUserRetain() goes out.
                const bool wins = second.priority > first.priority;
                EXPECT_EQ(sources().getCurrentSubChannelFrom(), wins ? "second" : "first");
                EXPECT_EQ(data().getMaxPrioritySource()->getPriority(), std::max(first.priority, second.priority));
                EXPECT_EQ(takeCalls(), wins ? "sendUserRetain()" : "");
            }
        }
        // The forced source has priority 0 and replaces a higher one, so it isn't compared at all.
        sources().debugSetAdSource(sourceOf(-1, "forced").get());
        EXPECT_EQ(sources().getCurrentChannel(), "forced");
        EXPECT_EQ(data().getMaxPrioritySource()->getPriority(), 0);
    });
}

TEST_F(AttributionTest, ThePhoneIsAskedOnlyForWhatIsOpen) {
    launch([this] {
        sources().requestAllSource();
        EXPECT_EQ(takeCalls(),
                  "callFacebookApi(); callGoogleReferrerApi(); requestGoogleReferrerBroadcast(); "
                  "callFacebookContentProvider()");
        // The two API calls are still waiting for their answers and aren't repeated; the other two
        // are.
        sources().requestAllSource();
        EXPECT_EQ(takeCalls(), "requestGoogleReferrerBroadcast(); callFacebookContentProvider()");
        // Even an empty answer settles the matter: the next launch asks neither the referrer API
        // nor the broadcast, but asks Facebook's API again, which hasn't answered.
        enter("receiveGoogleReferrerApi", "");
    });
    launch([this] {
        sources().requestAllSource();
        EXPECT_EQ(takeCalls(), "callFacebookApi(); callFacebookContentProvider()");
    });
}

TEST_F(AttributionTest, AnInstallFromBeforeAttributionTakesNoPart) {
    // The app's version 3 is beyond the start version 2 and nothing is stored yet; such an install
    // asks for nothing and ignores what it is told.
    asset("app.txt", "version = 3\nadSourceStartAppVersion = 2");
    launch([this] {
        sources().requestAllSource();
        enter("receiveGoogleReferrerApi", "utm_source=a");
        EXPECT_EQ(takeCalls(), "");
        EXPECT_EQ(sources().getChannelPlatform(), kChannelUnknown);
    });
}

TEST_F(AttributionTest, BadInputCostsALineAndNoGoodRecord) {
    launch([this] {
        enter("receiveGoogleReferrerBroadcast", "utm_source=good");
        // "utm_source=" adds 11 bytes to the 1048576, which gives the 1048587 of the line. The
        // record from the broadcast remains.
        enter("receiveGoogleReferrerApi", "utm_source=" + std::string(1 << 20, 'x'));
        EXPECT_EQ(takeLines("attribution"), "A referrer of 1048587 bytes is left out.");
        EXPECT_EQ(data().getSource(kFromGoogleReferrerApi)->channel, "good");

        // A bad price doesn't cost the record: it counts as 0, and the creative is kept.
        enter("receiveFacebookApi", "gems://fb.sample?creative_name=c&ecpm=nan");
        EXPECT_EQ(takeLines("attribution"), "A source's price is no number, and counts as 0.");
        EXPECT_EQ(takeEvents("ANA_kAdSourceGot").back()["price"], 0);
        EXPECT_EQ(data().getMaxPrioritySource()->subChannelCreative, "c");

        // Text that is broken, no object or without "ft" is read as kind 99, the kind of a record
        // without a source. "ft" alone is enough for a record.
        for (const auto& [text, kind] :
             {std::pair("{\"ft\":", 99), {"[]", 99}, {R"({"ch":"a"})", 99}, {R"({"ft":5})", 5}}) {
            settings().set("asd213_z1", std::string(text));
            EXPECT_EQ(data().getMaxPrioritySource()->fromType, kind) << text;
        }
    });
}

TEST_F(AttributionTest, LongTextsAreCutBetweenCharacters) {
    launch([] {
        const auto shortened = [](const std::string& link) {
            AdSource source;
            source.init(kFromFacebookApi, "", "p1", "c7", "", 0, "", link);
            return source.getProcessedFbDeeplink();
        };
        const auto fill = [](size_t count) { return std::string(count, 'x'); };
        // These are 41 bytes, so 59 more make 100 and stay whole. One more byte costs the part
        // before "?", then the creative is left out and then the pid. If it is still too long the
        // end is cut, here to 99 bytes.
        const std::string link = "gems://fb.sample?pid=p1&creative_name=c7&";
        EXPECT_EQ(shortened(link + fill(59)), link + fill(59));
        EXPECT_EQ(shortened(link + fill(60)), "?pid=p1&creative_name=c7&" + fill(60));
        EXPECT_EQ(shortened("gems://fb.sample?pid=p1&video=c7&" + fill(90)), "?pid=p1&" + fill(90));
        EXPECT_EQ(shortened(link + fill(120)), "?&" + fill(97));
        // After "?&" and 95 letters the next character needs three bytes and would end at 100, so
        // it is left out whole.
        EXPECT_EQ(shortened(link + fill(95) + "美国"), "?&" + fill(95));

        EXPECT_TRUE(data().isLogSynched());
        data().addAndSaveLog("t", fill(496));
        // 496 bytes were still kept whole; these 497 are not. The cut falls before the three-byte
        // character, which leaves 494 and the mark "_cutted".
        data().addAndSaveLog("t", fill(494) + "美");
        std::string log = "@@_@@t@_@" + fill(496) + "@@_@@t@_@" + fill(494) + "_cutted";
        EXPECT_EQ(data().getSourceLogString(), log);
        EXPECT_FALSE(data().isLogSynched());
        // The first entry, with its separator of 5 bytes, fills the log to 1999. "last" is still
        // taken whole, after which the log is full and "dropped" is lost.
        for (const std::string& entry : {fill(1999 - log.size() - 5), "last"s, "dropped"s}) data().addAndSaveLog(entry);
        EXPECT_THAT(data().getSourceLogString(), testing::EndsWith("x@@_@@last"));
    });
}

// ---- Waiting for the phone

TEST_F(AttributionTest, NobodyWhoWaitsForTheIdIsForgotten) {
    launch([this] {
        std::string heard;
        const auto wait = [&](std::string who) {
            // who is copied because the answer comes after wait() has returned; heard outlives all
            // the waiting.
            IDFATool::getInstance()->getIdfa([&, who](std::string id) { heard += who + id + " "; });
        };
        const auto waitForLevel = [&] {
            IDFATool::getInstance()->getReferrerMaxLevel([&](int level) { heard += std::to_string(level) + " "; });
        };
        int level = -5;
        // Reads level at each question, so that a later assignment changes what the phone answers.
        answer("getReferrerMaxLevel", [&] { return level; });
        wait("a");
        wait("b");
        waitForLevel();
        seconds(2.5f);
        settings().set(RealIdKey, "1"s);
        seconds(1);
        EXPECT_EQ(std::exchange(heard, ""), "a1 b1 ");
        seconds(7);
        // The phone has said -5 all along; when the waiting ends without a usable level, the
        // listener is told -1.
        EXPECT_EQ(std::exchange(heard, ""), "-1 ");
        waitForLevel();
        level = 3;
        seconds(1.1f);
        EXPECT_EQ(std::exchange(heard, ""), "3 ");

        settings().remove(RealIdKey);
        wait("c");
        seconds(29);
        settings().set(RealIdKey, "2"s);
        seconds(3);
        // The id is there, but nobody looks for it any more after so long a wait. It takes the
        // next request to wake the old listener, who is then served first.
        EXPECT_EQ(heard, "");
        wait("d");
        EXPECT_EQ(heard, "c2 d2 ");
    });
}

// ---- The gateways

TEST_F(AttributionTest, TheGatewaysAnswerHasSixOrNineItems) {
    // Six items lack the creative, the country and the price, which stand between the sub-channel
    // and the campaign when there are nine. An empty channel makes no source, but the last items
    // still count. With seven items nothing is taken.
    const struct {
        std::string items, source, gamer;
    } cases[] = {
        {R"(["","f","c","g","a","17"])", textOf(sourceOf(99, "").get()), "g"},
        {R"(["ch","f","c","g","a","17"])",
         R"({"ft":1,"ch":"ch","scf":"f","scc":"","c":"","p":0,"cmpid":"c","fbdl":""})", "g"},
        {R"(["ch","f","cr","DE","1.25","c","g","a","17"])",
         R"({"ft":1,"ch":"ch","scf":"f","scc":"cr","c":"DE","p":1.25,"cmpid":"c","fbdl":""})", "g"},
        {R"(["ch","f","c","g","a","17","x"])", textOf(sourceOf(99, "").get()), ""},
    };
    for (const auto& each : cases) {
        // Each case needs a new install, as a source stored by the last one would compete with
        // this one's.
        std::filesystem::remove_all(folder() + "/data");
        withId([&] {
            SCOPED_TRACE(each.items);
            servers().settings().set("install_source", each.items);
            // Two calls cause one question, even where the answer's length is wrong.
            for (int i = 0; i < 2; ++i) enter("nativeCallS2S");
            ASSERT_EQ(count(Question), 1u);
            const servers::Request request = servers().requests(Question)[0];
            EXPECT_EQ(request.parameter("data"), R"([{"ia": "id", "pn": "org.example.gems", "ud": ")" +
                                                     HollixFile::getInstance()->getRandomUUID() + "\"}]");
            EXPECT_EQ(request.parameter("test"), "1");
            const bool isTaken = !each.gamer.empty();
            EXPECT_EQ(textOf(data().getMaxPrioritySource()), json::parse(each.source).toText());
            EXPECT_EQ(settings().getText("UnityEventsSaveKey_GameRid"), each.gamer);
            EXPECT_EQ(settings().getInt("UnityEventsSaveKey_InstallTime"), isTaken ? 17 : 0);
            EXPECT_EQ(data().isSourceRequestFinished(kFromServerToServer), isTaken);
        });
    }
}

TEST_F(AttributionTest, TheGatewayHearsOnceThatItsAnswerHasLost) {
    withId([this] {
        // Neither a web page nor a status given as text is an answer, and the next call asks
        // again. The number 1.0 is accepted.
        for (const char* refusal : {WebPage, R"({"status": "1"})"}) {
            reply("/adtrack/www/wwwroot/gateway.php?act=114", refusal);
            enter("nativeCallS2S");
            EXPECT_EQ(takeLines("attribution"), "A gateway hasn't taken request 2.");
        }
        reply("/adtrack/www/wwwroot/gateway.php?act=114", R"({"status": 1.0, "data": ["a&b=#c","","","","",""]})");
        enter("nativeCallS2S");
        enter("receiveGoogleReferrerApi", "utm_source=weaker");
        // A weaker source changes nothing for the gateway, so it hears nothing.
        EXPECT_EQ(count(Notice), 0u);

        servers().setFault(Notice, {Fault::Nonsense});
        // This source does win, but the notice meets a garbled reply and isn't settled.
        enter("receiveAdjustAdSource", "better", "", "", 0.0);
        EXPECT_EQ(takeLines("attribution"), "A gateway hasn't taken request 3.");
        servers().setFault(Notice, {});
        // The first call brings the notice again and it is taken; the second has nothing left to
        // tell. With the failed one that makes two.
        for (int i = 0; i < 2; ++i) enter("receiveFacebookApi", DeepLink);
        const json::List notices = servers::reports(servers(), "attribution", 112);
        ASSERT_EQ(notices.size(), 2u);
        // The notice names the channel that lost, not the winner, and "&", "=" and "#" arrive
        // unchanged.
        EXPECT_EQ(notices[1].toText(), R"({"cn":"a&b=#c","ia":"id","pn":"org.example.gems"})");
    });
}

TEST_F(AttributionTest, TheReportGoesOutUntilItIsUpToDate) {
    withId([this] {
        // Without the server's date no report can go out, so the phone is asked for it and the
        // count stays 0.
        reply("/remain/www/wwwroot/gateway.php?act=303", "", 500);
        enter("nativeSendLog");
        enter("receiveGoogleReferrerApi", "utm_source=(not%20set)");
        enter("nativeSendLog");
        EXPECT_THAT(takeCalls(), HasSubstr("requestServerDate()"));
        EXPECT_EQ(count(Report), 0u);

        store("ReturnServerLoginDate2", 77);
        servers().setFault(Report, {Fault::Nonsense});
        enter("nativeSendLog");
        EXPECT_EQ(takeLines("attribution"), "A gateway hasn't taken request 4.");
        // The source changes while this report is on its way. Its late answer confirms old data,
        // so it mustn't mark the log as up to date.
        servers().setFault(Report, {.kind = Fault::Slow, .seconds = 1});
        enter("nativeSendLog");
        enter("receiveFacebookApi", DeepLink);
        seconds(1);
        EXPECT_FALSE(data().isLogSynched());
        servers().setFault(Report, {});
        // The first call sends the new state and the second finds nothing to send. With the failed
        // and the slow one that makes three reports.
        for (int i = 0; i < 2; ++i) enter("nativeSendLog");

        const json::List reports = servers::reports(servers(), "retention", 307);
        ASSERT_EQ(reports.size(), 3u);
        // The slow report still carries the channel known when it was sent.
        EXPECT_EQ(reports[1]["i"][3], "(not%20set)");
        const std::string user = HollixFile::getInstance()->getRandomUUID();
        EXPECT_EQ(reports[2], json::parse(R"({"p": "org.example.gems", "i": [77, ")" + user + R"(", "id",
            "facebook", "p1", "c7", "DE", 2.5,  "", "", "", "",  "p1", "c7", "DE", 2.5,
            "", "", "", "", 0,  "", "", "", 0,  "", "", "", 0,  ""]})"));
    });
}

}  // namespace
