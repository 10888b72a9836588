#include "ActivityLib/CloverTreasure/CTTreasureConf.h"

namespace actlib {

StepParams CTTreasureConf::getStepParams(int step) const {
    const ALRewardItem reward = readReward("steps", keyOf(step), BoxBy::Name);
    return {getTaskName(step), getCount(step), reward.name, reward.style, reward.count, reward.content};
}

engine::Size CTTreasureConf::getStepInfoPageSize() const {
    return {float(number("resources", "stepInfoPage.width")), float(number("resources", "stepInfoPage.height"))};
}

}  // namespace actlib
