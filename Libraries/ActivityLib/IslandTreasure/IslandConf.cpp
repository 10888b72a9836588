#include "ActivityLib/IslandTreasure/IslandConf.h"

#include "ActivityLib/Rewards/Amounts.h"

namespace actlib {

std::vector<ALRewardItem> IslandConf::paraseRewardItemAt(int index) const {
    constexpr int MostSideBySide = 3;
    const auto value = [&](int reward, const char* key) {
        return text("steps", keyOf(index, "reward_content_" + std::to_string(reward) + key));
    };
    const auto read = [&](int k) { return ALRewardItem{value(k, ":name"), value(k, ":style"), value(k, ":cnt"), {}}; };

    const int count = countOfRewards(index);
    std::vector<ALRewardItem> rewards;
    if (count > MostSideBySide) {
        rewards = {read(count)};
        if (rewards[0].style == "box") rewards[0].content = readRewards(value(count, ":reward_content"));
    } else {
        for (int k = 1; k <= count; ++k) rewards.push_back(read(k));
    }
    return rewards;
}

}  // namespace actlib
