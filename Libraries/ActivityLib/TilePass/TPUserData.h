#pragma once

#include "ActivityLib/Base/ALBaseUserData.h"

namespace actlib {

/// What the pass remembers. Step and progress are those that its page has shown last; the keys may be further.
class TPUserData : public ALBaseUserData {
public:
    using ALBaseUserData::ALBaseUserData;
    /// The caller holds one reference.
    static TPUserData* create(const std::string& eventKey) { return new TPUserData(eventKey); }
    void reset() override;

    /// The keys that the page has shown.
    int getCntResourcesUpdated() const { return number(".resource.updated"); }
    void resourcesUpdated() { store(".resource.updated", getCntResourcesGot()); }
    /// 0 until the page has been open.
    int getCurrentStep() const { return number(".step.current"); }
    void setCurrentStep(int step) { store(".step.current", step); }
    int getProgressInCurrentStepIdx() const { return number(".step.progress"); }
    void updateProgress(int step, int progress) { store({{".step.current", step}, {".step.progress", progress}}); }
    /// 0 for a step that is locked, 1 in progress, 2 reached.
    int getStepState(int step) const { return (step <= getCurrentStep()) + (step < getCurrentStep()); }
    /// The step's state as scenes read it.
    const char* describeStep(int step) const { return std::array{"locked", "now", "unlocked"}[getStepState(step)]; }

    bool isRewardClaimed(int step, bool isFree) const { return flag(claimKey(step, isFree)); }
    void rewardClaimed(int step, bool isFree);
    /// On both rows.
    int getCntClaimed() const { return number(".cntClaimed"); }

    /// In the safe, perhaps more than it shows.
    int getCntCoins() const { return number(".cntCoins"); }
    void updateCoins(int coins) { store(".cntCoins", coins); }

private:
    static std::string claimKey(int step, bool isFree);
};

}  // namespace actlib
