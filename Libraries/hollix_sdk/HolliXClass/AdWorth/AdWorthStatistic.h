#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Ref.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdType.h"

namespace ad {

/// An ad unit as the ad configuration declares it.
struct AdIdInfo {
    std::string adId;
    AdShowType showType = AdShowType::Unknown;
    AdType adType = AdType::AdType_Unknown;
    std::string platform;  ///< Its pool, or the network that it bids for.
    int priority = 0;      ///< Greater ranks higher.
};

/// About a third each of the twenty interstitial units of highest priority.
enum class AdWorthLevel : int { Low = 0, Middle = 1, High = 2 };

/// Knows every declared ad unit, and adds up the shows and the worth of those of a kind.
class AdWorthStatistic : public base::Ref {
    using Text = const std::string&;

public:
    static AdWorthStatistic* getInstance();

    /// Forgets all units.
    void init() { _units.clear(); }
    /// Replaces a unit of the same id, and takes the texts out of `info`.
    void insertValueToMap(std::string adId, AdIdInfo& info);

    // ---- One unit. For an id that isn't known: null, -1, 999, 999 and 0.

    const AdIdInfo* getAdIdInfo(Text adId) const;
    int getPriority(Text adId) const;
    int getAdTypeByAdKey(Text adId) const;
    /// The number of its format. With `exceptHollix` a house ad isn't known.
    int adInterstitialAdWorthType(Text adId, bool exceptHollix) const;
    int adInterstitialAdWorthLevel(Text adId) const;

    // ---- Shows. "Max" counts only the unit of highest priority.

    int adShow_All() const;
    int adShow(AdShowType type) const { return _sumAdShowFromMap(_filte(all(), type)); }
    int adShow(Text platform) const { return _sumAdShowFromMap(_filte(all(), platform)); }
    int adShow(AdShowType type, Text platform) const { return _sumAdShowFromMap(all(type, platform)); }
    int adShow_Max(AdShowType type, Text platform) const;
    int adShowExceptHollix(AdShowType type) const { return _sumAdShowFromMap(_filteExceptHollix(all(), type)); }
    int adInterstitialShowNum(AdWorthLevel level) const;

    // ---- Their worth

    float adWorth_All() const;
    float adWorth(AdShowType type) const { return _sumAdWorthFromMap(_filte(all(), type)); }
    float adWorth(Text platform) const { return _sumAdWorthFromMap(_filte(all(), platform)); }
    float adWorth(AdShowType type, Text platform) const { return _sumAdWorthFromMap(all(type, platform)); }
    float adWorth_Max(AdShowType type, Text platform) const;

    /// Two figures for each unit, under the sum of its priority, its network's code and its format's: the shows from
    /// 10,000 on, and a thousand times their worth from 20,000 on.
    std::map<int, int> statisticMap() const;

private:
    using Selection = std::vector<const AdIdInfo*>;

    /// In the order of their ids.
    Selection all() const;
    Selection all(AdShowType type, Text platform) const { return _filte(_filte(all(), type), platform); }
    static Selection _filte(Selection units, AdShowType type);
    static Selection _filte(Selection units, Text platform);
    static Selection _filte(Selection units, AdShowType type, AdWorthLevel level);
    static Selection _filteExceptHollix(Selection units, AdShowType type);
    static std::string _maxPrioritySdkId(const Selection& units);
    static int _sumAdShowFromMap(const Selection& units);
    static float _sumAdWorthFromMap(const Selection& units);

    std::map<std::string, AdIdInfo> _units;
};

}  // namespace ad
