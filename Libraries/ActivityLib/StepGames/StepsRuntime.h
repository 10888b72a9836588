#pragma once

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/StepGames/StepsConf.h"
#include "ActivityLib/StepGames/StepsUserData.h"

namespace actlib {

/// How the round of a mini-game ends: by the check at the program's start, or with the settlement of what is left.
class StepsRuntime : public ALBaseRuntime {
public:
    const StepsConf& steps() const { return static_cast<const StepsConf&>(*conf); }
    StepsUserData& progress() const { return static_cast<StepsUserData&>(*userData); }
    int tokens() const { return userData->getCntResourcesGot(); }
    bool areAllStepsDone() const { return progress().getStepIndex() > steps().getTotalSteps(); }
    bool owesSettlement() const { return steps().needSettle() && tokens() > 0; }

    /// Ends a round in which nothing is left to do, and pays what it owes without a page.
    void doAfterInit() override;
    /// Now, or when its time was over; the argument isn't used.
    void endRound(int64_t) override;
    /// Takes the icon away and ends the round.
    void finishRound();

    /// Offers a reward for the tokens that are left. Its button starts the hand-out and ends the round.
    void showSetlePage();
    void claimResGot2Reward(Continuation done);
    void showCooldown4Failure(Continuation done);

private:
    RewardList _settleRewards;
};

}  // namespace actlib
