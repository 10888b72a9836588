/*
 * Searches a pool's list by halving. start limits the configured bounds to the list, and each
 * result moves one bound to the position just tried, after which requestMiddleIf picks the next or
 * ends the run. From 0 to 8 it tries 4, after a load 6, after a failure 5, and then stops.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyBinary.h"

#include "engine/values/Ref.h"

namespace ad {

PreloadStrategyBinary* PreloadStrategyBinary::create(AdShowType showType, std::string poolName, const AdKeys& adKeys,
                                                     int low, int high) {
    return engine::create<PreloadStrategyBinary>(&PreloadStrategyBinary::_init, showType, poolName, adKeys, low, high);
}

bool PreloadStrategyBinary::_init(AdShowType showType, const std::string& poolName, const AdKeys& adKeys, int low,
                                  int high) {
    setPool(showType, poolName);
    _adKeys = adKeys;
    _configLowIdx = low;
    // The keys must be set first, as count() reads them.
    _configHighIdx = high == -1 ? count() - 1 : high;
    return true;
}

void PreloadStrategyBinary::start(float price) {
    _lowIdx = limit(_configLowIdx);
    _highIdx = limit(_configHighIdx);
    clearAccesses();
    // Neighbours such as 2 and 3 still get one request, for 2; equal bounds get none.
    requestMiddleIf(_lowIdx < _highIdx);
}

std::string PreloadStrategyBinary::getCurrentAdKey() {
    if (isPosition(_currentIdx)) return _adKeys[_currentIdx];
    reportMistake("PreloadStrategyBinary::getCurrentAdKey _currentIdx out of range");
    return _adKeys.empty() ? "" : _adKeys[count() / 2];
}

void PreloadStrategyBinary::onAdPreloadSuccess(const std::string& adKey) {
    // The request was noted as 0 in advance, so a failure needs no change.
    if (!_accessStatuses.empty()) _accessStatuses.back() = 1;
    _lowIdx = _currentIdx;
    requestMiddleIf(_lowIdx + 1 < _highIdx);
}

void PreloadStrategyBinary::onAdPreloadFailed(const std::string& adKey) {
    _highIdx = _currentIdx;
    requestMiddleIf(_lowIdx + 1 < _highIdx);
}

void PreloadStrategyBinary::requestMiddleIf(bool hasRoom) {
    _currentIdx = (_lowIdx + _highIdx) / 2;
    _hasNext = hasRoom;
    if (hasRoom) _recordAccess(_currentIdx, 0);
}

}  // namespace ad
