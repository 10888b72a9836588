/*
 * Links each unit to at most one neighbour for a load and one for a failure when the pool is made,
 * so that a run only has to follow these links from the middle.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyStatic.h"

#include "engine/values/Ref.h"

namespace ad {

PreloadStrategyStatic* PreloadStrategyStatic::create(AdShowType showType, std::string poolName, const AdKeys& adKeys) {
    return engine::create<PreloadStrategyStatic>(&PreloadStrategyStatic::_init, showType, poolName, adKeys);
}

bool PreloadStrategyStatic::_init(AdShowType showType, const std::string& poolName, const AdKeys& adKeys) {
    setPool(showType, poolName);
    const int last = int(adKeys.size()) - 1, middle = last / 2;
    for (int i = 0; i <= last; ++i) {
        // Of 5 keys, index 2 links both ways, 3 only up and 1 only down, while 0 and 4 link
        // nowhere. So a run cannot turn back: a failure at 3 ends it.
        const bool goesUp = i >= middle && i < last, goesDown = i <= middle && i > 0;
        _items[adKeys[i]] = {adKeys[i], goesUp, goesDown, goesUp ? adKeys[i + 1] : "", goesDown ? adKeys[i - 1] : ""};
        if (i == middle) _startAdKey = adKeys[i];
    }
    return true;
}

void PreloadStrategyStatic::start(float price) {
    _requested.clear();
    // An empty list leaves _items empty, so moveTo fails and nothing is requested.
    _hasNext = moveTo(_startAdKey);
}

void PreloadStrategyStatic::onAdPreloadSuccess(const std::string& adKey) {
    _hasNext = _currentItem.hasNextOnSuccess && moveTo(_currentItem.nextAdKeyOnSuccess);
}

void PreloadStrategyStatic::onAdPreloadFailed(const std::string& adKey) {
    _hasNext = _currentItem.hasNextOnFailure && moveTo(_currentItem.nextAdKeyOnFailure);
}

// On false, _currentItem stays as it was. The key comes by value, as the callers may pass a string
// held in _currentItem, which this replaces.
bool PreloadStrategyStatic::moveTo(std::string adKey) {
    if (!_items.contains(adKey) || !_requested.insert(adKey).second) return false;
    _currentItem = _items.at(adKey);
    return true;
}

}  // namespace ad
