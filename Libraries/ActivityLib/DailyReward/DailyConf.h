#pragma once

#include "ActivityLib/Base/ALBaseConf.h"

namespace actlib {

/// The calendar's file: "steps" are the days of a week, "upSteps" the boxes of the long track, and "returnReward" the
/// tiers for a player who has been away. All count from 1.
class DailyConf : public ALBaseConf {
public:
    using ALBaseConf::ALBaseConf;
    /// The caller holds one reference.
    static DailyConf* create(vornutils::BaseConf* file) { return new DailyConf(file); }

    int getTotalSteps() const { return number("steps", "total"); }
    /// With which claim a box opens.
    int getUpStepDayCnt(int box) const { return number("upSteps", step(box) + ":day"); }
    /// More days than these must have passed.
    int getReturnRewardDay(int tier) const { return number("returnReward", step(tier) + ":day"); }
    ALRewardItem paraseRewardItemAt(std::string_view section, int n) const {
        return readReward(section, step(n), BoxBy::Name);
    }

    const std::string& getGlobalParam(const std::string& key) const { return text("global", key); }
    const std::string& getTip() const { return getGlobalParam("tip"); }

private:
    static std::string step(int n) { return "step_" + std::to_string(n); }
};

}  // namespace actlib
