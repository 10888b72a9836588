#pragma once

#include "ActivityLib/Base/ALBaseSystem.h"

namespace actlib {

class DartsCtlRuntime;

/// A ranking in which wins in a row count several times. The darts also fill a trail with rewards of its own.
class DartsSystem : public ALBaseSystem {
public:
    /// The caller holds one reference. Null when its file or the trail's is broken.
    static DartsSystem* create(const std::string& configFile);

    void levelFinished(int level, bool won, bool doubled, const Collected& collected) override;
    void update(Continuation done) override;

private:
    DartsCtlRuntime& board() const;
};

}  // namespace actlib
