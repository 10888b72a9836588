#pragma once

#include <gmock/gmock.h>

#include "Support/Game/Game.h"
#include "base/SafeFile.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"

/// The whole game with the sample's ads, in which every unit fills.
class AdsGame : public Game {
protected:
    using Texts = std::vector<std::string>;

    AdsGame() { useNetworks(""); }

    /// These lines are added to the sample's.
    void useNetworks(const std::string& more) {
        const std::string sample = base::readFile(engine::builtAssetsFolder() + "/bin/networks.txt").value();
        base::replaceFile(folder() + "/networks.txt", sample + "* fill=1\n" + more);
        addArguments({"--ads", folder() + "/networks.txt"});
    }

    /// The sample's, with one text in the place of another.
    void changeAsset(const std::string& name, const std::string& old, const std::string& instead) {
        std::string text = base::readFile(engine::builtAssetsFolder() + "/bin/" + name).value();
        ASSERT_NE(text.find(old), text.npos);
        setAsset(name, text.replace(text.find(old), old.size(), instead));
    }

    /// For the game and for the SDK, by which the pages go.
    void beginAt(int level) {
        Game::beginAt(level);
        store([=] { HollixFile::getInstance()->setMaxLevel(level); });
    }

    /// What the networks have heard of units since the last call.
    Texts takeAdCalls() {
        const Texts all = lines();
        Texts calls;
        for (; _heard < all.size(); ++_heard)
            if (const std::string& line = all[_heard]; line.starts_with("host ads: ") && line.find('-') != line.npos)
                calls.push_back(line.substr(line.find(": ") + 2));
        return calls;
    }

    /// The seconds until one more line with this text has been written; infinite when none comes in time.
    float secondsUntil(std::string_view part, float patience = 20) {
        const int before = countLines(part);
        for (int frame = 1; frame <= patience * 60; ++frame)
            if (frames(); countLines(part) > before) return frame / 60.f;
        return INFINITY;
    }

    /// Without a country units are registered after 10 s, and the first cycle is over 12 s later.
    void waitForAds() { wait(23); }

    void watchVideo() {
        ASSERT_TRUE(waitFor("host_card/Collect", 6));
        tap("host_card/Collect");
        wait(0.2f);
    }

    static constexpr float ThreeFrames = 3.01f / 60;

private:
    size_t _heard = 0;
};
