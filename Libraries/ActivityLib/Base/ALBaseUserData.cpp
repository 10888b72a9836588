#include "ActivityLib/Base/ALBaseUserData.h"

#include "ActivityLib/Rewards/Amounts.h"

namespace actlib {

void ALBaseUserData::reset() {
    store({
        {".entryRewardsGived", false},
        {".popupShowed", false},
        {".resource.got", 0},
        {".userEntered", false},
        {".tsBotsCreated", 0},
        {".tsBotsCreated.fromNetwork", false},
        {".rankConfirmed", false},
        {".rewardGot", false},
        {".rank", 0},
        {".bots", std::string()},
        {".clicked", false},
        {".failed", false},
        {".won", false},
        {".claimPagePoped", false},
        {".detailPagePoped4Timeout", false},
    });
}

ALRewardItem ALBaseUserData::getRewardData() const {
    const std::string stored = text(".AllRewardData");
    if (stored.empty()) return {};
    return {"box", "box", "1", readRewards(stored)};
}

void ALBaseUserData::addRewardData(const RewardList& rewards) {
    RewardList all = getRewardData().content;
    for (const auto& [name, amount] : rewards) addReward(all, name, amount);
    saveRewardData(writeRewards(all));
}

RewardList ALBaseUserData::takeRewardData() {
    RewardList all = getRewardData().content;
    if (!all.empty()) saveRewardData("");
    return all;
}

}  // namespace actlib
