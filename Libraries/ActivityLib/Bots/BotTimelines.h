#pragma once

#include <span>

#include "ActivityLib/Bots/ALBotData.h"

/// How opponents will do in a round, drawn at its start.
namespace actlib {

struct RoundPace {
    int seconds = 0;
    int perLevel = 0;   ///< What one level of an opponent yields.
    int perMinute = 0;  ///< What one minute yields. From 1 on it counts in place of levels.
};

/// For a ranking. The first of the list are keen, the last are lazy.
void drawTimelines(std::span<ALBotData> bots, const RoundPace& pace);

/// For a race: each climbs by one or falls back to 0, until one is at the target or the seconds are over.
void drawRace(std::span<ALBotData> bots, int target, int stageType, int seconds);

}  // namespace actlib
