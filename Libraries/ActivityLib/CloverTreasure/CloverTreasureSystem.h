#pragma once

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/CloverTreasure/CTCtlRuntime.h"
#include "ActivityLib/CloverTreasure/CloverTreasureDelegate.h"

namespace actlib {

/// A trail of steps that won levels fill with what they yield. Its file makes it the clover, the butterfly, or a trail
/// inside another event's page.
///
/// Progress and rewards are stored with the win. The bar only catches up with them, so a kill or a skip loses nothing.
class CloverTreasureSystem : public ALBaseSystem {
public:
    /// The caller holds one reference. Null for a broken file.
    static CloverTreasureSystem* create(const std::string& configFile);

    void init(bool entryOnLeft) override;
    void levelFinished(int level, bool won, bool doubled, const Collected& collected) override;
    void update(Continuation done) override;
    void removeEntry() override;
    bool participated() override { return ALBaseSystem::participated() && !progress().isWon(); }

    /// Adds units; what a step leaves over goes into the next. True when one was completed.
    bool updateProgress(int units);

    /// What the current step takes.
    std::string getTaskName() const { return trail().getTaskName(getCurrectStepIdx()); }
    int getCurrectStepIdx() const { return progress().getStepIndex(); }
    /// In units, whatever its name says.
    int getPercentInCurStep() const { return progress().getProgressInStep(); }
    int getCntRes4Step(int step) const { return trail().getCount(step); }
    void getRewardItemAt(int step, ALRewardItem* out) const { *out = trail().getStepParams(step).item(); }

    // ---- For the host of an embedded trail, which gives it a `CTDelegateImpl` and never calls `init`

    void startANewRound() { runtime->startANewCycle(); }
    void endARound() { runtime->endRound(0); }
    /// Puts the bar there, in place of an earlier one.
    void addEntryInto(engine::Node* host);
    /// Stores the units, then fills the bar. `done` comes when it stands, or at once without one.
    void resCollected(int units, Continuation done);
    /// What the completed steps have paid since the last call. Start its hand-out in the same call.
    RewardList takeRewards() { return progress().takeRewardData(); }

private:
    CTCtlRuntime& clover() const { return static_cast<CTCtlRuntime&>(*runtime); }
    CTTreasureConf& trail() const { return clover().trail(); }
    CTUserData& progress() const { return clover().progress(); }
    void takeOverOldTimes();
    bool hasNews() const;
};

}  // namespace actlib
