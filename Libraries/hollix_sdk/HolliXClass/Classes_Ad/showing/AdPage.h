#pragma once

#include <map>
#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPool.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdCheckChain.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidder.h"

namespace ad {

/// A named place in the game where an ad may be shown: under which conditions, and whose ads.
class AdPage : public engine::Ref {
public:
    AdPage* init(std::string name, AdCheckChain* chain, const AdPools& pools, const engine::Vector<AdBidder>& bidders);
    const std::string& getName() const { return _name; }

    /// False without a chain.
    bool isCheckChainOK() { return _checkChain && _checkChain->check(); }
    /// What it would show: the best loaded bidder, whatever the pools have; else their best ad, if that reaches its
    /// floor; else nothing.
    AdBiddable getMaxPriceBiddable() const;
    bool isReady();
    bool isReadyToShowOnlyPlayWithinLevelAd();

private:
    std::string _name;
    engine::RefPtr<AdCheckChain> _checkChain;
    AdPools _pools;
    engine::Vector<AdBidder> _bidders;
};

using AdPages = std::map<std::string, engine::RefPtr<AdPage>>;

}  // namespace ad
