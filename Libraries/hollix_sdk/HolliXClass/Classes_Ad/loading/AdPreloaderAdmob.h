#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPreloader.h"

namespace ad {

/// The kind that asks everyone at once, the pool "admob" too. The auction waits for that network alone, and runs again
/// with each later answer.
class AdPreloaderAdmob : public AdPreloader {
protected:
    void _preloadAll() override;
    void _cbPoolPreloadFinished(AdPool* pool, const engine::Vector<AdAdapter>& loaded) override;
    void _cbBidderRequestFinished(AdBidder* bidder) override;
    void _prepareAuction() const override;

private:
    bool _isHasAdmobAds() const { return _pools.contains(Admob) || _isHasAdmobBid(); }
    bool _isAdmobAdsCompleteLoad() const { return isPoolPreloadFinished(Admob) && _isBidRequestPriceCompleted(Admob); }
    /// As soon as one of the network's bidders waits no longer.
    bool _isBidRequestPriceCompleted(const std::string& platform) const;
};

}  // namespace ad
