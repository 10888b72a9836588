#pragma once

#include <numeric>

#include "Support/Game/AdStories.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/AlgoReleaseCandidate.h"

/// The game as "--priced" starts it.
struct PricedTest : AdStories {
    static constexpr char Archive[] = "/files/rc_config.zip";

    PricedTest() {
        addArguments({"--priced"});
        setHost("networks", "");
    }

    /// Of the format's cycles.
    json::List reports(const std::string& format) const {
        json::List all = events("ANA_kVornAdRequestEnd");
        std::erase_if(all, [&](const json::Value& report) { return report["pos"].asText() != format; });
        return all;
    }

    json::Value waitForReport(const std::string& format, size_t index = 0) {
        waitUntil([&] { return reports(format).size() > index; });
        return json::Value(reports(format))[index];
    }

    /// The n-th list in brackets.
    static json::List listIn(const json::Value& field, int n = 0) {
        const std::string& text = field.asText();
        size_t begin = text.find('[');
        while (n-- > 0) begin = text.find('[', begin + 1);
        return begin == text.npos ? json::List()
                                  : json::parse(text.substr(begin, text.find(']', begin) - begin + 1)).asList();
    }

    /// The sum of the rungs that the model on the disk plans for a new player.
    static int heightForNewcomer() {
        const base::RefPtr algorithm(ad::AlgoReleaseCandidate::create());
        algorithm->init(ad::AdShowType::Interstitial, "admob");
        algorithm->_runType = 3;
        const std::vector<int> ladder = algorithm->getPreloadFloors({0, 1, 1, 0, 0, 0, -1});
        return std::accumulate(ladder.begin(), ladder.end(), 0);
    }
};
