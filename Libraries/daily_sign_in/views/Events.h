/*
 * Defines the events as plain data, and the list through which they reach their listeners. Whoever
 * wants an event adds a callback and keeps the id to remove it later. tell() calls the listeners
 * one after another, before it returns.
 */
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "daily_sign_in/data/ActivityConfig.h"

/// What the calendar tells its screens.
namespace dsi_activity {

// ---- The icon

struct IconButtonClickEvent {
    bool canStartActivity = false, isClickedIconToday = false, isSignInToday = false;
    int openLevel = 0;
};

struct UpdateTimeEvent {
    int remainTime = 0;  ///< Seconds to midnight.
};

// ---- Opening pages

struct PopupInvitationPageEvent {};
struct PopupMainPageEvent {};
struct PopupTrophyPageEvent {};

struct PopupRewardPageEvent {
    // The reward page shows the first one.
    std::vector<DailyRewardItem> dailyRewards;
    // Indexed by the pointer's zone, from the left. A zone past the end counts as 1.
    std::vector<int> dailyRewardRates;
};

struct SignInInitEvent {
    int year = 0, month = 0, day = 0;
    std::vector<int> signInDays;
};

struct TrophyInitEvent {
    // If empty, the trophy page leaves its months as they are.
    std::vector<TrophyData> trophies;
};

// ---- The open calendar

struct ChanllengeCompletedEvent {
    int year = 0, month = 0, day = 0;
    bool isSuccess = false;
    int challengeFailCount = 0;
};

struct MainPageRefreshEvent {
    int year = 0, month = 0, day = 0;
    std::vector<int> signInDays;
    std::vector<TrophyData> trophies;
};

using TrophyClaimedEvent = TrophyData;

struct MainPageClickStartButtonEvent {
    bool isAdRequested = false, isAdWatched = false;
};

struct MainPageClickChangeMonthEvent {
    bool isPreviousMonth = false;
    int year = 0, month = 0;
    std::vector<TrophyData> trophies;
    std::vector<int> signInDays;
};

/// Who hears of one kind of event, by ids that count from 1.
template <class Event>
class Subscribers {
public:
    using Callback = std::function<void(const Event&)>;

    // Ids aren't used again after a removal, so an old id can't hit a later subscriber. 0 is never
    // given out.
    int add(Callback callback) {
        _callbacks[_nextId] = std::move(callback);
        return _nextId++;
    }
    // An unknown id, or one removed before, does nothing.
    void remove(int id) { _callbacks.erase(id); }

    void tell(const Event& event) const {
        // Goes through a copy, so callbacks may add or remove subscribers meanwhile. Such changes
        // count from the next tell(): one removed during this round is still called in it. The
        // map's order makes it the order of registration.
        for (const auto& [id, callback] : std::map(_callbacks))
            if (callback) callback(event);
    }

private:
    int _nextId = 1;
    std::map<int, Callback> _callbacks;
};

}  // namespace dsi_activity
