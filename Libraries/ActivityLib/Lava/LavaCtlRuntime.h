#pragma once

#include "ActivityLib/Base/ALBaseRuntime.h"
#include "ActivityLib/Lava/LavaUserData.h"

namespace actlib {

/// The lava's clock, field and pages. An opponent's score is the stage reached; those in front stand first in the list.
class LavaCtlRuntime : public ALBaseRuntime {
public:
    LavaUserData& race() const { return static_cast<LavaUserData&>(*userData); }
    int64_t endOfCooldown() const { return int64_t(userData->getTSEndedLastTime()) + conf->getCooldownOfRound(); }

    /// Who has fallen keeps the icon for the rest of the cycle.
    void doAfterInit() override;
    /// Ends the cycle too when less than an hour of it is left.
    void endRound(int64_t time) override;

    /// After the player's stage was raised.
    void updateBots2NextStage();
    /// The opponents at this stage or beyond.
    int countBotsFrom(int stage) const;

    void showStartupPage(Continuation done) override;
    void showCooldown4Failure(Continuation done);
    /// The first one of a round comes after the finding page.
    void showDetailPage(Continuation done) override;
    void showUserFindingPage(Continuation done);
};

}  // namespace actlib
