/*
 * Counts foreground time as a saved total plus the span that began at `_spanStart`. A pause moves
 * the running span into the total and the settings, and a resume opens a new one. Level and show
 * times are differences between two readings of that sum, so time in the background doesn't
 * lengthen them.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/AdTimeCountUtils.h"

#include <algorithm>
#include <utility>

#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad {

namespace {

constexpr char TotalKey[] = "AdTimeCountUtils_InGameTimeTotal_savekey";
constexpr int ShortestLevel = 6, UsualLevel = 30, NotShown = 9999999;

AdTimeCountUtils* instance = nullptr;

}  // namespace

AdTimeCountUtils* AdTimeCountUtils::getInstance() {
    // After destroyInstance this makes a new object, which reads the total from the settings
    // again.
    if (!instance) instance = new AdTimeCountUtils;
    return instance;
}

void AdTimeCountUtils::destroyInstance() {
    delete std::exchange(instance, nullptr);
}

// ---- The clock

void AdTimeCountUtils::onAppPause() {
    // The old start is kept before it moves. Moving it keeps the seconds from counting twice, once
    // in the total and once in the span. A clock that went back adds 0.
    const int64_t begun = _spanStart;
    setInGameTimeStart();
    _isPaused = true;
    addInGameTimeTotal(std::max<int64_t>(_spanStart - begun, 0));
}

void AdTimeCountUtils::onAppResume() {
    // A resume without a pause must not restart the span, or its unsaved seconds would be lost.
    if (std::exchange(_isPaused, false)) setInGameTimeStart();
}

void AdTimeCountUtils::setInGameTimeStart() {
    _spanStart = HollixTool::getCurTimeSec();
}

void AdTimeCountUtils::addInGameTimeTotal(int64_t seconds) {
    // Goes through the getter, so that a total not yet read is loaded before anything is added.
    _inGameTotal = getInGameTimeTotal() + seconds;
    engine::Settings::get().set(TotalKey, int(_inGameTotal));
}

int64_t AdTimeCountUtils::getInGameTimeTotal() {
    // Stays at -1 while nothing is stored, which callers see as 0.
    if (_inGameTotal < 0) _inGameTotal = engine::Settings::get().getInt(TotalKey, -1);
    return std::max<int64_t>(_inGameTotal, 0);
}

int64_t AdTimeCountUtils::getInGameTimeTotalNow() {
    return getInGameTimeTotal() + HollixTool::getCurTimeSec() - _spanStart;
}

// ---- What is measured by it

void AdTimeCountUtils::setLevelStartTime() {
    _levelStart = int(getInGameTimeTotalNow());
}

void AdTimeCountUtils::countLevelStartTime() {
    // From 100 to 104 is 4 seconds, so the last level's time stays as it was. A negative length is
    // only reported.
    const int seconds = int(getInGameTimeTotalNow() - _levelStart);
    if (seconds >= ShortestLevel) _lastLevelTime = seconds;
    if (seconds < 0) vornAnalytics::VornGoogleAnalytics::getInstance()->onFacebookBannerBid(_levelStart, seconds);
}

int AdTimeCountUtils::getLastLevelTime() const {
    return _lastLevelTime > 0 ? _lastLevelTime : UsualLevel;
}

void AdTimeCountUtils::setFacebookShowTime(bool started) {
    _showStart = started ? int(getInGameTimeTotalNow()) : 0;
    _isShowRunning = started;
}

int AdTimeCountUtils::getFacebookShowTime() {
    // Zero is a valid answer just after the start, so the flag, not the time, tells whether the
    // timer runs.
    return _isShowRunning ? int(getInGameTimeTotalNow() - _showStart) : NotShown;
}

}  // namespace ad
