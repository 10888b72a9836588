/*
 * Checks how the SDK reads its settings and what it falls back on. Tests write files with asset,
 * start the SDK's surroundings with launch and read values through the shared instances;
 * complaints about a file show up as dialogs among the host's calls. Several tests launch twice,
 * because what is stored in an installation has to outlast a launch. Others reload within one
 * launch to show which values are replaced and which stay.
 */
#include <gmock/gmock.h>
#include <spdlog/sinks/sink.h>
#include <spdlog/spdlog.h>

#include "Support/Sdk/Sdk.h"
#include "engine/files/Files.h"
#include "hollix_sdk/HolliXClass/config/CountryUtils.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/config/HollixLanguage.h"
#include "hollix_sdk/HolliXClass/config/HollixServerConfig.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/LogManager.h"

namespace {

using testing::HasSubstr;
using ConfigTest = Sdk;

HollixAppConfig& app() {
    return *HollixAppConfig::getInstance();
}

HollixServerConfig& server() {
    return *HollixServerConfig::getInstance();
}

// The parameters are put in as JSON text inside the JSON, not as a nested object. An update with a
// nested object is tried separately below.
std::string withParameters(const json::Object& parameters) {
    const json::Object file{{"package", "org.example.gems"}, {"parameters", json::Value(parameters).toText()}};
    return json::Value(file).toText();
}

// ---- "app.txt"

TEST_F(ConfigTest, WithoutItsFileTheSdkSaysSoAndGoesByDefaults) {
    // An empty file counts as unread. That brings two dialogs, one for the file and one for its
    // version, and the getters still give usable values.
    asset("app.txt", "");
    launch([this] {
        EXPECT_TRUE(app().isUseAdSdk());
        EXPECT_EQ(app().getAppType(), "iaa");
        EXPECT_EQ(app().getUsercentricsRulesetID(), "sample-ruleset");
        EXPECT_EQ(app().getGDPRMinLevel(), 1);
        EXPECT_EQ(app().getBannerRefreshTime("any"), 50);
        EXPECT_EQ(app().getBindSpecialWaterfallRatio(), 100);
        EXPECT_EQ(app().getGoogleS2SDeviceToken(), "");
        EXPECT_EQ(takeCalls(),
                  R"(showDialog(Assertion failed!, 未能读取app.txt配置文件, ["退出"]); )"
                  R"(showDialog(Assertion failed!, 当前SDK需要版本号为3的配置文件，请查看文档, ["退出"]))");
    });
}

TEST_F(ConfigTest, ValuesAreReadByTheirTypes) {
    asset("app.txt", R"(
VERSION = 0x3
[facebookbid]
refreshTime = 12.5s
[min_price]
video = 12.5
[ab_test]
group = 3,,1,3,
[is_test_open]
a = off
b = maybe
[hosts]
bare = example.org:8080
secure = https://example.org/
[gs2s]
isRequestGoogleS2S = yes
googleS2SToken = token
)");
    launch([this] {
        // "12.5s" is not taken as a number, so 50 comes back, while the plain 12.5 below is read
        // as it stands.
        EXPECT_EQ(app().getFacebookRefreshTime(), 50);
        EXPECT_EQ(app().getVideoMinPrice(), 12.5f);
        // An empty place between commas counts as 0, and the repeated 3 is kept once.
        EXPECT_EQ(app().getAdTestGroup(), (std::set{0, 1, 3}));
        EXPECT_FALSE(app().isTestOpen("a", true));
        // "maybe" is neither on nor off, so the caller's default decides.
        EXPECT_TRUE(app().isTestOpen("b", true));
        EXPECT_EQ(app().getHostAddress("bare"), "http://example.org:8080");
        EXPECT_EQ(app().getHostAddress("secure"), "https://example.org");
        EXPECT_EQ(app().getHostAddress("none"), "");
        EXPECT_EQ(app().getGoogleS2SDeviceToken(), "token");
        // No complaint so far: the version was accepted although its key is in capitals and its
        // value is written as 0x3.
        EXPECT_EQ(takeCalls(), "");
        // The missing link id is reported when it is asked for, not when the file is read.
        app().getGoogleS2SLinkId();
        EXPECT_THAT(takeCalls(), HasSubstr("请在app.ini中配置google s2s的link id"));
    });
}

TEST_F(ConfigTest, TheFirstVersionOfAttributionOutlivesUpdates) {
    // The first launch stores 57. The second runs as version 60 and must still get the stored
    // number.
    for (const int version : {57, 60}) {
        launch([&] {
            answer("getAppVersion", [=] { return version; });
            EXPECT_EQ(app().getAdSourceStartAppVersion(), 57);
        });
    }
}

// ---- "ad.json"

TEST_F(ConfigTest, SamplesAreDrawnOnceInAnInstallation) {
    // Both shares are 1000 in the first launch, one as text and one as a number, yet just the
    // level statistics take the user. The second launch turns the shares round, and the stored
    // choice stands.
    for (const auto& shares : {json::Object{{"LSR", "1000"}, {"GTSR", 1000}}, {{"LSR", "0"}, {"GTSR", "1000"}}}) {
        asset("ad.json", withParameters(shares));
        launch([] {
            server().init(0);
            EXPECT_EQ(HollixFile::getInstance()->getLevelStatisticsUserState(), 1);
            EXPECT_EQ(HollixFile::getInstance()->getGTStatisticsUserState(), 0);
        });
    }
}

TEST_F(ConfigTest, TheServersParametersCountUntilTheNextLoad) {
    asset("ad.json", withParameters({{"GV", "1"}}));
    launch([this] {
        answer("isNetworkAvailable", [] { return true; });
        server().init(0);
        server().updateJsonParameters(withParameters({{"IFU", "true"}, {"FUTPN", "a.b"}}));
        server().updateJsonParameters(withParameters({{"IFU", "1"}}));
        // One call comes of all these lines, and it names the game's own package from the file,
        // not a.b.
        server().gameUpdateToStore();
        EXPECT_EQ(takeCalls(), "showUpdateGameDialog(org.example.gems, 1)");

        server().updateJsonParameters(withParameters({{"IFU", "1"}, {"FUTPN", "a.b"}, {"GV", "2"}}));
        // Text that can't be parsed is passed over and causes no second call.
        server().updateJsonParameters("nonsense");
        EXPECT_EQ(takeCalls(), "forceUpdateGame(a.b)");
        server().updateJsonParameters(R"({"parameters": {"GV": "0"}})");
        EXPECT_TRUE(server().isGameUpdatePrompt());
        // Loading again drops what the server sent and returns to the file, where GV is 1.
        server().reloadConfig();
        EXPECT_FALSE(server().isGameUpdatePrompt());

        // A broken file is reported, but the values read before stay in use.
        asset("ad.json", "{");
        server().reloadConfig();
        EXPECT_THAT(takeCalls(), HasSubstr("配置文件读取错误(ad.json)"));
        EXPECT_EQ(server().getJsonServerConfig()["package"], "org.example.gems");
        EXPECT_EQ(server().getParametersForKey("GV"), "1");
    });
}

// ---- Countries, languages, loggers

TEST_F(ConfigTest, TheCountryListKeepsWhatAFileDoesNotReplace) {
    launch([this] {
        CountryUtils& countries = *CountryUtils::getInstance();
        EXPECT_FALSE(countries.isDevelopedCountry("US"));
        asset("developed_countries.json", R"({"version": "2", "developed_countries": ["US", 3, "JP"]})");
        // The list was read by the question before and found empty. A file that comes later counts
        // after reloadConfig.
        EXPECT_FALSE(countries.isDevelopedCountry("US"));
        EXPECT_EQ(countries.getVersion(), "unknown");
        countries.reloadConfig();
        // Both fields have the wrong type here, a number for the version and a text for the list,
        // so both old values stay. The stray 3 in the first list was skipped by itself.
        asset("developed_countries.json", R"({"version": 3, "developed_countries": "DE"})");
        countries.reloadConfig();
        EXPECT_EQ(countries.getDevelopedCountries(), (std::set<std::string>{"JP", "US"}));
        EXPECT_EQ(countries.getVersion(), "2");
    });
}

TEST_F(ConfigTest, ConsentIsAskedInTheDevicesLanguage) {
    launch([] {
        // The last locale shows the fallback: a language without words of its own gets the English
        // button.
        for (const auto& [locale, button] : {std::pair{"zh_CN", "接受"},
                                             {"nl_NL", "Accept"},
                                             {"pl_PL", "Akceptuj"},
                                             {"tl_PH", "Tanggapin"},
                                             {"fi_FI", "Accept"}}) {
            setenv("LC_ALL", locale, 1);
            HollixLanguage::getInstance()->init();
            EXPECT_EQ(HollixLanguage::_privacyButton, button);
        }
    });
}

TEST_F(ConfigTest, LoggersWriteUnderTheirNames) {
    // The name "a" comes twice and the first entry holds: at "warn" the info line is dropped. The
    // unknown level "loud" silences its logger.
    asset("log.json", R"({"loggers": [{"name": "a", "level": "warn"}, {"name": "a", "level": "trace"},
                                      {"name": "b", "level": "info", "format": "[%l] %v"}, {"name": "c", "level": "loud"}]})");
    launch([this] {
        // spdlog throws when a name is registered twice, so the manager has to take over a logger
        // that is already there.
        spdlog::register_logger(std::make_shared<spdlog::logger>("taken"));
        hollix::LogManager& logs = *hollix::LogManager::getInstance();
        const auto written = [&](const char* name) {
            logs.getLogger(name)->info("one");
            logs.getLogger(name)->error("two");
            return takeLines(name);
        };
        EXPECT_EQ(written("a"), "two");
        EXPECT_EQ(written("b"), "[info] one, [error] two");
        EXPECT_EQ(written("c"), "");
        EXPECT_THAT(written("taken"), HasSubstr("[taken] [info] one"));

        // Switching the log mode off removes the info lines, while errors are still written.
        HollixSdk::getInstance()->setLogMode(false);
        logs.setLogPattern("b", "%v!");
        EXPECT_EQ(written("b"), "two!");
        // The level also holds for loggers made afterwards, such as "new".
        logs.setAllLogMode(spdlog::level::off);
        EXPECT_EQ(written("new"), "");

        // Both calls must return the same sink, so that the loggers share one open file.
        EXPECT_EQ(logs._createSharedFileSink(), logs._createSharedFileSink());
        EXPECT_TRUE(engine::Files::get().isFile(engine::Files::get().getInsyncPath() + "logs/logfile.txt"));
    });
}

}  // namespace
