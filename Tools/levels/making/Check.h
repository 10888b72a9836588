#pragma once

#include <string>

#include "levels/making/GameFiles.h"

namespace levels {

struct Verdict {
    int id = 0;
    std::string name;
    int rows = 0;
    int columns = 0;
    int colors = 0;
    int taps = 0;         ///< That the plain player needed.
    std::string problem;  ///< Empty for a level that can be won.
};

/// Reads each level as the game does, counts its gems and plays it. Daily challenges come last.
std::vector<Verdict> checkLevels(const LevelSet& set);

}  // namespace levels
