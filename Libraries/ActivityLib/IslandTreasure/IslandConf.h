#pragma once

#include "ActivityLib/Base/ALBaseConf.h"

namespace actlib {

/// The island's file: a list of steps, counted from 0, through which the chain runs again and again.
class IslandConf : public ALBaseConf {
public:
    using ALBaseConf::ALBaseConf;

    /// With 0 the chain never starts over.
    int getTotalSteps() const { return number("steps", "total"); }
    /// Where a step of the chain stands in the list.
    int indexOf(int step) const { return getTotalSteps() != 0 ? step % getTotalSteps() : step; }

    /// Up to three rewards, or one that stands for more, such as a box.
    std::vector<ALRewardItem> paraseRewardItemAt(int index) const;
    /// Only shown, never charged.
    const std::string& getRewardCost(int index) const { return text("steps", keyOf(index, "cost")); }

    const std::string& getRewardPanel(int index) const {
        return getPageResName("reward_cnt_" + std::to_string(countOfRewards(index)));
    }
    const std::string& getClaimRewardPanel() const { return getPageResName("claim_reward"); }
    const std::string& getTipsPage() const { return getPageResName("tipsPage"); }

private:
    static std::string keyOf(int index, const std::string& key) { return "step_" + std::to_string(index) + ":" + key; }
    int countOfRewards(int index) const { return number("steps", keyOf(index, "reward_cnt")); }
};

}  // namespace actlib
