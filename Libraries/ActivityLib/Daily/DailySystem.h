#pragma once

#include "ActivityLib/Daily/DailyHandler.h"

namespace actlib {

/// The face of the daily task: each day a cat asks for one level, walks on when it is won, and keeps snapshots. It
/// counts the device's days, and stands beside the framework of the other events.
class DailySystem {
public:
    static DailySystem* getInstance();

    // ---- At the start, in this order

    void setDelegate(DailyDelegate* delegate) { flow().setDelegate(delegate); }
    DailyDelegate* getDelegate() const { return flow().getDelegate(); }
    /// What holds the bar. Without it there is none.
    void setContainer(engine::Node* container) { flow().setContainer(container); }
    void setConf(const std::string& fileName);
    /// Credits what the last start has left, and asks for today's task.
    void gameLaunched() { flow().gameLaunched(); }

    // ---- The map

    void onEntry() { flow().onEntry(); }
    /// Whether the next call has something to show.
    bool hasStepDue() const { return flow().hasStepDue(); }
    /// Ends in the delegate's `checkIsFinished`, unless the map is left before.
    void doWhileMapIsReady() { flow().doWhileMapIsReady(); }
    void onExit() { flow().onExit(); }
    void barGoIn() { flow().barGoIn(); }
    void barGoOut() { flow().barGoOut(); }
    void onEnterFromBackground() { flow().onEnterFromBackground(); }

    // ---- Levels and plots

    void levelFinished(bool won, int level) { flow().levelFinished(won, level); }
    void dailyLevelFinished(bool won) { flow().dailyLevelFinished(won); }
    /// The player is done with a line of a plot.
    void taskFinished() { flow().taskFinished(); }
    void updateDay(int, int) {}

    // ---- For the game's own screens, on the day after so many finished ones

    std::string getLyGameResName(int, int day) const { return resource("veeGameLayer", day, ""); }
    std::string getPetResName(int, int day) const { return resource("veeGameLayer", day, "maoMi"); }
    std::string getLyGameWinResName(int, int day) const { return resource("LyDailyGameWin", day, ""); }
    std::string getPetResNameInGameWin(int, int day) const { return resource("LyDailyGameWin", day, "maoTou"); }
    std::string getLyQuitResName(int, int day) const { return resource("LyQuitConfirm", day, ""); }
    std::string getPetResNameInLyQuit(int, int day) const { return resource("LyQuitConfirm", day, "maoTou"); }

private:
    static DailyHandler& flow() { return *DailyHandler::getInstance(); }
    static std::string resource(const char* className, int day, const char* node);
};

}  // namespace actlib
