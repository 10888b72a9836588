/*
 * Applies the calendar's rules to one record and the four models it owns. An attempt stores a
 * pending date; its completion writes a win to the sign-in model, then to the trophy model, and
 * tells the observers last. Days and trophies live both in the record and in the models:
 * `initializeData` copies them out and `dumpActivityData` copies them back, so the record lags
 * behind new wins until it is dumped.
 */
#include "daily_sign_in/models/ActivityModel.h"

#include <limits>

namespace dsi_activity {

using Observer = IActivityModelObserver;

ActivityModel* ActivityModel::create(const ActivityConfig* config) {
    if (!config) return nullptr;
    auto* model = new ActivityModel;
    model->_init(config);
    return model;
}

void ActivityModel::_init(const ActivityConfig* config) {
    _config = config;
    _timerModel.reset(ActivityTimerModel::create());
    _signInModel.reset(ActivitySignInModel::create());
    _trophyModel.reset(ActivityTrophyModel::create());
    _trophyModel->initializeFromConfig(config->trophyConfigs);
    _rewardModel.reset(ActivityRewardModel::create());
    _rewardModel->initializeData(config->dailyRewardItems, config->dailyRewardRates, config->isRewardPopupEnabled);
}

void ActivityModel::initializeData() {
    _signInModel->initializeData(_data.signInDays);
    _trophyModel->setTrophyData(_data.allTrophy);
}

void ActivityModel::dumpActivityData() {
    _data.signInDays = _signInModel->getAllSignInDays();
    _data.allTrophy = _trophyModel->getAllTrophies();
}

void ActivityModel::startActivity() {
    _data.isStarted = true;
    tell(&Observer::onActivityStarted);
}

bool ActivityModel::canStartActivity(const StartActivityParam& param) const {
    return param.gameLevel >= _config->openLevel;
}

void ActivityModel::clickedIconToday() {
    // The exchange sets the flag and answers its old value, so a repeated click before the next
    // reset asks for no save.
    if (!std::exchange(_data.isClickedIconToday, true)) tell(&Observer::onDataChanged);
}

void ActivityModel::attemptChallenge(int year, int month, int day) {
    _pending = {year, month, day};
    tell(&Observer::onChallengeStarted, year, month, day);
}

void ActivityModel::completeChallenge(bool success) {
    if (!_pending) return;
    // Emptied before anyone is told, so an observer may attempt the next challenge from its
    // callback.
    const auto [year, month, day] = *std::exchange(_pending, std::nullopt);
    if (success) {
        _signInModel->signIn(year, month, day);
        // Must follow `signIn`, so that the day just won counts: the 30th win of a 30-day month
        // gives 1 here, the 29th gives 0.
        _trophyModel->updateTrophyProgress(
            {year, month, _signInModel->getSignInProgress(year, month), "DataForUpdate"});
        _data.challengeFailCount = 0;
    } else if (_data.challengeFailCount < std::numeric_limits<int>::max()) {
        // Stops at the largest int, as signed overflow is undefined.
        ++_data.challengeFailCount;
    }
    tell(&Observer::onChallengeCompleted, year, month, day, success, _data.challengeFailCount);
    tell(&Observer::onDataChanged);
}

bool ActivityModel::checkAndResetDaily() {
    const int now = DateUtils::getCurrentTimestamp();
    if (DateUtils::isSameDay(_data.dataRecordTime, now)) return false;
    _data.isClickedIconToday = false;
    _data.dataRecordTime = now;
    tell(&Observer::onDailyReset);
    tell(&Observer::onDataChanged);
    return true;
}

}  // namespace dsi_activity
