#pragma once

#include "ActivityLib/Base/ALBaseSystem.h"

namespace actlib {

/// Rockets race to a planet: each win lifts the player's, a loss sends it back. Who is first wins the stage's reward.
class SpaceMissionSystem : public ALBaseSystem {
public:
    /// The caller holds one reference. Null for a file that is broken or can't work.
    static SpaceMissionSystem* create(const std::string& configFile);

    /// Wins never count twice here. A decided race asks for its page, once.
    void levelFinished(int level, bool won, bool doubled, const Collected& collected) override;
};

}  // namespace actlib
