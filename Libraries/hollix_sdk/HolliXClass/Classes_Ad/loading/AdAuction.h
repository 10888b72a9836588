#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPool.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBiddable.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidder.h"

namespace ad {

/// Decides for one format which bidder may load: the one with the best price, unless a loaded unit of a pool is worth
/// more or a rule sets a higher floor.
class AdAuction : public engine::Ref, public AdPreloadListener {
public:
    /// It is the format's `shared` one from now on. Null for an unknown format.
    static AdAuction* create(AdShowType format);
    static AdAuction* shared(AdShowType format);
    AdAuction* init(const AdPools& pools, const AdBidders& bidders);

    /// Dropped while the last one's winner is loading.
    void doAuction();
    void onAdBidderPreloadFinish() override;
    void onAdPoolPreloadFinish();

    // ---- The entries, in the order of their ids

    /// Takes in the units of the pools that have none yet.
    void updateNewBiddables();
    void updateAllBiddables() { updateNewBiddables(); }
    std::vector<AdBiddable> getBeReadyBiddableVector() const;
    /// The best last price among those that could take part now, and its network; 0 and "" without one.
    std::pair<float, std::string> getCurrentMaxLoadedAdPrice(bool unused) const;
    float getCurrentMaxReadyPriceWithPlatform(const std::string& platform) const;
    /// Whether ads are loaded, and none of them can be shown any more.
    bool haveAllExpired() const;
    /// The type and the priority of each that could be shown, as in "316_2".
    std::vector<std::string> getCurrentLoadedAdInfo() const;

    static std::vector<AdBiddable> poolsToBiddables(const AdPools& pools, bool readyOnly);
    /// Highest first; equal ones keep their order.
    static void sortPrice(std::vector<AdBiddable>& biddables);
    /// The floor that a rule sets for an entry; 0 without one.
    static float getBoundPrice(const AdBiddable& biddable);
    /// The nearest of `priceFloorVector`.
    static float getStatisticPrice(float price);
    static const std::vector<float> priceFloorVector;

private:
    explicit AdAuction(AdShowType format) : _adShowType(format) {}
    /// Answers the price that the others lose to.
    float decide(const std::vector<AdBiddable>& ranking);

    AdShowType _adShowType;
    bool _isAuctioning = false, _lastAuctionSucceeded = false;
    AdBidder* _winnerBidder = nullptr;
    std::map<std::string, AdBiddable> _biddables;
    AdPools _pools;
};

}  // namespace ad
