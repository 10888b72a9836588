/*
 * Keeps the slot machine's counts, ratio and stake under keys of their own beside those of the
 * steps. Each getter reads the store again, so no copy can go stale. Free spins change by a
 * difference, while the other numbers are overwritten. Pending rewards are read as a list,
 * extended and written back whole.
 */
#pragma once

#include "ActivityLib/MocoFortune/MocoConf.h"
#include "ActivityLib/Rewards/Amounts.h"
#include "ActivityLib/StepGames/StepsUserData.h"
#include "base/Numbers.h"

namespace actlib {

/// What the slot machine remembers.
class MocoUserData : public StepsUserData {
public:
    using StepsUserData::StepsUserData;
    /// The caller holds one reference.
    static MocoUserData* create(const char* key) { return new MocoUserData(key); }

    void reset() override {
        StepsUserData::reset();
        // The ratio and the stage start at 1: a ratio of 0 would wipe out what a won level brings.
        store({{".curBoneCnt", 0},
               {".freeCnt", 0},
               {".cntWithoutBigReward", 0},
               {".magRatio", 1},
               {".magRatioUpdating", false},
               {".RewardTimesStage", 1}});
    }

    /// More than the step needs while its reward is still to be claimed.
    int getCurBoneCnt() const { return number(".curBoneCnt"); }
    void setCurBoneCnt(int count) { store(".curBoneCnt", count); }
    int getFreeCnt() const { return number(".freeCnt"); }
    /// Adds.
    void setFreeCnt(int more) { store(".freeCnt", base::addClamped(getFreeCnt(), more)); }
    int getCntWithoutBigReward() const { return number(".cntWithoutBigReward"); }
    void setCntWithoutBigReward(int count) { store(".cntWithoutBigReward", count); }

    // Clamped on reading too, so a stored 0 or a stage above the highest still gives a usable one.
    int getRewardTimesStage() const { return std::clamp(number(".RewardTimesStage", 1), 1, MocoConf::Stages); }
    void setRewardTimesStage(int stage) {
        // A stage out of range is ignored and the stored one stays.
        if (stage >= 1 && stage <= MocoConf::Stages) store(".RewardTimesStage", stage);
    }

    // Without a stored value the ratio is 1, which leaves the collected amounts as they are.
    int getCurrentMagRatio() const { return number(".magRatio", 1); }
    void setCurrentMagRatio(int ratio) { store(".magRatio", ratio); }
    bool needUpdateMagRatioDisplayed() const { return flag(".magRatioUpdating"); }
    void setNeedUpdateMagRatioDisplayed(bool need) { store(".magRatioUpdating", need); }

    /// Keeps a reward until the player leaves the page. Durations are kept in minutes.
    void addPendingReward(const std::string& name, const std::string& count) {
        RewardList pendingRewards = getRewardData().content;
        addReward(pendingRewards, name, count);
        // Goes over the whole list and not just the new entry. A duration of 90 minutes is written
        // as "90m"; plain amounts stay as they are.
        for (auto& [_, amount] : pendingRewards)
            if (isDuration(amount)) amount = std::to_string(minutesOf(amount)) + "m";
        saveRewardData(writeRewards(pendingRewards));
    }
};

}  // namespace actlib
