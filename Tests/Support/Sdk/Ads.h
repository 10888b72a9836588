#pragma once

#include <gmock/gmock.h>

#include "Support/Sdk/Sdk.h"
#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapterFactory.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidderFactory.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"

/// The SDK's ads on networks that answer in the next frame, as a unit's name says: one with "bad" in it doesn't fill,
/// "mute" never answers, and "broken" fails when it should show. A bidder bids the number at the end of its name, and
/// "low", "mid" and "high" are worth 1, 5 and 9. The verbs are for inside a launch.
class Ads : public Sdk {
protected:
    using enum ad::AdShowType;

    Ads() {
        asset("ad_worth.json",
              R"({"package": "org.example.gems", "prices": {"low": 1, "mid": 5, "high": 9, "broken": 20},
                                   "bidder_default": {"US": {"picky": 3}}})");
    }

    static ad::AdUtils& ads() { return *ad::AdUtils::shared(); }
    static ad::AdAdapter& unit(const std::string& id, ad::AdShowType format = Interstitial,
                               const char* pool = "fyber") {
        return *ad::AdAdapterFactory::getInstance()->getOrCreateAdapter(format, id, pool);
    }
    static ad::AdBidder& bidder(const std::string& id) {
        return *ad::AdBidderFactory::getInstance()->getOrCreateAdapter(Interstitial, "bigo", id);
    }

    /// A section with these units in the pool "fyber" and these bidders of "bigo", all on one page.
    static json::Value section(const std::vector<std::string>& units, const std::vector<std::string>& bids = {},
                               const char* page = "page", const json::Object& ctrl = {}) {
        json::Object pools, bidders, ofBigo;
        json::List sources;
        for (const std::string& bid : bids) ofBigo[bid] = 1;
        if (!bids.empty()) bidders[sources.emplace_back("bigo").asText()] = ofBigo;
        if (!units.empty())
            pools[sources.emplace_back("fyber").asText()] =
                json::Object{{"preload_strategy", "Static"}, {"ad_unit_list", json::Value(units)}};
        const json::Object pages = {{page, json::Object{{"ctrl", ctrl}, {"pools", sources}}}};
        return json::Object{{"pools", pools}, {"bidders", bidders}, {"pages", pages}};
    }

    /// An ad file with these members; the other sections are empty, and a null one is left out.
    void writeAdFile(json::Object ad) const {
        ad.insert({{"platform_ids", json::List()},
                   {"global", json::Object{{"showGap", 30}, {"bci", 30}}},
                   {"banners", section({}, {}, "banner")},
                   {"interstitials", section({})},
                   {"videos", section({})}});
        std::erase_if(ad, [](const auto& member) { return member.second.isNull(); });
        asset("ad.json",
              json::Value(json::Object{{"package", "org.example.gems"}, {"version", "10.0.0"}, {"ad", ad}}).toText());
    }

    void startAds(const json::Object& ad) {
        writeAdFile(ad);
        setOnline(true);
        ads().initWithGDPRSkip(true);
    }

    /// Starts ads and lets the first cycle pass.
    void loadAds(const json::Object& ad) {
        startAds(ad);
        play(12);
    }

    void setOnline(bool online) {
        answer("isNetworkAvailable", [=] { return online; });
    }

    /// One rule set for everybody. Before ads start.
    void writeRules(const std::string& ruleSet) const {
        asset("ad_rule.json", R"({"version": "1", "global_config": {"bidding_pool": []}, "ruleSet": {"set": )" +
                                  ruleSet + R"(}, "groups": [{"name": "all", "condition": {}, "ruleSets": ["set"]}]})");
    }

    /// As the host would; it has arrived afterwards.
    void say(const char* entry, const auto&... arguments) {
        post(entry, arguments...);
        frames();
    }

    /// Answers what the networks were asked meanwhile, and since the last time, as "preload(a) show(a)".
    std::string play(float time = 0.05f) {
        std::string heard;
        for (int frame = 0; frame < time * 60; ++frame, frames())
            for (const std::string& call : split1(replaceString(takeCalls(), "; ", "\n"), "\n")) {
                const std::vector<std::string> words = split1(call, "(,)");
                if (!isAboutAUnit(words[0])) continue;
                heard += (heard.empty() ? "" : " ") + call;
                respond(words[0], words[1]);
            }
        return heard;
    }

private:
    static bool isAboutAUnit(const std::string& method) {
        return method == "preload" || method == "show" || method == "destructCallback" || method.starts_with("bid") ||
               method.ends_with("Banner");
    }

    static void post(const char* entry, const auto&... arguments) {
        EXPECT_TRUE(host::entries().ask("com/facebook/appevents/a/AdJniHelper", entry, arguments...).found) << entry;
    }

    static void respond(const std::string& method, const std::string& id) {
        const auto is = [&](const char* word) { return id.find(word) != id.npos; };
        if (method == "bidQueryPrice" && !is("bid-mute")) {
            const std::string price = id.substr(id.find_last_not_of("0123456789") + 1);
            price.empty() ? post("nativeCallbackOnPriceError", id, "No bid")
                          : post("nativeCallbackOnPriceReady", id, std::stof(price));
        }
        if (is("mute")) return;
        if (method == "preload")
            is("bad") ? post("nativeOnAdLoadError", id, true, "No fill") : post("nativeOnAdLoaded", id);
        if (method == "show") post(is("broken") ? "nativeOnChangeLoadedState2Failed" : "nativeOnAdShow", id);
    }
};
