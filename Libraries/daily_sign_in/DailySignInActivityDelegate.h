#pragma once

#include <functional>
#include <string>
#include <unordered_map>

namespace engine {
class Node;
}

namespace dsi_activity {

/// What the calendar asks the game, and tells it. Answers may come at any time, also after the calendar has gone.
class DailySignInActivityDelegate {
public:
    struct ChallengeStartedInfo {
        int year = 0, month = 0, day = 0;
        std::function<void(const bool& won)> onCompleted;
    };

    /// Once, just before the icon is made.
    virtual void onCreateIcon() = 0;
    virtual void onActivityStarted() = 0;
    /// The game plays the level of this date.
    virtual void onChallengeStarted(const ChallengeStartedInfo& info) = 0;
    /// From names to amounts.
    virtual void onSingleDayRewardClaimed(std::unordered_map<std::string, std::string> rewards) = 0;

    virtual int getGameLevel() const = 0;
    // Places on the map. Null while there is none.
    virtual engine::Node* getIconNode() const = 0;
    virtual engine::Node* getPopupPageNode() const = 0;

    // Each shows a video and answers once.
    virtual void tryShowAdToStartChallenge(std::function<void(bool watched)> done) = 0;
    virtual void tryShowAdToClaimDailyRewards(std::function<void(bool watched)> done) = 0;

    virtual ~DailySignInActivityDelegate() = default;
};

}  // namespace dsi_activity
