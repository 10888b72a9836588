#include <ctime>
#include <fstream>

#include "Soak/Player.h"
#include "base/Clock.h"
#include "engine/events/EventDispatcher.h"
#include "engine/stage/Director.h"
#include "servers/Servers.h"

namespace {

double secondsOf(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) + 1e-9 * double(time.tv_nsec);
}

/// What a start takes, in seconds.
struct Cost {
    double played = 0;      ///< By the game's clock.
    double worked = 0;      ///< The main thread's.
    double stoodStill = 0;  ///< The longest that it waited in one frame.
};

/// Measures from its making on, after each frame.
class Meter {
public:
    Meter() {
        engine::EventDispatcher::get().addCustomListener(
            engine::EventDispatcher::AfterDraw, [this](auto*) { measure(); }, 3);
    }
    const Cost& cost() const { return _cost; }

private:
    static double waitedSoFar() { return secondsOf(CLOCK_MONOTONIC) - secondsOf(CLOCK_THREAD_CPUTIME_ID); }

    void measure() {
        const double waited = waitedSoFar();
        _cost = {.played = base::clock::monotonicSeconds() - _begin,
                 .worked = secondsOf(CLOCK_THREAD_CPUTIME_ID),
                 .stoodStill = std::max(_cost.stoodStill, waited - std::exchange(_waited, waited))};
    }

    const double _begin = base::clock::monotonicSeconds();
    double _waited = waitedSoFar();
    Cost _cost;
};

struct ServersTest : Player {
    void takePhone(const std::string& name) { addArguments({"--data", folder() + "/" + name}); }

    /// A new player does the same each time.
    Cost costOfADay(const std::string& phone) {
        std::optional<Meter> meter;
        beforeLaunch([&] { meter.emplace(); });
        takePhone(phone);
        setDate("2026-03-01");
        diary() = {};
        live([&] {
            comeToMap();
            playNextLevel();
            day();
            comeToMap();
            openEachIcon();
            const Cost& cost = meter->cost();
            std::ofstream(folder() + "/cost") << cost.played << ' ' << cost.worked << ' ' << cost.stoodStill;
        });
        Cost cost;
        std::ifstream(folder() + "/cost") >> cost.played >> cost.worked >> cost.stoodStill;
        return cost;
    }

    void signInAndSave() {
        tapOnceThere("settings");
        tapOnceThere("card/save");
        tapOnceThere("host_card/Sign in");
    }
    void closeBy(const char* button) {
        tapOnceThere(button);
        wait(0.5f);
    }
};

TEST_F(ServersTest, TheGamePlaysAsFastWhenAllOfThemHang) {
    const Cost without = costOfADay("without");
    useServers([](servers::Servers& servers) { servers.setFault("*", {servers::Fault::Hang}); });
    const Cost hanging = costOfADay("hanging");

    constexpr double LeastPatience = 5;  // of whoever waits for a server
    EXPECT_GT(without.played, 30);
    EXPECT_FLOAT_EQ(hanging.played, without.played);
    EXPECT_LT(hanging.worked, without.worked * 2);  // a core that others share takes longer for the same
    EXPECT_LT(hanging.stoodStill, without.stoodStill + LeastPatience);
}

TEST_F(ServersTest, TheCloudBringsALifeToANewPhone) {
    setGroup(28);
    addArguments({"--cloud", folder() + "/cloud"});
    setDate("2026-03-01");
    useServers();
    takePhone("lost");
    live([&] {
        comeToMap();
        playNextLevel();
        playNextLevel();
        day();
        comeToMap();
        signInAndSave();
        closeBy("notice/ok");
        closeBy("card/close");
    });

    const Diary life = std::exchange(diary(), {});
    takePhone("new");
    live([&] {
        comeToMap();
        signInAndSave();
        ASSERT_TRUE(waitFor("cloudRim"));
        closeBy("conflict/keep");
        closeBy("notice/ok");
        for (int i = 0; i < 5 * 60 && !engine::Director::get().isEnding(); ++i) frames();
        EXPECT_TRUE(engine::Director::get().isEnding());
    });

    diary() = life;
    live([&] {
        comeToMap();
        playNextLevel();
        openEachIcon();
    });
}

}  // namespace
