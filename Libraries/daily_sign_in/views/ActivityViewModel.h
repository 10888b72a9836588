#pragma once

#include "daily_sign_in/views/Events.h"

namespace dsi_activity {

class IActivityModel;
class TimerService;

/// Between screens and rules: passes on requests for pages and challenges, and begins each new day at midnight. It owns
/// neither model nor timers; without them, what needs them does nothing.
class IActivityViewModel {
public:
    using Done = std::function<void()>;

    virtual ~IActivityViewModel() = default;
    void release() { delete this; }

    /// Comes before the model.
    virtual void setTimerService(TimerService* timers) = 0;
    /// Starts the daily reset.
    virtual void bindModel(IActivityModel* model) = 0;
    virtual void startDailyResetSchedule() = 0;

    int registerPopupInvitationPageSubscriber(Subscribers<PopupInvitationPageEvent>::Callback callback) {
        return _invitationPage.add(std::move(callback));
    }
    int registerPopupMainPageSubscriber(Subscribers<PopupMainPageEvent>::Callback callback) {
        return _mainPage.add(std::move(callback));
    }
    int registerPopupRewardPageSubscriber(Subscribers<PopupRewardPageEvent>::Callback callback) {
        return _rewardPage.add(std::move(callback));
    }
    void unregisterPopupInvitationPageSubscriber(const int& id) { _invitationPage.remove(id); }
    void unregisterPopupMainPageSubscriber(const int& id) { _mainPage.remove(id); }
    void unregisterPopupRewardPageSubscriber(const int& id) { _rewardPage.remove(id); }

    // Each tells its subscribers an empty event, then calls `done`, if there is one.
    virtual void popupInvitationPage(Done done) = 0;
    virtual void popupMainPage(Done done) = 0;
    virtual void popupRewardPage(Done done) = 0;

    virtual void startChallenge(int year, int month, int day) = 0;
    virtual void completeChallenge(bool success) = 0;

protected:
    Subscribers<PopupInvitationPageEvent> _invitationPage;
    Subscribers<PopupMainPageEvent> _mainPage;
    Subscribers<PopupRewardPageEvent> _rewardPage;
};

class ActivityViewModel : public IActivityViewModel {
public:
    static ActivityViewModel* create() { return new ActivityViewModel; }
    ~ActivityViewModel() override;

    void setTimerService(TimerService* timers) override { _timers = timers; }
    void bindModel(IActivityModel* model) override;
    void startDailyResetSchedule() override { _scheduleDailyReset(); }
    void popupInvitationPage(Done done) override { popup(_invitationPage, done); }
    void popupMainPage(Done done) override { popup(_mainPage, done); }
    void popupRewardPage(Done done) override { popup(_rewardPage, done); }
    void startChallenge(int year, int month, int day) override;
    void completeChallenge(bool success) override;

private:
    template <class Event>
    static void popup(const Subscribers<Event>& subscribers, const Done& done) {
        subscribers.tell({});
        if (done) done();
    }
    void _scheduleDailyReset();

    IActivityModel* _model = nullptr;
    TimerService* _timers = nullptr;
    int _dailyResetId = 0;
};

}  // namespace dsi_activity
