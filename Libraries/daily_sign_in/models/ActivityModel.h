#pragma once

#include <memory>
#include <optional>

#include "daily_sign_in/models/ActivityRewardModel.h"
#include "daily_sign_in/models/ActivitySignInModel.h"
#include "daily_sign_in/models/ActivityTimerModel.h"
#include "daily_sign_in/models/ActivityTrophyModel.h"

namespace dsi_activity {

struct StartActivityParam {
    int gameLevel = 0;
};

class IActivityModelObserver {
public:
    virtual void onActivityStarted() = 0;
    virtual void onChallengeStarted(int year, int month, int day) = 0;
    virtual void onChallengeCompleted(int year, int month, int day, bool success, int failCount) = 0;
    /// There is something to save.
    virtual void onDataChanged() = 0;
    virtual void onDailyReset() = 0;
    virtual ~IActivityModelObserver() = default;
};

/// The rules of the calendar. Holds the saved record and owns the other four models.
class IActivityModel : public Observed<IActivityModelObserver> {
public:
    IActivityRewardModel* getActivityRewardModel() const { return _rewardModel.get(); }
    IActivitySignInModel* getActivitySignInModel() const { return _signInModel.get(); }
    IActivityTimerModel* getActivityTimerModel() const { return _timerModel.get(); }
    IActivityTrophyModel* getActivityTrophyModel() const { return _trophyModel.get(); }

    // ---- The record

    void setActivityData(const ActivityData& data) { _data = data; }
    /// Hands days and trophies of the record to their models.
    virtual void initializeData() = 0;
    /// Takes them back from there, so that the record is whole.
    virtual void dumpActivityData() = 0;
    const ActivityData& getActivityData() const { return _data; }

    // ---- The rules

    virtual void startActivity() = 0;
    virtual bool canStartActivity(const StartActivityParam& param) const = 0;
    virtual bool isActivityStarted() const = 0;
    virtual void clickedIconToday() = 0;
    virtual bool isClickedIconToday() const = 0;

    /// Takes the place of a challenge that is pending.
    virtual void attemptChallenge(int year, int month, int day) = 0;
    /// A win signs the pending day. Nothing happens while none is pending.
    virtual void completeChallenge(bool success) = 0;
    virtual int getChallengeFailCount() const = 0;

    virtual bool canClaimDailyReward() const = 0;
    virtual bool isRewardClaimed() const = 0;
    /// True when a new day has begun since the last time.
    virtual bool checkAndResetDaily() = 0;

protected:
    struct Challenge {
        int year, month, day;
    };

    std::unique_ptr<IActivityRewardModel> _rewardModel;
    std::unique_ptr<IActivitySignInModel> _signInModel;
    std::unique_ptr<IActivityTimerModel> _timerModel;
    std::unique_ptr<IActivityTrophyModel> _trophyModel;
    ActivityData _data;
    std::optional<Challenge> _pending;
    const ActivityConfig* _config = nullptr;
};

class ActivityModel : public IActivityModel {
public:
    /// The configuration must outlive the model. Null without one.
    static ActivityModel* create(const ActivityConfig* config);

    void initializeData() override;
    void dumpActivityData() override;
    void startActivity() override;
    bool canStartActivity(const StartActivityParam& param) const override;
    bool isActivityStarted() const override { return _data.isStarted; }
    void clickedIconToday() override;
    bool isClickedIconToday() const override { return _data.isClickedIconToday; }
    void attemptChallenge(int year, int month, int day) override;
    void completeChallenge(bool success) override;
    int getChallengeFailCount() const override { return _data.challengeFailCount; }
    bool canClaimDailyReward() const override { return !isRewardClaimed() && !_signInModel->isSignInToday(); }
    bool isRewardClaimed() const override { return _data.dailyRewardClaimed; }
    bool checkAndResetDaily() override;

private:
    void _init(const ActivityConfig* config);
};

}  // namespace dsi_activity
