#pragma once

#include <string>
#include <utility>

#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdAuction.h"

namespace ad {

/// Keeps the ads of one format loaded. In a cycle every pool has a run and every bidder is asked for its price, and
/// the auction follows. Cycles may overlap: who is still busy ignores the new one.
///
/// This kind asks pools and bidders at once. Where "admob" bids, its pool loads only after a failed bid.
class AdPreloader : public engine::Ref {
public:
    /// Of the kind that the ad file names. It is the format's `shared` one from now on. Null for an unknown format.
    static AdPreloader* create(AdShowType format);
    static AdPreloader* shared(AdShowType format);
    ~AdPreloader() override;
    AdPreloader* init(AdAuction* auction, const AdPools& pools, const AdBidders& bidders);

    /// A cycle in 5 s.
    void firstPreloadAllPool();
    /// A cycle now, unless a rule forbids it; without a network, one in 180 s.
    void preloadAllAd();

    /// Also where there is no such pool.
    bool isPoolPreloadFinished(const std::string& name) const;
    /// The cycles ever, those of this launch, and the session, as in "17_3_2".
    std::string getOtherIdx() const;
    std::pair<float, std::string> getNowMaxPriceAd();
    float getNowMaxPriceAdWithPlatform(const std::string& platform);

    // ---- Reports; see PreloadReports.cpp

    void sendBeforeLevelEndAdRequest() const { sendFlow("BeforeLevelEndAdRequest"); }
    void sendOnPauseEvent() const { sendFlow("OnPause"); }
    void _sendRequestStart() const;
    void _sendRequestEnd() const;
    /// Of the kind "pool" or "bid_request".
    void _sendRequestTime(std::string kind) const;
    void _sendCurrentPoolInfo() const;

protected:
    static inline const std::string Admob = "admob";

    virtual void _preloadAll();
    virtual void _cbPoolPreloadFinished(AdPool* pool, const engine::Vector<AdAdapter>& loaded);
    virtual void _cbBidderRequestFinished(AdBidder* bidder);
    virtual void _prepareAuction() const;

    void _updatePreloadIdx();
    /// Answers whether there was a pool to start.
    bool preloadPools(bool withAdmob);
    void _requestPriceAll();
    /// Once the last pool has finished: sends their reports, and answers true.
    bool reportFinishedPools() const;

    bool _isHasAdmobBid() const { return _biddersByPlatform.contains(Admob); }
    bool _isAllPoolPreloadFinish() const;
    bool _isMapBiddersHaveOneInState(AdBidderState state) const;
    bool isPriceOwed() const { return _isMapBiddersHaveOneInState(AdBidderState::REQUETING_PRICE); }

    AdPools _pools;
    AdBidders _biddersByPlatform;
    engine::RefPtr<AdAuction> _auction;

private:
    void _preloadPool(const std::string& name);
    void _requestPrice(AdBidder* bidder);
    bool _isBiddersAllCantRequest() const;
    void _setAdmobPoolUnavailable();
    std::string getIndexKey() const;
    json::Object describeCycle() const;
    void sendFlow(const char* event) const;

    AdShowType _showType = AdShowType::Unknown;
    int _preloadIdx = 0, _sessionPreloadIdx = 0;
    int _poolPreloadStartTime = 0, _priceRequestStartTime = 0;
};

}  // namespace ad
