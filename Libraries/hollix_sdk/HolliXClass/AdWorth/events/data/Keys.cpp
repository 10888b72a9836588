// The worth keys and time keys of `AdWorthEventDataUtils`.

#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/Definitions.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/Mistakes.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"

namespace ad::event {

using namespace worth;

namespace {

/// Key 0 has the bare name, and the others count from 2.
std::string _getRenameIntKey(const std::string& base, int key) {
    return key == 0 ? base : base + std::to_string(int64_t(key) + 1);
}

std::string unsentKey(int key) {
    return _getRenameIntKey("adwdu_213_oldTotal", key);
}

std::string stampKey(int key) {
    return _getRenameIntKey("oldInGameTotalTimeName", key);
}

std::string _getTotalSentWorthKey(int key) {
    return "adwedu_total_send_worth_" + std::to_string(key);
}

std::string levelKey(int key) {
    return "adwedu_sended_worth_level_" + std::to_string(key);
}

/// A key that waits to be loaded is no mistake.
void reportUnless(const std::set<int>& registered, int key) {
    if (!registered.contains(key)) report("不存在的 key!", std::to_string(key));
}

}  // namespace

void AdWorthEventDataUtils::clearAllKeysWhenRestart() {
    clearTimeKey();
    clearWorthKey();
    weightTypes.clear();
    totalSentRanges.clear();
}

// ---- Time keys

void AdWorthEventDataUtils::initAllTimeKey(const std::set<int>& keys) {
    for (const int key : keys) timeStamps[key] = _getUserDefaultIntValue(stampKey(key));
}

int AdWorthEventDataUtils::getLastTimeStampSec(int key) const {
    if (const auto found = timeStamps.find(key); found != timeStamps.end()) return found->second;
    reportUnless(kConditionTimeKey, key);
    return _getUserDefaultIntValue(stampKey(key));
}

void AdWorthEventDataUtils::updateTimeStampSec(int key, int value) {
    if (key >= 0) _setUserDefaultIntValue(stampKey(key), timeStamps[key] = value);
}

// ---- Worth keys

void AdWorthEventDataUtils::initAllWorthKey(const std::set<int>& keys) {
    for (const int key : keys) {
        unsentWorth[key] = settings().getFloat(unsentKey(key));
        totalSentWorth[key] = settings().getFloat(_getTotalSentWorthKey(key));
    }
}

float AdWorthEventDataUtils::getUnsentWorth(int key) const {
    if (const auto found = unsentWorth.find(key); found != unsentWorth.end()) return found->second;
    reportUnless(kConditionWorthKey, key);
    return settings().getFloat(unsentKey(key));
}

void AdWorthEventDataUtils::setUnsentWorth(int key, float worth) {
    if (key >= 0) settings().set(unsentKey(key), unsentWorth[key] = worth);
}

float AdWorthEventDataUtils::getUnsendWorthUSD(int key) const {
    return getUnsentWorth(key) / PerDollar;
}

float AdWorthEventDataUtils::getTotalWorth(int key) const {
    const auto found = totalSentWorth.find(key);
    return found == totalSentWorth.end() ? settings().getFloat(_getTotalSentWorthKey(key)) : found->second;
}

void AdWorthEventDataUtils::updataUnsendWorthUSD(int key, float usd) {
    setUnsentWorth(key, usd * PerDollar);
}

void AdWorthEventDataUtils::updataWorthMinusIntervalUSD(int key, float usd) {
    if (key >= 0) setUnsentWorth(key, std::fma(-PerDollar, usd, getUnsentWorth(key)));
}

void AdWorthEventDataUtils::_copyWorthKeyToNewKeyWorkOnlyOnce(int from, int to) {
    const std::string done = "isHaveCopyWorthKey" + std::to_string(from) + "To" + std::to_string(to);
    if (_getUserDefaultIntValue(done) == 1) return;
    setUnsentWorth(to, float(truncated(settings().getFloat(unsentKey(from), float(from)))));
    _setUserDefaultIntValue(done, 1);
}

void AdWorthEventDataUtils::initV3SendedWorthLevel(int key) {
    v3SendedWorthLevels[key] = settings().getFloat(levelKey(key));
}

float AdWorthEventDataUtils::getV3SendedWorthLevel(int key) const {
    return valueOf(v3SendedWorthLevels, key);
}

void AdWorthEventDataUtils::setV3SendedWorthLevel(int key, float level) {
    settings().set(levelKey(key), v3SendedWorthLevels[key] = level);
}

// ---- Earning

void AdWorthEventDataUtils::addUserOldTotalAdWorthNum(float ecpm) {
    _addUserOldTotalWorth(ecpm);
    _updateInterAvgEcpmUSDPre20();
}

void AdWorthEventDataUtils::addUserOldTotalIAPPrice(float usd) {
    _addUserOldTotalWorth(usd * PerDollar);
}

void AdWorthEventDataUtils::_addUserOldTotalWorth(float worth) {
    for (const auto& [key, unsent] : unsentWorth) {
        const float weighted = _weightTheWorth(key, worth);
        const float before = getTotalWorth(key), total = before + weighted;
        settings().set(_getTotalSentWorthKey(key), totalSentWorth[key] = total);
        sendFacebookPurchaseDebugGTData(key, total);
        setUnsentWorth(key, unsent + _rangeByTotalSentWorth(key, weighted, before, total));
    }
    _updateDailyWorth(worth);
}

void AdWorthEventDataUtils::addWeightKey(int key, Text weightName, Text modeName) {
    if (!weightTypes.contains(weightName))
        report("没有这种名称的加权! 检查配置文件的extra字段是否配置了此加权名", weightName);
    if (const std::optional<WorthWeightMode> mode = weightModeNamed(modeName))
        weightTypes[weightName].addKey(key, *mode);
}

float AdWorthEventDataUtils::_weightTheWorth(int key, float worth) const {
    for (const auto& [name, type] : weightTypes)
        if (const auto found = type.keys.find(key); found != type.keys.end())
            worth *= _getWeightCoefWithMode(key, found->second, type);
    return worth;
}

float AdWorthEventDataUtils::_rangeByTotalSentWorth(int key, float weighted, float prevTotal, float newTotal) const {
    const auto range = totalSentRanges.find(key);
    if (range == totalSentRanges.end()) return weighted;
    const float low = range->second.first * PerDollar, high = range->second.second * PerDollar;
    if (newTotal < low) return 0;
    const float credit = prevTotal < low ? std::min(high, newTotal) : newTotal <= high ? weighted : high - prevTotal;
    return std::max(credit, 0.f);
}

void sendFacebookPurchaseDebugGTData(int key, float total) {
    if (key == 393) gtuser2::GTUser::getInstance()->HXInternalsetCustomInt(24, truncated(total));
}

}  // namespace ad::event
