/*
 * Gives the strategies their pool, the logging of mistakes and a delayed retry. _startRetry leaves
 * the run pending and sets a timer; when it fires, _executeRetry offers a next key and calls
 * _retryCallback. The timer holds this object, so the destructor cancels it.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategy.h"

#include <algorithm>

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"

namespace ad {

PreloadStrategy::~PreloadStrategy() {
    _cancelRetryTimer();
}

void PreloadStrategy::setPool(AdShowType showType, const std::string& poolName) {
    _showType = showType;
    _poolName = poolName;
}

std::string PreloadStrategy::getPlace() const {
    return getAdshowTypeString(_showType) + " pool \"" + _poolName + "\"";
}

void PreloadStrategy::reportMistake(const std::string& message) const {
    const std::string name = getPlace();
    const mistakes::Place place(name);
    mistakes::report(message);
}

float PreloadStrategy::_calculateRetryInterval(int retryCount) {
    // Counts 0, 1 and 5 give 2, 4 and 64 s; the clamp keeps higher counts at 64.
    return float(2 << std::clamp(retryCount, 0, 5));
}

void PreloadStrategy::_startRetry(float delay) {
    if (!_retryEnabled) return;
    _isRetryPending = true;
    ++_retryCount;
    _retryTimerKey = "PreloadStrategy_Retry_" + _poolName + "_" + kAdShowTypeStringMap.at(_showType);
    engine::Scheduler::get().scheduleOnce([this](float) { _executeRetry(); }, this, _retryTimerKey, delay);
}

void PreloadStrategy::_executeRetry() {
    _hasNext = true;
    _isRetryPending = false;
    // The copy lets the callback replace _retryCallback while it runs.
    if (const auto callback = _retryCallback) callback();
}

void PreloadStrategy::_cancelRetryTimer() {
    if (!_retryTimerKey.empty()) engine::Scheduler::get().unschedule(this, _retryTimerKey);
    _retryTimerKey.clear();
    _isRetryPending = false;
}

// A timer that is already set keeps running; only _cancelRetryTimer removes it.
void PreloadStrategy::_resetRetryState() {
    _retryCount = 0;
    _isRetryPending = false;
}

}  // namespace ad
