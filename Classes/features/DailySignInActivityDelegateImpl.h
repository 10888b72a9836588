#pragma once

#include "daily_sign_in/DailySignInActivityDelegate.h"

namespace dsi_activity {

/// Plays the daily challenges that the calendar starts, and tells it which were won.
class DailySignInActivityDelegateImpl : public DailySignInActivityDelegate {
public:
    static DailySignInActivityDelegateImpl* getInstance();

    void onCreateIcon() override { _iconCreated = true; }
    void onActivityStarted() override {}
    void onChallengeStarted(const ChallengeStartedInfo& info) override;
    void onSingleDayRewardClaimed(std::unordered_map<std::string, std::string>) override {}
    int getGameLevel() const override;
    engine::Node* getIconNode() const override;
    engine::Node* getPopupPageNode() const override;
    void tryShowAdToStartChallenge(std::function<void(bool)> done) override;
    /// There is no video for daily rewards: `done` hears false at once.
    void tryShowAdToClaimDailyRewards(std::function<void(bool)> done) override { done(false); }

    // ---- For the shell

    /// The calendar's challenge is won, if one is being played. The calendar hears of it once.
    void onChallengeSucceed();
    /// Its level is left, so that no other one counts for its day.
    void dropChallenge() { _challenge.onCompleted = nullptr; }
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
