#pragma once

#include "ActivityLib/Base/ALBaseConf.h"
#include "engine/values/Geometry.h"

namespace actlib {

/// The file of a mini-game that is played in steps, which count from 1 and each pay a reward.
class StepsConf : public ALBaseConf {
public:
    using ALBaseConf::ALBaseConf;

    std::string findFault() const override;

    int getTotalSteps() const { return number("steps", "total"); }
    ALRewardItem paraseRewardItemAt(int step) const { return readReward("steps", groupOf(step), BoxBy::Name); }

    /// The list of steps, and one of its rows.
    virtual const std::string& getRewardPageResName() const = 0;
    const std::string& getStepInfoPageResName() const { return getPageResName("stepInfoPage"); }
    engine::Size getStepInfoPageSize(int page) const;
    const std::string& getShelfPageResName() const { return getPageResName("shelfPage"); }
    const std::string& getTextPageResName() const { return getPageResName("textPage"); }

    /// The list's bubble for a reward that is no box.
    const std::string& getTip() const { return getGlobalParam("tip"); }
    const std::string& getGlobalParam(std::string_view key) const { return text("global", key); }

    bool needSettle() const { return flag("global", "needSettle"); }
    /// What the settlement gives for so many tokens.
    ALRewardItem getBoostFor(int tokens) const;

protected:
    static std::string groupOf(int step) { return "step_" + std::to_string(step); }
    int getStepCnt(int step) const { return number("steps", groupOf(step) + ":cnt"); }
};

/// One of a box's contents as a reward of its own.
inline ALRewardItem asRewardItem(const RewardList::value_type& entry) {
    return {entry.first, entry.first == "coin" ? "coin" : "normal", entry.second, {}};
}

}  // namespace actlib
