#pragma once

#include "ActivityLib/Base/ALBaseSystem.h"

namespace actlib {

class LavaCtlRuntime;

/// Players jump from pillar to pillar, one for each level. A loss ends the race; those on the last pillar share a
/// prize.
class LavaSystem : public ALBaseSystem {
public:
    static constexpr int MostStages = 7;

    /// The caller holds one reference. Null for a file that is broken or can't work.
    static LavaSystem* create(const std::string& configFile);

    void init(bool entryOnLeft) override;
    void levelFinished(int level, bool won, bool doubled, const Collected& collected) override;
    /// The player's stage, or -1 outside a round.
    int getCurrentStep();

private:
    LavaCtlRuntime& lava() const;
    bool isRaceOver() const;
    void advance(bool won);
};

}  // namespace actlib
