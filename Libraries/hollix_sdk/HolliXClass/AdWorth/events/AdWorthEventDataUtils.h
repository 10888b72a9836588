#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "base/Ref.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/data/AWEDB_TodayLogin.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/data/Weights.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdType.h"

namespace ad::event {

/// The memory of the revenue events: all that their rules measure and nobody else keeps. Every change is stored at
/// once. Worth is in thousandths of a dollar, unless a name says USD.
class AdWorthEventDataUtils : public base::Ref {
    using Text = const std::string&;

public:
    static AdWorthEventDataUtils* getInstance();

    void onPause();
    void onResume() { todayLogin->onResume(); }

    // ---- Figures that are as fresh as the last tick

    void updateCommonValue();
    int totalGameTimeSec = 0, hoursSinceFirstLaunch = 0;
    int interShowNum = 0;  ///< Without house ads.
    int videoShowNum = 0, bannerShowNum = 0;

    // ---- Figures of the player

    int getTodayLoginCount() const { return todayLogin->todayLoginCount; }
    int getTodayLaunchCount() const { return todayLogin->todayLaunchCount; }
    int firstDay20MinsRecorded = 0;

    void updatetLastStartLevelTimeStampSeconds();
    /// Whether the last start or end of a level came so long after the first launch.
    bool checkUserRetuenAfterHours(int hours) const { return lastLevelTimeSec >= int64_t(hours) * 3600; }

    /// A negative value is refused.
    void updatePurchaseIncreaseValue(float value);
    void clearPurchaseIncreaseAfterEventSend();
    float purchaseIncreaseValue = 0;

    /// The dollars that a player of this country costs; 0 for one that isn't known.
    static float getCountryWorth(Text code);

    // ---- Interstitials

    void interShouldShow();
    void interShow();
    /// Of those that should have shown: the share that did, -1 before the first; the share with a network, 0 before.
    float getInterShowRate() const;
    float getUserNetworkingRate() const;
    float interAvgEcpmPre20 = 0;

    /// Decides the player's level when there are exactly 19 of them.
    void countAdshowNumForEvent();
    /// 0 before the 19th interstitial. Then 3 when ten were of high worth, 2 when ten were high or middle, or else 1.
    int getUserWorthLevel() const { return worthLevelFlag3 ? 3 : worthLevelFlag2 ? 2 : worthLevelFlag1; }

    /// The highest price that was ever asked for a format.
    static float getMaxAdRequestEcpm(int format);
    static void setMaxAdRequestEcpm(int format, float ecpm);

    // ---- The tally of shows by their ad type

    void addAdShowInfoInMins(AdType type, float ecpm);
    /// Takes it away, as lists by format: "v_type", "v_count" and "v_value" for videos, with ";" between the types.
    std::map<std::string, std::string> getAdShowInfoInMins();
    void clearAdShowInfoInMins();
    int adShowNumInMins = 0;

    // ---- Revenue. Each worth key that is loaded earns all of it, by its weights and within its range.

    void addUserOldTotalAdWorthNum(float ecpm);
    void addUserOldTotalIAPPrice(float usd);
    /// The revenue of the first seven days of UTC, so far.
    float getSumOfTheDailyValue() const;
    /// The revenue of the first seven days so far, divided by the days that are left of them.
    float getSumOfTheDailyValueComponentsUSD() const;

    // ---- Worth keys and time keys. One that isn't loaded answers what is stored; a negative one never changes.

    void initAllWorthKey(const std::set<int>& keys);
    bool isWorthKeyLoaded(int key) const { return unsentWorth.contains(key); }
    float getUnsendWorthUSD(int key) const;
    /// All that the key has earned, sent or not.
    float getTotalWorth(int key) const;
    void updataWorthClear(int key) { setUnsentWorth(key, 0); }
    void updataUnsendWorthUSD(int key, float usd);
    /// It may fall below 0.
    void updataWorthMinusIntervalUSD(int key, float usd);

    /// The level that a key has reported last.
    void initV3SendedWorthLevel(int key);
    float getV3SendedWorthLevel(int key) const;
    void setV3SendedWorthLevel(int key, float level);

    /// A stamp is a value of `totalGameTimeSec`.
    void initAllTimeKey(const std::set<int>& keys);
    int getLastTimeStampSec(int key) const;
    void updateTimeStampSec(int key, int value);

    void clearTimeKey() { timeStamps.clear(); }
    void clearWorthKey() { unsentWorth.clear(); }
    /// Forgets keys, weights and ranges, for the rules to be loaded anew.
    void clearAllKeysWhenRestart();

    // ---- What the rules bring

    /// The first of a name holds.
    void createWorthRightType(Text name, const json::Object& items) {
        weightTypes.try_emplace(name, worthWeightType{items});
    }
    void addWeightKey(int key, Text weightName, Text modeName);
    /// The key earns only while its total lies in between, and on entering all that it has missed.
    void addTotalSentRange(int key, float minUsd, float maxUsd) { totalSentRanges[key] = {minUsd, maxUsd}; }
    std::vector<float> worthLevelThresholds;

    /// Tables by day. A name that isn't known is reported, and has an empty one.
    void addSpecificDayMinPlayMinutesConfigs(Text name, const std::map<int, int>& table);
    void addPlayTimeRatioOfDay1Configs(Text name, const std::map<int, float>& table);
    std::map<int, int> getSpecificDayMinPlayMinutesConfig(Text name) const;
    std::map<int, float> getPlayTimeRatioOfDay1Config(Text name) const;

    /// For conversions from server to server. Neither may be logged.
    std::string s2sDeviceToken, s2sLinkId;

private:
    struct AdShowInfoEntry {
        int count = 0;
        float worth = 0;
    };

    // data/Figures.cpp
    void init();
    void _initCountAdshowNumForEvent();
    void _updateInterAvgEcpmUSDPre20();
    static int _getUserDefaultIntValue(Text key, int missing = 0);
    static void _setUserDefaultIntValue(Text key, int value);

    // data/Tally.cpp
    void _initAdShowInfoMap();
    void _saveAdShowInfoMap() const;
    static std::string _appendAdShowInfo(Text list, Text item) { return list.empty() ? item : list + ";" + item; }

    // data/Keys.cpp
    float getUnsentWorth(int key) const;
    void setUnsentWorth(int key, float worth);
    void _copyWorthKeyToNewKeyWorkOnlyOnce(int from, int to);
    void _addUserOldTotalWorth(float worth);
    float _weightTheWorth(int key, float worth) const;
    float _rangeByTotalSentWorth(int key, float weighted, float prevTotal, float newTotal) const;

    // data/DailyWorth.cpp
    void _initDailyWorthVector();
    void _updateDailyWorth(float worth);
    void _saveDailyWorthVector() const;

    base::RefPtr<AWEDB_TodayLogin> todayLogin = base::make<AWEDB_TodayLogin>();
    int lastLevelTimeSec = 0;
    int interShouldShowCount = 0, interNetShouldShowCount = 0, interShowCount = 0;
    bool worthLevelFlag1 = false, worthLevelFlag2 = false, worthLevelFlag3 = false;
    std::map<AdType, AdShowInfoEntry> adShowInfo;
    std::vector<float> dailyWorth;

    std::map<int, int> timeStamps;
    std::map<int, float> unsentWorth, totalSentWorth, v3SendedWorthLevels;
    std::map<int, std::pair<float, float>> totalSentRanges;
    std::map<std::string, worthWeightType> weightTypes;
    std::map<std::string, std::map<int, int>> specificDayMinPlayMinutesConfigs;
    std::map<std::string, std::map<int, float>> playTimeRatioOfDay1Configs;
};

/// For the rules, which ask it at every turn.
inline AdWorthEventDataUtils& data() {
    return *AdWorthEventDataUtils::getInstance();
}

/// The total of the worth key 393 is shown in the player's record.
void sendFacebookPurchaseDebugGTData(int key, float total);

}  // namespace ad::event
