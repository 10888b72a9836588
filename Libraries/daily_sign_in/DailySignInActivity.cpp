/*
 * Puts the calendar together, keeps it saved and takes it apart. A configuration makes the model,
 * a saved record fills it, and then the view models are bound to it. This class observes the
 * models: what they tell is passed on to the delegate, shown on icon and pages, or written to the
 * save file. The order of the start matters, because each step uses what the one before it has
 * made.
 */
#include "daily_sign_in/DailySignInActivity.h"

#include "daily_sign_in/data/DataSerializeService.h"
#include "daily_sign_in/data/TimerService.h"
#include "daily_sign_in/views/ActivityIcon.h"
#include "daily_sign_in/views/ActivityMainPage.h"
#include "daily_sign_in/views/ActivityRewardPage.h"
#include "daily_sign_in/views/ActivityTimerViewModel.h"
#include "daily_sign_in/views/ActivityTrophyPage.h"
#include "daily_sign_in/views/ActivityViewModel.h"

namespace dsi_activity {

DailySignInActivity::DailySignInActivity(DailySignInActivityDelegate* delegate, const DailySignInActivityParams& params)
    : _delegate(delegate),
      _activityId(params.activityId),
      _configPath(params.configPath),
      _dataService(DataSerializeService::create()) {}

DailySignInActivity::~DailySignInActivity() {
    // When the configuration failed, the model and view models used below are null, and there is
    // nothing to undo or save.
    if (!_isReady) return;
    engine::EventDispatcher::get().removeListener(_backgroundListener.get());
    _viewModel->unregisterPopupMainPageSubscriber(_popupMainPageSubscriberId);
    _timerViewModel->unregisterTimeChangedSubscriber(_timeChangedSubscriberId);
    removeIcon();
    save();
}

// ---- Coming to life

DailySignInActivity* DailySignInActivity::create(DailySignInActivityDelegate* delegate,
                                                 const DailySignInActivityParams& params) {
    // The constructor is private, which rules out `make_unique`. If the start fails, the pointer
    // deletes the half-made activity.
    std::unique_ptr<DailySignInActivity> activity(new DailySignInActivity(delegate, params));
    return activity->_init() ? activity.release() : nullptr;
}

bool DailySignInActivity::_init() {
    if (!_setupWithConfig(_configPath)) return false;
    // Whether loading worked isn't asked here: `startFrom` compares the record's id and begins
    // anew when it differs.
    ActivityData record;
    _dataService->loadActivity(_activityId, record);
    startFrom(record);
    return true;
}

bool DailySignInActivity::_setupWithConfig(const std::string& file) {
    return !_model && takeConfig(ActivityConfig::parseFromFile(file));
}

bool DailySignInActivity::takeConfig(ActivityConfig* config) {
    // The configuration is owned from here on, also when no model comes of it. The model is made
    // from the plain pointer, so the configuration must stay as long as the model does.
    _config.reset(config);
    _model.reset(ActivityModel::create(config));
    return _model != nullptr;
}

void DailySignInActivity::startFrom(const ActivityData& record) {
    if (record.activityId == _activityId) {
        _model->setActivityData(record);
    } else {
        _model->setActivityData({.activityId = _activityId, .dataRecordTime = DateUtils::getCurrentTimestamp()});
        // Nothing observes the model yet, so the new record has to be saved by hand.
        save();
    }
    _model->initializeData();
    // Comes after the data is initialized, so that filling the model doesn't call back into this
    // class while the view models are still null.
    _registerObserver();
    _initViewModelAndService();
    _bindViewToViewModel();
    _backgroundListener = engine::EventDispatcher::get().addCustomListener("appEnterBackground", [this](auto*) {
        if (!_isSaved) save();
    });
    _isReady = true;
}

void DailySignInActivity::_registerObserver() {
    _model->registerObserver(this);
    _model->getActivityTimerModel()->registerObserver(this);
    _model->getActivitySignInModel()->registerObserver(this);
    _model->getActivityTrophyModel()->registerObserver(this);
    _model->getActivityRewardModel()->registerObserver(this);
}

void DailySignInActivity::_initViewModelAndService() {
    _timerService.reset(TimerService::create());
    _timerService->launch();
    _viewModel.reset(ActivityViewModel::create());
    _viewModel->setTimerService(_timerService.get());
    _viewModel->bindModel(_model.get());
    _timerViewModel.reset(ActivityTimerViewModel::create());
    _timerViewModel->bindModel(_model->getActivityTimerModel());
}

void DailySignInActivity::_bindViewToViewModel() {
    // The pages come and go, but the subscription lasts as long as the activity. So the page is
    // looked up at each event, and without one the event is dropped.
    _popupMainPageSubscriberId = _viewModel->registerPopupMainPageSubscriber([this](const PopupMainPageEvent& event) {
        if (_mainPage) _mainPage->handlePopupMainPageEvent(event);
    });
    _timeChangedSubscriberId = _timerViewModel->registerTimeChangedSubscriber([this](const UpdateTimeEvent& event) {
        if (_icon) _icon->handleUpdateTimeEvent(event);
    });
}

void DailySignInActivity::save() {
    // The model's state is dumped first, so that the record written next is up to date.
    _model->dumpActivityData();
    _isSaved = _dataService->saveActivity(_model->getActivityData());
}

// ---- Challenges

bool DailySignInActivity::canStartActivity() const {
    return _delegate && _model->canStartActivity({_delegate->getGameLevel()});
}

void DailySignInActivity::onActivityStarted() {
    if (_delegate) _delegate->onActivityStarted();
}

void DailySignInActivity::onChallengeStarted(int year, int month, int day) {
    // The game may answer after the calendar has gone, and `completed` holds a plain `this`. It is
    // therefore handed out only through the guard of `_lifetime`.
    const auto completed = [this](bool won) { _viewModel->completeChallenge(won); };
    _delegate->onChallengeStarted({year, month, day, _lifetime.guard(completed)});
}

void DailySignInActivity::onChallengeCompleted(int year, int month, int day, bool success, int failCount) {
    // The page hears the result before the cases below, as the first of them closes it. A lost
    // challenge changes nothing more than this and the icon.
    if (_mainPage) _mainPage->handleChanllengeCompletedEvent({year, month, day, success, failCount});
    if (_mainPage && success) {
        if (_config->isReturnHomeAfterWin) {
            closeMainPage();
        } else if (_model->getActivitySignInModel()->getSignInProgress(year, month) >= 1) {
            showMonth({year, month});
            _mainPage->handleTrophyClaimedEvent(_model->getActivityTrophyModel()->getTrophyData(year, month));
        } else {
            showMonth(DateUtils::getCurrentYearMonth());
        }
    }
    refreshIconView();
}

}  // namespace dsi_activity
