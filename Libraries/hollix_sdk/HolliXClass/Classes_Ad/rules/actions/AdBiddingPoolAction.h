#pragma once

#include <vector>

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/AdBiddingPool.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/BoundPrices.h"

namespace ad {

/// One unit that may bid, and its floor.
struct AdBiddingPoolLevel {
    enum class AdIdType { Fixed, BiddingPool };

    /// Reads the floor anew; a unit that comes from the ladder moves with it.
    void update();

    AdType adType;
    int level = 0;
    std::shared_ptr<AdBoundPriceMethod> boundPriceMethod;
    float boundPrice = 0;
    const AdBiddingPool* pool = nullptr;
    AdIdType adIdType = AdIdType::Fixed;
    std::string adId;
};

/// "BiddingPool": of each ad type that it names, only the units of its levels may bid.
class AdBiddingPoolAction {
public:
    /// The ladder must outlive it.
    AdBiddingPoolAction(const json::Value& config, const AdBiddingPool* pool);
    AdBiddingPoolAction(const AdBiddingPoolAction&) = delete;

    /// Units and floors change only here.
    void update();
    bool isBanAdId(AdType adType, const std::string& adId) const;
    /// 0 for a unit of no level. That of levels 2 and 3 is at least the default worth of the second and the third unit
    /// on the ladder of "facebook" interstitials, for every ad type.
    float getBoundPrice(AdType adType, const std::string& adId) const;

private:
    void _initBiddingPool(const json::Object& members, const AdBiddingPool* pool);
    const AdBiddingPoolLevel* findLevel(AdType adType, const std::string& adId) const;

    std::string _place;
    std::map<AdType, std::vector<AdBiddingPoolLevel>> _levels;
    std::map<AdType, std::map<std::string, const AdBiddingPoolLevel*>> _levelsByAdId;
    std::string _poolAdIdAt2, _poolAdIdAt1;
};

}  // namespace ad
