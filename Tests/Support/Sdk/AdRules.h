#pragma once

#include <gmock/gmock.h>

#include "Support/Sdk/Sdk.h"
#include "base/Clock.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthStatistic.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRule.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"

/// The SDK with a player whose past a test writes, and rules that it makes up. The verbs are for inside a launch.
class AdRules : public Sdk {
protected:
    using enum ad::AdShowType;
    using Texts = std::vector<std::string>;
    static constexpr int Day = 86400;

    /// Days are the same on every machine.
    AdRules() { setenv("TZ", "UTC", 1); }

    static json::Value parsed(const std::string& text) {
        std::string error;
        const json::Value value = json::parse(text, &error);
        EXPECT_EQ(error, "") << text;
        return value;
    }

    static ad::AdRule& rules() { return *ad::AdRule::getInstance(); }

    void loadRules(const std::string& text) {
        asset("ad_rule.json", text);
        rules().init();
    }

    /// One rule set for everybody.
    void applyRuleSet(const std::string& ruleSet) {
        loadRules(R"({"version": "1", "global_config": {"bidding_pool": []}, "ruleSet": {"set": )" + ruleSet +
                  R"(}, "groups": [{"name": "all", "condition": {}, "ruleSets": ["set"]}]})");
    }

    /// A second apart.
    static void show(ad::AdShowType format, const std::vector<float>& worths) {
        ad::AdIdInfo unit{.showType = format};
        ad::AdWorthStatistic::getInstance()->insertValueToMap("shown", unit);
        for (const float worth : worths) {
            HollixAdStatistics::getInstance()->recordAdShow("shown", false, worth);
            base::clock::jump(1);
        }
    }

    static void liveIn(const std::string& country) { engine::Settings::get().set("awu_2oi2_ci1", country); }

    /// Each unit is named by its worth, and has that in the fixed table. Before the first price is asked for.
    Texts unitsWorth(const std::vector<int>& worths) const {
        Texts units;
        json::Object table;
        for (const int worth : worths) table[units.emplace_back(std::to_string(worth))] = worth;
        asset("ad_worth_static.json", json::Value(table).toText());
        return units;
    }

    std::string takeMistakes() { return takeLines("ad rules"); }
};
