// The game with everything on at once: all events, jigsaw, calendar and album, ads that fill, and the SDK's servers.

#include <fstream>

#include <malloc.h>

#include "../Clocks.h"
#include "../Costs.h"
#include "../Verdicts.h"
#include "Support/Events/FullMap.h"
#include "Support/Game/NextTap.h"
#include "base/Log.h"
#include "deruvo/flow/GameDirector.h"
#include "engine/drawing/Unseen.h"
#include "engine/events/EventDispatcher.h"
#include "events/EventTable.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "player/Player.h"

namespace {

/// At first the bare game: the same player without events, ads and servers.
struct Whole : FullMap {
    static constexpr int GroupWithAlbum = 17;

    Whole() : FullMap(GroupWithAlbum) {
        start([] { HollixFile::getInstance()->setMaxLevel(WL::currentPlayer->getLevel()); });  // by which ads come
        beforeLaunch([this] {
            base::log::setLowest(base::log::Priority::Warning);
            launch = timeSoFar();
        });
        switchOn({});
    }

    void switchAllOn() {
        std::set<std::string, std::less<>> events;
        for (const EventRow& row : eventTable()) events.emplace(row.name);
        events.erase("butterfly_treasure");  // it would take the clover's place
        switchOn(events);
        switchAds(true);
        const std::string sample = base::readFile(engine::builtAssetsFolder() + "/bin/networks.txt").value();
        setHost("networks", sample + "* fill=1\n");
        useServers();
    }

    double launch = 0;  ///< By `timeSoFar`; the servers have started before it.

    /// The least of several starts, since all else is disturbance.
    double leastOf(int starts, const std::function<double()>& measure) {
        double least = INFINITY;
        while (starts-- > 0) {
            start([&] { std::ofstream(folder() + "/figure") << measure(); });
            double figure = INFINITY;
            std::ifstream(folder() + "/figure") >> figure;
            least = std::min(least, figure);
        }
        return least;
    }
};

/// The main thread's work, for which the load view waits. The view's own time isn't counted.
TEST_F(Whole, TheMapComesSoon) {
    const auto arrival = [this] {
        EXPECT_TRUE(waitFor("play"));
        return timeSoFar() - launch;
    };
    const double bare = leastOf(5, arrival);
    switchAllOn();
    const double full = leastOf(5, arrival);
    EXPECT_TRUE(bench::withinTimes("start to the map, against one with all that off", full, 1.5, bare));
    EXPECT_TRUE(bench::atMost("start to the map", full, 1000, "ms"));
}

/// Time and allocations are those of most frames. In others a second turns or a timeline begins anew.
TEST_F(Whole, TheFullestMapRests) {
    switchAllOn();
    start([this] {
        arrive();
        wait(30);  // for the ads
        EXPECT_TRUE(sees("host_banner"));
        engine::isScreenUnseen = false;
        std::vector<double> times, allocations, drawCalls;
        for (int frame = 0; frame < 600; ++frame) {
            const Cost cost = costOf([this] { frames(); });
            times.push_back(cost.time);
            allocations.push_back(double(cost.allocations));
            drawCalls.push_back(double(cost.drawCalls));
        }
        EXPECT_TRUE(bench::atMost("an idle frame of the fullest map", bench::median(times), 0.5, "ms"));
        EXPECT_TRUE(bench::atMost("its allocations", bench::median(allocations), 0));
        const auto busy = double(allocations.size()) - double(std::ranges::count(allocations, 0.));
        EXPECT_TRUE(bench::atMost("share of frames that allocate", 100 * busy / double(allocations.size()), 10, "%"));
        EXPECT_TRUE(bench::atMost("its draw calls", *std::ranges::max_element(drawCalls), 30));
    });
}

TEST_F(Whole, AWinIsReportedWithinHalfAFrame) {
    switchAllOn();
    const auto win = [this] {
        arrive();
        wait(10);
        tapOnceThere("play");
        wait(2);
        Vellora::GameController& game = *Vellora::GameDirector::create()->getController();
        const auto play = [&] {
            if (const auto place = tests::nextTap(game)) {
                engine::EventDispatcher::get().touchBegan(0, *place);
                engine::EventDispatcher::get().touchEnded(0, *place);
            }
            frames();
        };
        const int level = WL::currentPlayer->getLevel();
        Cost cost;
        for (int frame = 0; frame < 60'000 && WL::currentPlayer->getLevel() == level; ++frame) cost = costOf(play);
        EXPECT_GT(WL::currentPlayer->getLevel(), level);
        EXPECT_TRUE(bench::atMost("its files and waits for the disk", double(cost.disk.size()), 0))
            << testing::PrintToString(cost.disk);
        return cost.time;
    };
    EXPECT_TRUE(bench::atMost("the frame that reports a win", leastOf(3, win), 8, "ms"));
}

TEST_F(Whole, TheFullestMapFitsIntoMemory) {
    const auto memory = [this] {
        EXPECT_TRUE(waitFor("play"));
        wait(30);
        malloc_trim(0);
        std::ifstream status("/proc/self/status");
        double size = INFINITY;
        for (std::string word; status >> word && word != "RssAnon:";) {
        }
        status >> size;
        return size / 1024;
    };
    const double bare = leastOf(1, memory);
    switchAllOn();
    const double full = leastOf(1, memory);
    EXPECT_TRUE(bench::withinTimes("memory on the fullest map, against the bare one", full, 1.5, bare, "MB"));
}

}  // namespace
