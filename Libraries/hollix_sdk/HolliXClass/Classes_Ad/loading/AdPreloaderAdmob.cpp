/*
 * Starts pool loads and price requests of a cycle together, then tries the auction again after
 * each answer from either side. Once the other network's absence leaves no single answer to wait
 * for, the auction needs all pools and prices.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPreloaderAdmob.h"

#include <algorithm>

#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad {

void AdPreloaderAdmob::_preloadAll() {
    if (!HollixTool::isMemorySafe()) return;
    _updatePreloadIdx();
    preloadPools(true);
    if (!_biddersByPlatform.empty()) _requestPriceAll();
}

void AdPreloaderAdmob::_cbPoolPreloadFinished(AdPool*, const engine::Vector<AdAdapter>&) {
    reportFinishedPools();
    _prepareAuction();
}

void AdPreloaderAdmob::_cbBidderRequestFinished(AdBidder*) {
    if (!isPriceOwed()) _sendRequestTime("bid_request");
    _prepareAuction();
}

void AdPreloaderAdmob::_prepareAuction() const {
    if (_isHasAdmobAds() ? _isAdmobAdsCompleteLoad() : !isPriceOwed() && _isAllPoolPreloadFinish())
        _auction->doAuction();
}

bool AdPreloaderAdmob::_isBidRequestPriceCompleted(const std::string& platform) const {
    const auto hasAnswer = [](const auto& bidder) { return bidder->_state != AdBidderState::REQUETING_PRICE; };
    // A platform without bidders counts as answered, so `at` is reached only with a key that
    // exists.
    return !_biddersByPlatform.contains(platform) || std::ranges::any_of(_biddersByPlatform.at(platform), hasAnswer);
}

}  // namespace ad
