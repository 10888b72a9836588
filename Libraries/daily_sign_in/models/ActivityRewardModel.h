#pragma once

#include "daily_sign_in/data/ActivityConfig.h"
#include "daily_sign_in/models/Observed.h"

namespace dsi_activity {

/// From names to amounts, which have six decimals.
using Rewards = std::unordered_map<std::string, std::string>;

class IActivityRewardModelObserver {
public:
    virtual void onDailyRewardClaimed(const Rewards& rewards) = 0;
    virtual ~IActivityRewardModelObserver() = default;
};

/// The reward of a won day, and the factors that a video can bring. It doesn't remember claims.
class IActivityRewardModel : public Observed<IActivityRewardModelObserver> {
public:
    virtual void initializeData(std::vector<DailyRewardItem> items, std::vector<int> rates, bool isPopupEnabled) = 0;
    virtual std::vector<DailyRewardItem> getDailyRewards() const = 0;
    virtual std::vector<int> getDailyRewardsRate() const = 0;
    /// Whether the configuration has the reward page.
    virtual bool canClaimDailyReward() const = 0;
    /// A count that is no number is 0.
    virtual void claimDailyReward(float rate) = 0;
};

class ActivityRewardModel : public IActivityRewardModel {
public:
    static ActivityRewardModel* create() { return new ActivityRewardModel; }

    void initializeData(std::vector<DailyRewardItem> items, std::vector<int> rates, bool isPopupEnabled) override;
    std::vector<DailyRewardItem> getDailyRewards() const override { return _items; }
    std::vector<int> getDailyRewardsRate() const override { return _rates; }
    bool canClaimDailyReward() const override { return _isPopupEnabled; }
    void claimDailyReward(float rate) override;

private:
    std::vector<DailyRewardItem> _items;
    std::vector<int> _rates;
    bool _isPopupEnabled = false;
};

}  // namespace dsi_activity
