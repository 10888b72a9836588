#include "ActivityLib/StepGames/StepsConf.h"

#include <algorithm>

namespace actlib {

std::string StepsConf::findFault() const {
    if (getTotalSteps() < 1) return "total";
    for (int step = 1; step <= getTotalSteps(); ++step)
        if (getStepCnt(step) < 1) return groupOf(step) + ":cnt";
    return "";
}

engine::Size StepsConf::getStepInfoPageSize(int page) const {
    const std::string key = "stepInfoPage" + std::to_string(page);
    return {float(number("resources", key + ".width")), float(number("resources", key + ".height"))};
}

ALRewardItem StepsConf::getBoostFor(int tokens) const {
    const int price = number("global", "resGot2Boost");
    const int count = std::min(number("global", "resGot2BoostMax"), price > 0 ? tokens / price : 0);
    return {getGlobalParam("boostName"), "normal", std::to_string(count), {}};
}

}  // namespace actlib
