/*
 * Hands challenges on to the model and keeps a timer running that lets it begin a new day at
 * midnight. Each time the timer fires it resets the model and then sets the next timer, so a
 * single one is pending at a time.
 */
#include "daily_sign_in/views/ActivityViewModel.h"

#include "daily_sign_in/data/TimerService.h"
#include "daily_sign_in/models/ActivityModel.h"

namespace dsi_activity {

namespace {

constexpr int SecondsPerDay = 86400;

}  // namespace

ActivityViewModel::~ActivityViewModel() {
    // The pending callback uses this object, so it must not fire afterwards. The timer service has
    // to be alive still.
    if (_timers) _timers->cancelScheduleOnce(_dailyResetId);
}

void ActivityViewModel::bindModel(IActivityModel* model) {
    _model = model;
    startDailyResetSchedule();
}

void ActivityViewModel::startChallenge(int year, int month, int day) {
    if (_model) _model->attemptChallenge(year, month, day);
}

void ActivityViewModel::completeChallenge(bool success) {
    if (_model) _model->completeChallenge(success);
}

void ActivityViewModel::_scheduleDailyReset() {
    if (!_timers) return;
    _timers->cancelScheduleOnce(std::exchange(_dailyResetId, 0));
    if (!_model) return;
    int seconds = DateUtils::getRemainSecondsToMidnight();
    // Exactly at midnight the reset is done at once, and the next one is a full day away.
    if (seconds <= 0) {
        _model->checkAndResetDaily();
        seconds = SecondsPerDay;
    }
    _dailyResetId = _timers->scheduleOnce(float(seconds), [this] {
        _model->checkAndResetDaily();
        _scheduleDailyReset();
    });
}

}  // namespace dsi_activity
