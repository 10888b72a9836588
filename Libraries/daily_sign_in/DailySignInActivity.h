#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/scheduler/Scheduler.h"
#include "engine/values/Ref.h"

namespace engine {
class Node;
}

namespace dsi_activity {

/// The scenes of the calendar, which the game names.
struct ActivityConfig {
    static inline std::string iconDrovikFile, mainPageDrovikFile, calendarDrovikFile, signInTrophyDrovikFile,
        trophyPageDrovikFile, trophyDrovikFile, trophyCellDrovikFile, yearCellDrovikFile, trophyShowPopupDrovikFile;
};

struct DailySignInActivityParams {
    std::string activityId = "test_activity_001";
    std::string configFile = "DailySignIn活动配置_模板.json";
};

/// What the calendar asks the game, and tells it.
class DailySignInActivityDelegate {
public:
    struct ChallengeStartedInfo {
        int year = 0, month = 0, day = 0;
        std::function<void(bool won)> done;
    };

    virtual void onCreateIcon() = 0;
    virtual void onActivityStarted() = 0;
    virtual void onChallengeStarted(const ChallengeStartedInfo& info) = 0;
    virtual void onSingleDayRewardClaimed(const std::map<std::string, std::string>& rewards) = 0;
    virtual int getGameLevel() const = 0;
    virtual engine::Node* getIconNode() const = 0;
    virtual engine::Node* getPopupPageNode() const = 0;
    virtual void tryShowAdToStartChallenge(std::function<void(bool rewarded)> done) = 0;
    virtual void tryShowAdToClaimDailyRewards(std::function<void(bool rewarded)> done) = 0;
    virtual ~DailySignInActivityDelegate() = default;
};

/// A calendar whose days are levels, with an icon on the map. None stands for a game without it.
class DailySignInActivity : public engine::Ref {
public:
    struct AsyncLoadResult {};

    /// Reads on another thread; `loaded` comes later on the main one.
    static void loadDataAsync(const DailySignInActivityParams& params,
                              std::function<void(const AsyncLoadResult&)> loaded) {
        engine::Scheduler::get().runOnMainThread([loaded = std::move(loaded)] { loaded({}); });
    }
    static DailySignInActivity* createFromLoadResult(DailySignInActivityDelegate* delegate,
                                                     const DailySignInActivityParams& params,
                                                     const AsyncLoadResult& result) {
        return nullptr;
    }

    /// Nothing when it has one.
    void createIconView() {}
    void refreshIconView() {}
    void enableIconButton(bool enabled) {}
};

}  // namespace dsi_activity
