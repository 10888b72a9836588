#pragma once

#include <set>

#include "Support/Game/Game.h"

/// The whole game with events on. The date goes on from one start to the next.
///
///     TEST_F(Events, TheCalendarPays) {
///         open("daily_reward");
///         start([&] {
///             tapOnceThere("claim");
///             waitForMap();
///             EXPECT_EQ(coins(), 20);
///         });
///     }
class Events : public Game {
protected:
    // ---- Before a start. Without the first two, all events are on that the group has.

    /// As `./play event NAME`: only this one, on its usual date, and the first start wins its level.
    void open(const std::string& event);
    /// Only these. The player stays who they are.
    void switchOn(std::set<std::string, std::less<>> events) { _only = std::move(events); }
    /// Of the next start: "2026-03-04" or "2026-03-04 18:30". At first it is noon of that Wednesday.
    void setDate(const std::string& date);
    /// The next starts hear no server's time. The first begins on that date.
    void goOffline(const std::string& date);

    // ---- Inside a start

    /// The saved level, unplayed. Waits for the map to be built, and plays no frame afterwards.
    void win();
    void lose();
    void hour(int count = 1);
    void day(int count = 1);
    /// Whether the pass is over and no page is open.
    static bool isMapAtRest();
    /// Until it is, and nothing is masked.
    void waitForMap();
    /// What the map's counter shows.
    int coins();
    /// Seconds in which levels count twice.
    int doubleTime();
    /// Ends this start at once, without any saving.
    [[noreturn]] void kill();

    void prepareEvents() override;

private:
    void waitUntilBuilt();

    std::string _event;
    std::optional<std::set<std::string, std::less<>>> _only;
    std::string _date = "2026-03-04";
};
