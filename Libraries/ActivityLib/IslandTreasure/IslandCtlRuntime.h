#pragma once

#include "ActivityLib/Base/ALBaseRuntime.h"
#include "ActivityLib/IslandTreasure/IslandConf.h"
#include "ActivityLib/IslandTreasure/IslandUserData.h"

namespace actlib {

/// The island's clock: a cycle starts its round at once, and the round ends with its time.
class IslandCtlRuntime : public ALBaseRuntime {
public:
    IslandConf& chain() const { return static_cast<IslandConf&>(*conf); }
    IslandUserData& saved() const { return static_cast<IslandUserData&>(*userData); }

    void doAfterInit() override;
    bool startANewCycle() override;
    void roundTimeout() override { endRound(endOfRound()); }
    void showDetailPage(Continuation done) override;
};

}  // namespace actlib
