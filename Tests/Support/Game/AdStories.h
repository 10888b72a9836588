#pragma once

#include <gmock/gmock.h>

#include "Support/Game/Game.h"
#include "json/Value.h"
#include "sdk/hollixSDKObj.h"
#include "servers/Servers.h"

/// The whole game, and what its phone hears of ads. The verbs are for inside a start.
class AdStories : public Game {
protected:
    using Texts = std::vector<std::string>;

    /// With the cloud's log closed, so that all events reach the phone.
    void useQuietServers(std::function<void(servers::Servers&)> prepare = nullptr) {
        useServers([=](servers::Servers& servers) {
            servers.setAppValue("VornGoolgLog", "isOpen", "false");
            if (prepare) prepare(servers);
        });
    }

    /// What follows this beginning in each line that has it.
    Texts heard(const std::string& beginning) const {
        Texts rests;
        for (const std::string& line : lines())
            if (line.starts_with(beginning)) rests.push_back(line.substr(beginning.size()));
        return rests;
    }

    /// The units of that name that were asked for, as "10 7 8".
    std::string loads(const std::string& name) const {
        std::string numbers;
        for (const std::string& number : heard("host ads: preload " + name + "-"))
            numbers += (numbers.empty() ? "" : " ") + number;
        return numbers;
    }

    json::List events(const std::string& name) const {
        json::List all;
        for (const std::string& properties : heard("host: SendGoogleAnalyticsEventLog " + name + " "))
            all.push_back(json::parse(properties));
        return all;
    }

    void waitUntil(const std::function<bool()>& holds, int seconds = 60) {
        for (int i = 0; i < seconds * 4 && !holds(); ++i) wait(0.25f);
        EXPECT_TRUE(holds()) << "It has not come in " << seconds << " s.";
    }

    /// The code of a refusal; 0 when a card comes.
    int askForInterstitial() {
        const auto code = std::make_shared<int>(0);
        hollixSDKObj::getInstance()->showAD("Before", [=](const auto& result) { *code = result.code; });
        return *code;
    }

    void collectVideo() {
        tapOnceThere("host_card/Collect");
        wait(0.5f);
    }
};
