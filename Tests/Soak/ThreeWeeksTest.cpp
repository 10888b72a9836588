#include <filesystem>
#include <fstream>

#include "Soak/Player.h"
#include "base/Chance.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "events/EventTable.h"

namespace fs = std::filesystem;

namespace {

/// A game that stays open for weeks, beside what a new start makes of each of its days.
struct ThreeWeeks : Player {
    ThreeWeeks() {
        setHost("networks", "* fill=0");  // an ad whose end is lost would hold the events until the next return
        beforeLaunch([] { base::chance::seed(1); });
    }

    /// Cat and piggy bank wait for no cycle, and whose turn it is of the mini-games is settled at the start alone.
    static bool hasOwnRules(std::string_view event) {
        return event == "daily" || event == "piggy_bank" || event == "moco_fortune" || event == "magic_cauldron";
    }
    /// The others on the map, and what their icons say in place of a time.
    std::string icons() {
        std::string all;
        for (const EventRow& event : eventTable()) {
            const std::string name(event.name), says = sees(name + "/text") ? text(name + "/text") : "";
            if (sees(name) && !hasOwnRules(name)) all += name + (std::isalpha(says[0]) ? " " + says : "") + "\n";
        }
        return all;
    }

    void winAndJoinNothing() {
        win();
        ++diary().level;
        ++diary().levelsBefore;
        tapWhatComes({"claim", "listen", "btn_maoMi_guanBi/press", "close"});
        comeToMap();
    }

    std::string copyOf(int day) const { return folder() + "-day" + std::to_string(day); }
    void keep(int day) {
        stayAway();
        settle();
        fs::copy(folder(), copyOf(day), fs::copy_options::recursive);
        std::ofstream(copyOf(day) + "/time") << int64_t(base::clock::wallSeconds());
        std::ofstream(copyOf(day) + "/icons") << icons();
    }
    void returnTo(int day) {
        fs::remove_all(folder());
        fs::rename(copyOf(day), folder());
    }
};

TEST_F(ThreeWeeks, EachDayTheMapHasTheIconsOfANewStart) {
    constexpr int Days = 21, Level = 30;
    constexpr double Night = 23 * 3600;  // so that each day begins at another hour
    beginAt(Level);
    diary() = {.level = Level, .levelsBefore = Level - 1};
    setDate("2026-03-02");
    live([&] {
        comeToMap();
        for (int today = 1; today <= Days && !HasFatalFailure(); ++today) {
            playNextLevel();
            const bool isBusy = today % 7 > 3;  // one level has to settle yesterday's events and open today's
            if (!isBusy) today % 2 ? playNextLevel() : winAndJoinNothing();
            keep(today);
            today % 3 ? stayAway(Night) : base::clock::jump(Night);
        }
    });
    for (int today = 1; today <= Days && !HasFailure(); ++today) {
        returnTo(today);
        start([&] {
            EXPECT_TRUE(waitFor("play"));
            EXPECT_EQ(icons(), *base::readFile(folder() + "/icons")) << "on day " << today;
        });
    }
}

}  // namespace
