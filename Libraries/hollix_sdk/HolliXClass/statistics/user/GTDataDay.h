#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Ref.h"

namespace gtuser2 {

/// What the player did on one day. It is stored and sent as one line, such as
///
///     1,75,1,2,1,1,0,0,0.000,0,5,12*1*40|13*2*31,p1*2*2*1*0*1,11*1
class GTDataDay : public base::Ref {
    using Text = const std::string&;

public:
    enum FinishState : int { Unfinished, Won, Failed, Replayed, Quit };

    struct LevelEntry {
        int levelId, finishState, seconds;
    };
    struct InterruptedEntry {
        int levelId, finishState;
    };
    struct AdPlacement {
        std::string name;
        int shouldDisplayCount = 0, netShouldDisplayCount = 0, hasDisplayCount = 0, clickCount = 0;
        int hollixDisplayCount = 0;
    };

    static GTDataDay* create();
    static GTDataDay* create(Text line);
    /// Resets all but the lists.
    bool init();
    /// A line without its 14 items gives an empty day, and a part with too few pieces is skipped.
    bool init(Text line);
    /// The line; empty unless the day was played.
    std::string toJsonString() const;

    GTDataDay* loginGame();

    // ---- Each marks the day played. A name loses the characters that divide the line.

    void shouldDisplayPlacement(Text name) { count(name, &AdPlacement::shouldDisplayCount); }
    void netShouldDisplayPlacement(Text name) { count(name, &AdPlacement::netShouldDisplayCount); }
    void cancelDisplayPlacement(Text name) { count(name, &AdPlacement::shouldDisplayCount, -1); }
    void hasDisplayPlacement(Text name) { count(name, &AdPlacement::hasDisplayCount); }
    void clickPlacement(Text name) { count(name, &AdPlacement::clickCount); }
    void hollixDisplayPlacement(Text name) { count(name, &AdPlacement::hollixDisplayCount); }
    static std::string _checkPlacementName(std::string name);

    bool played = false;
    int gameTime = 0;  ///< seconds
    int useCount = 0;  ///< games
    int startLevelCount = 0, winLevelCount = 0, failLevelCount = 0, replayLevelCount = 0, quitLevelCount = 0;
    float payAmount = 0;
    int payCount = 0;
    int costGem = 0;
    std::vector<LevelEntry> levelList;
    std::map<std::string, AdPlacement> placementMap;
    std::vector<InterruptedEntry> interruptedLevel;  ///< For each game, the level that was last started before it.

private:
    void count(Text name, int AdPlacement::*counter, int step = 1);
    std::string _levelListToString() const;
    std::string _placementMapToString() const;
    std::string _interruptedLeveltoString() const;
};

}  // namespace gtuser2
