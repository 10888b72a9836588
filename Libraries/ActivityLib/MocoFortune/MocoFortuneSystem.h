#pragma once

#include "ActivityLib/MocoFortune/MocoCtlRuntime.h"

namespace actlib {

/// A slot machine whose tokens come from won levels, the more the longer the player has not lost.
class MocoFortuneSystem : public ALBaseSystem {
public:
    /// The caller holds one reference. Null for a file that is broken or can't work.
    static MocoFortuneSystem* create(const std::string& file);

    void levelFinished(int level, bool won, bool doubled, const Collected& collected) override;
    /// Last of all, the icon shows a ratio that has dropped.
    void update(Continuation done) override;

private:
    MocoCtlRuntime& game() const { return static_cast<MocoCtlRuntime&>(*runtime); }
    bool isPlayed() { return runtime->roundIsValid() && isActive(); }
};

}  // namespace actlib
