/*
 * Picks the ad a page would show at this moment and says whether the page may show it. The choice
 * is made afresh from the bidders and pools at each call, so two calls may differ.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdPage.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdAuction.h"

namespace ad {

AdPage* AdPage::init(std::string name, AdCheckChain* chain, const AdPools& pools,
                     const engine::Vector<AdBidder>& bidders) {
    _name = std::move(name);
    _checkChain = chain;
    _pools = pools;
    _bidders = bidders;
    return this;
}

AdBiddable AdPage::getMaxPriceBiddable() const {
    std::vector<AdBiddable> ready;
    for (const auto& bidder : _bidders)
        if (bidder->_state == AdBidderState::AD_READY && bidder->_adapter->isReady()) ready.emplace_back(bidder.get());
    // The pools are asked only when no bidder has a loaded ad.
    if (ready.empty()) ready = AdAuction::poolsToBiddables(_pools, true);
    if (ready.empty()) return {};

    AdAuction::sortPrice(ready);
    const AdBiddable& best = ready.front();
    // The floor applies to pool ads alone. One priced below it gives an empty result, which
    // isReady() takes as nothing to show.
    return best._isBidder || best.getRealPrice() >= AdAuction::getBoundPrice(best) ? best : AdBiddable();
}

bool AdPage::isReady() {
    return isCheckChainOK() && getMaxPriceBiddable()._adapter;
}

bool AdPage::isReadyToShowOnlyPlayWithinLevelAd() {
    const AdBiddable best = getMaxPriceBiddable();
    return best._isBidder && best._bidder->_isShowOnlyWithinLevel;
}

}  // namespace ad
