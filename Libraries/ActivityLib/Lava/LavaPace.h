#pragma once

namespace actlib {

/// The player's step to a pillar.
struct LavaStep {
    int stage = 1;
    int seconds = 0;  ///< Since the step before.
    int field = 0;    ///< The opponents who had kept up so far.
    bool isLast = false;
    int playerLevel = 0;
};

/// Draws how many opponents get there too. The quicker the player is, the fewer keep up.
int drawFollowers(const LavaStep& step);

}  // namespace actlib
