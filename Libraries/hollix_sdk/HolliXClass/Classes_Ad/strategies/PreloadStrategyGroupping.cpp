/*
 * Asks for a list of layers in order until one loads. start takes the list from the rules, turns
 * its entries into ad keys of the pool and resets the retry state. A failure moves _currentIdx one
 * key on; a load, or a failure at the last key, ends the run with an event. In a high_mid_low run
 * that last failure starts a retry instead of sending the event. _adIdList and _groupAdKeys can
 * differ in length, so the report has to match them up again.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyGroupping.h"

#include <span>

#include "engine/values/Ref.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRule.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Layers.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Player.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/tools/Lists.h"

using namespace ad;

PreloadStrategyGroupping* PreloadStrategyGroupping::create(AdShowType showType, std::string poolName,
                                                           const AdKeys& adKeys) {
    return engine::create<PreloadStrategyGroupping>(&PreloadStrategyGroupping::_init, showType, poolName, adKeys);
}

bool PreloadStrategyGroupping::_init(AdShowType showType, const std::string& poolName, const AdKeys& adKeys) {
    setPool(showType, poolName);
    _adKeys = &adKeys;
    return true;
}

void PreloadStrategyGroupping::start(float price) {
    // Comes first, so that a retry still pending from the last run cannot fire into this one.
    _cancelRetryTimer();
    _resetState();
    _report.begin();
    chooseLayers();
    _groupAdKeys = _convertAdIdsToAdKeys(_adIdList);
    _retryEnabled = _layerType == kHighMidLow;
    _hasNext = !_groupAdKeys.empty();
}

void PreloadStrategyGroupping::_resetState() {
    _groupAdKeys.clear();
    _currentIdx = 0;
    _hasNext = false;
    _resetRetryState();
}

void PreloadStrategyGroupping::chooseLayers() {
    AdRule& rules = *AdRule::getInstance();
    rules.updateGroup();
    const AdSetPieceResult setPiece = rules.getSetPieceResult(_showType, _adKeys);
    // A valid set piece goes before the player's group. Its layerType is taken either way, and
    // start decides on retries by that alone.
    _adIdList = setPiece.isValid ? setPiece.adIdList : rules.getUserGroupAdIdList(_showType);
    _layerType = setPiece.layerType;
}

// Entries without a unit in the pool are left out, so a place in the result is not a place in the
// entries.
PreloadStrategy::AdKeys PreloadStrategyGroupping::_convertAdIdsToAdKeys(const Entries& entries) const {
    AdKeys keys;
    for (const std::string& entry : entries)
        if (const std::string* key = layers::findUnit(entry, *_adKeys)) keys.push_back(*key);
    return keys;
}

std::string PreloadStrategyGroupping::getCurrentAdKey() {
    if (_currentIdx < std::ssize(_groupAdKeys)) return _groupAdKeys[_currentIdx];
    reportMistake("PreloadStrategyGroupping::getCurrentAdKey index out of range");
    return _adKeys->empty() ? "" : _adKeys->front();
}

void PreloadStrategyGroupping::onAdPreloadSuccess(const std::string& adKey) {
    _cancelRetryTimer();
    _hasNext = false;
    _sendAdRequestAnalyticsEvent(true);
}

void PreloadStrategyGroupping::onAdPreloadFailed(const std::string& adKey) {
    // With 3 keys, a failure at index 1 moves on to 2. A failure at 2 leaves the index there, so
    // getCurrentAdKey gives the same key to a retry.
    _hasNext = _currentIdx + 1 < std::ssize(_groupAdKeys);
    if (_hasNext)
        ++_currentIdx;
    else if (_retryEnabled)
        _startRetry(_calculateRetryInterval(_retryCount));
    else
        _sendAdRequestAnalyticsEvent(false);
}

// Gives the entries behind the keys up to _currentIdx. With A, B and C, where B has no unit, and
// _currentIdx at 1, these are A and C.
PreloadStrategyGroupping::Entries PreloadStrategyGroupping::getRequestedEntries() const {
    Entries entries;
    for (const std::string& entry : _adIdList)
        if (std::ssize(entries) <= _currentIdx && layers::findUnit(entry, *_adKeys)) entries.push_back(entry);
    return entries;
}

void PreloadStrategyGroupping::_sendAdRequestAnalyticsEvent(bool success) const {
    const Entries entries = getRequestedEntries();
    // The count must not exceed the span. It holds because the entries passed the same findUnit
    // test that filled _groupAdKeys.
    const auto keys = std::span(_groupAdKeys).first(entries.size());
    const float realEcpm = keys.empty() ? 0 : AdWorthUtils::getInstance()->getRealEcpmForAdKey(keys.back());
    const UserGroupConfig* group = AdRule::getInstance()->getUserGroupResult(_showType);
    const HollixAdStatistics& shows = player::shows();
    // A failed run lists the whole _adIdList, entries without a unit included; a successful one
    // stops at the layer that loaded.
    const RunReport::Fields fields = {
        {"request_result", RunReport::describe(success)},
        {"involved_layers", join(success ? entries : _adIdList, ',')},
        {"involved_ad_keys", join(keys, ',')},
        {"last_request_real_ecpm", std::to_string(realEcpm)},
        {"top_three_max_ecpm", std::to_string(shows.getMaxPriceOfBeginAdShow(_showType, 3))},
        {"history_max_ecpm", std::to_string(shows.getHistoryMaxPriceOfAdShow(_showType))},
        {"active_day", std::to_string(shows.queryAdShowDays())},
        {"user_group", group ? group->group : "null"},
        {"ab_test_group", std::to_string(HollixSdk::getInstance()->_adTestGroup)},
    };
    _report.send("Ad_Request_Analytics_Grouping", _showType, _poolName, fields);
}
