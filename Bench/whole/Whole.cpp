// The game with everything on at once: all events, jigsaw, calendar and album, ads that fill, and the SDK's servers.

#include <filesystem>
#include <fstream>

#include <malloc.h>

#include "../Clocks.h"
#include "../Costs.h"
#include "../Verdicts.h"
#include "Support/Events/FullMap.h"
#include "Support/Game/NextTap.h"
#include "base/Log.h"
#include "base/SafeFile.h"
#include "deruvo/controllers/flow/GameDirector.h"
#include "engine/drawing/Unseen.h"
#include "player/Player.h"
#include "player/wlUserData.h"

namespace {

struct Whole : FullMap {
    Whole() {
        beforeLaunch([] { base::log::setLowest(base::log::Priority::Warning); });
    }

    void switchAllOn() {
        switchAds(true);
        const std::string sample = base::readFile(engine::builtAssetsFolder() + "/bin/networks.txt").value();
        setHost("networks", sample + "* fill=1\n");
        useServers();
    }
    /// The same player without events, ads and servers.
    void startBare(const std::function<void()>& story) {
        switchOn({});
        start(story);
    }
};

TEST_F(Whole, Start) {
    const auto arrive = [this] {
        for (int i = 0; i < 900 && !sees("play"); ++i) {
            frames();
            if (i < 4 || sees("play"))
                std::printf("frame %d: thread %.1f process %.1f\n", i, timeSoFar(),
                            bench::now(CLOCK_PROCESS_CPUTIME_ID));
        }
    };
    for (int i = 0; i < 3; ++i) start(arrive);
    switchOn({});
    for (int i = 0; i < 3; ++i) start(arrive);
}

TEST_F(Whole, Rest) {
    switchAllOn();
    start([this] {
        arrive();
        wait(30);
        picture("/tmp/whole.png");
        engine::isScreenUnseen = false;
        std::map<size_t, int> allocations, calls;
        std::vector<double> times;
        for (int i = 0; i < 600; ++i) {
            const Cost cost = costOf([this] { frames(); });
            ++allocations[cost.allocations];
            ++calls[cost.drawCalls];
            times.push_back(cost.time);
        }
        for (auto [n, c] : allocations) std::printf("allocations %zu: %d\n", n, c);
        for (auto [n, c] : calls) std::printf("calls %zu: %d\n", n, c);
        std::printf("time %.3f\n", bench::median(times));
    });
}

}  // namespace
