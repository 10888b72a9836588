/*
 * Scales the configured rewards by the caller's rate and sends the resulting amounts to the
 * observers.
 */
#include "daily_sign_in/models/ActivityRewardModel.h"

#include "base/Numbers.h"

namespace dsi_activity {

void ActivityRewardModel::initializeData(std::vector<DailyRewardItem> items, std::vector<int> rates,
                                         bool isPopupEnabled) {
    _items = std::move(items);
    _rates = std::move(rates);
    _isPopupEnabled = isPopupEnabled;
}

void ActivityRewardModel::claimDailyReward(float rate) {
    Rewards rewards;
    // Of items with the same name the last one wins. A count of "10" at a rate of 1.5 becomes
    // "15.000000".
    for (const DailyRewardItem& item : _items)
        rewards[item.rewardName] = std::to_string(float(base::leadingInteger(item.rewardCount)) * rate);
    tell(&IActivityRewardModelObserver::onDailyRewardClaimed, rewards);
}

}  // namespace dsi_activity
