#pragma once

#include <gmock/gmock.h>

#include "Support/Game/Game.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "base/SafeFile.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "servers/services/Offers.h"

/// The whole game as "./play --offers" starts it, without ad rules, for a player whom the SDK has seen at level 4.
class OffersGame : public Game {
protected:
    using Text = const std::string&;
    using Prepare = std::function<void(servers::Servers&)>;
    static constexpr double ThreeFrames = 3.01 / 60;

    void SetUp() override {
        leaveOut({"ad_rule.json"});
        useOffers();
        beforeLaunch([this] {
            _noteLine = base::log::setHook([this](auto priority, std::string_view tag, std::string_view text) {
                _noteLine(priority, tag, text);
                const std::lock_guard guard(_mutex);
                if (tag == "host ads") _adCalls.emplace_back(text, base::clock::wallSeconds());
                if (priority >= base::log::Priority::Warning) _complaints.emplace_back(text);
            });
        });
    }

    void useOffers(const Prepare& prepare = nullptr) {
        useServers([=](servers::Servers& servers) {
            servers::addOffers(servers);
            if (prepare) prepare(servers);
        });
    }
    /// These lines follow those of the sample's networks.
    void useNetworks(Text more) {
        setHost("networks", base::readFile(engine::builtAssetsFolder() + "/bin/networks.txt").value() + more);
    }

    /// Plays until the units are registered; `time` counts from there.
    void waitForUnits() {
        HollixFile::getInstance()->setMaxLevel(4);
        for (int i = 0; i < 20 * 60 && !ad::AdUtils::shared()->_initialized; ++i) frames();
        _registered = 0;
        _registered = timeOf("init inter-bid-m");
    }
    double time(double wallSeconds = base::clock::wallSeconds()) const { return wallSeconds - _registered; }
    void waitUntil(double moment) { wait(float(moment - time())); }

    /// When the networks first heard a call that begins so; infinite when they haven't.
    double timeOf(Text call) {
        const std::lock_guard guard(_mutex);
        const auto heard = std::ranges::find_if(_adCalls, [&](const auto& one) { return one.first.starts_with(call); });
        return heard == _adCalls.end() ? INFINITY : time(heard->second);
    }
    std::vector<std::string> takeComplaints() {
        const std::lock_guard guard(_mutex);
        return std::exchange(_complaints, {});
    }

    /// From the map to the tap on "Continue".
    void winAndContinue() {
        tapOnceThere("play");
        wait(2);
        playOn();
        tapOnceThere("next");
    }
    /// The codes with which it ends are added to `codes`.
    void askForInterstitial() {
        ad::AdUtils::shared()->getInterstitialUtils()->show(
            "Before", [this](const ad::InterstitialShowResult& result) { codes.push_back(result.code); });
    }

    std::vector<int> codes;

private:
    base::log::Hook _noteLine;
    std::mutex _mutex;
    std::vector<std::pair<std::string, double>> _adCalls;
    std::vector<std::string> _complaints;
    double _registered = 0;
};
