#pragma once

#include "daily_sign_in/DailySignInActivity.h"

namespace dsi_activity {

/// Plays the daily challenges that the calendar starts, and tells it which were won.
class DailySignInActivityDelegateImpl : public DailySignInActivityDelegate {
public:
    static DailySignInActivityDelegateImpl* getInstance();

    void onCreateIcon() override { _iconCreated = true; }
    void onActivityStarted() override {}
    void onChallengeStarted(const ChallengeStartedInfo& info) override;
    void onSingleDayRewardClaimed(const std::map<std::string, std::string>&) override {}
    int getGameLevel() const override;
    engine::Node* getIconNode() const override;
    engine::Node* getPopupPageNode() const override;
    void tryShowAdToStartChallenge(std::function<void(bool)> done) override;
    /// There is no video for daily rewards: `done` hears false at once.
    void tryShowAdToClaimDailyRewards(std::function<void(bool)> done) override { done(false); }

    // ---- For the shell

    /// The challenge that was started last is won.
    void onChallengeSucceed();
    /// After a level: the icon is brought up to date, or made.
    void checkIconCreated();
    void resetIconCreated() { _iconCreated = false; }

    void _startTimeLimitedGame();
    void _startNormalGame();

private:
    ChallengeStartedInfo _challenge;
    bool _iconCreated = false;
};

}  // namespace dsi_activity
