/*
 * Moves one position through the pool by a fixed step, in a direction set by the answers so far.
 * start rewinds to the limited start position, and each answer is recorded at the current position
 * before that moves. _firstRequestLoaded and _hasFailed keep the two directions apart: a run that
 * began with a load never steps down, and one that began with a failure never steps up.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyReduce.h"

#include "engine/values/Ref.h"

namespace ad {

PreloadStrategyReduce* PreloadStrategyReduce::create(AdShowType showType, std::string poolName, const AdKeys& adKeys,
                                                     int step, int startIdx) {
    return engine::create<PreloadStrategyReduce>(&PreloadStrategyReduce::_init, showType, poolName, adKeys, step,
                                                 startIdx);
}

bool PreloadStrategyReduce::_init(AdShowType showType, const std::string& poolName, const AdKeys& adKeys, int step,
                                  int startIdx) {
    setPool(showType, poolName);
    _adKeys = adKeys;
    _step = std::max(step, 1);
    _startIdx = startIdx;
    return true;
}

void PreloadStrategyReduce::start(float price) {
    _firstRequestLoaded = _hasFailed = false;
    _lastSuccessIdx = _lastFailedIdx = -1;
    _currentIdx = limit(_startIdx);
    _hasNext = !_adKeys.empty();
    clearAccesses();
}

std::string PreloadStrategyReduce::getCurrentAdKey() {
    if (isPosition(_currentIdx)) return _adKeys[_currentIdx];
    reportMistake("PreloadStrategyReduce::getCurrentAdKey _currentIdx out of range");
    return "";
}

void PreloadStrategyReduce::onAdPreloadSuccess(const std::string& adKey) {
    _lastSuccessIdx = _currentIdx;
    _recordAccess(_currentIdx, 1);
    if (!_hasFailed) _firstRequestLoaded = true;
    // Compared as a distance, so a huge step cannot overflow. Of 10 units, at position 7, a step
    // of 2 goes to 9 and a step of 3 ends the run.
    _hasNext = canStepUp() && !_hasFailed && _step < count() - _currentIdx;
    if (_hasNext) _currentIdx += _step;
}

void PreloadStrategyReduce::onAdPreloadFailed(const std::string& adKey) {
    _lastFailedIdx = _currentIdx;
    _recordAccess(_currentIdx, 0);
    _hasFailed = true;
    _hasNext = !_firstRequestLoaded && _currentIdx > 0;
    // From 7 by 3 the run tries 7, 4, 1 and then 0, as limit holds 1 - 3 at the lowest position.
    if (_hasNext) _currentIdx = limit(_currentIdx - _step);
}

}  // namespace ad
