#pragma once

#include <map>
#include <string>

#include "engine/values/Containers.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdFlowLogHandle.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapter.h"

namespace ad {

enum class AdBidderState : int {
    INIT = 1,
    REQUETING_PRICE,
    PRICE_READY,
    AUCTION_WIN,
    AUCTION_LOSS,
    PRELOADING_AD,
    AD_READY,
    PRELOAD_ERROR,
    REQUEST_PRICE_ERROR,
    HANG_UP,  ///< A request has timed out. For 100 s a late answer still counts.
};

/// A unit that names its price first and loads only when it has won. It stands between its adapter and those who wait
/// for the load or the show, and tells its network how the auction went.
class AdBidder : public engine::Ref,
                 public AdPreloadListener,
                 public AdIntersitialShowListener,
                 public AdVideoShowListener,
                 public AdBannerShowListener {
public:
    explicit AdBidder(AdAdapter* adapter) : _adapter(adapter) {}
    ~AdBidder() override;

    std::string getPlatform() const { return _adapter ? _adapter->_platform : ""; }
    AdShowType getAdShowType() const {
        return getAdShowTypeByAdType(_adapter ? _adapter->_adType : AdType::AdType_Unknown);
    }
    std::string getStateString() const;

    // ---- The price

    virtual bool isCanRequestPrice();
    /// `answered` runs once, after 40 s at the latest; never, when the bidder may not ask now.
    virtual void requestPrice(std::function<void()> answered);
    /// Seconds since then; 0 before the first.
    int getRequestPriceTime() const { return _requestPriceTime ? int(_requestPriceTime->seconds()) : 0; }
    void nativeCallbackOnPriceReady(float price);
    void nativeCallbackOnPriceError(const std::string& message);
    void nativeCallbackOnGotEncryptCPM(const std::string& pricePoint);
    virtual float getConvertedPrice() const { return _price; }
    void setStatisticPrice(float price);

    // ---- The auction. The network hears of a loss at once, and of a win when the ad is shown.

    virtual void auctionWin(float secondPrice) { _noticePrice = secondPrice; }
    virtual void auctionLoss(float winningPrice);
    virtual void notifyWin();
    virtual void notifyLoss();
    virtual void notifyShow() {}

    // ---- Load and show

    /// The listener hears `onAdBidderPreloadFinish` once, after 40 s at the latest.
    virtual void preloadAd(AdPreloadListener* listener);
    bool isCanShow();
    void showAd(AdIntersitialShowListener* listener);
    void showVideo(AdVideoShowListener* listener);
    void showBanner(AdBannerShowListener* listener);

    // ---- What the adapter says

    void onLoadSuccess(AdAdapter*) override { endPreload(true); }
    void onLoadFail(AdAdapter*) override { endPreload(false); }
    void onExpired(AdAdapter*) override { _state = AdBidderState::INIT; }
    void onBannerAdShown(AdAdapter* adapter) override;
    void onBannerAdShowFailed(const std::string& reason) override;
    void onBannerAdClicked(AdAdapter* adapter) override;
    void onIntersitialAdShown(AdAdapter* adapter) override;
    void onIntersitialAdShowFailed(const std::string& reason) override;
    void onIntersitialAdClosed(AdAdapter* adapter) override;
    void onIntersitialAdClicked(AdAdapter* adapter) override;
    void onVideoAdShown(AdAdapter* adapter) override;
    void onVideoAdRewardGot(AdAdapter* adapter) override;
    void onVideoAdRewardCanceled(AdAdapter* adapter) override;
    void onVideoAdClosed(AdAdapter* adapter) override;
    void onVideoAdClicked(AdAdapter* adapter) override;

    // ---- Its jobs and reports

    void queryPriceTimeOutCheckCallback(float dt);
    void preloadTimeOutCheckCallback(float dt);
    void afterHangUp120SCallback(float dt);
    void updateAdFlowState(AdFlowLogState state);
    void _sendRequestTime(bool success) const;
    void sendTestFirebaseEventPreload(bool success) const;

    float _price = 0;           ///< 0 unless the last answer was accepted.
    float _lastPrice = 0;       ///< As it was answered.
    float _noticePrice = 0;     ///< What the network is told with a win or a loss.
    float _statisticPrice = 0;  ///< Facebook's prices are reported as the nearest floor.
    std::string _encodedPrice;  ///< The last price point, where the network names prices so.
    bool _isShowOnlyWithinLevel = false;
    AdBidderState _state = AdBidderState::INIT;
    AdAdapter* _adapter;  ///< The registry's.

protected:
    /// Enters `PRELOADING_AD`, keeps the listener and arms the time-out. The adapter is still to be asked.
    void beginPreload(AdPreloadListener* listener, float timeOutSeconds);

    AdPreloadListener* _preloadListener = nullptr;

private:
    AdFlowLogHandle& flowLog() const { return *AdFlowLogHandle::share(getAdShowType()); }
    void startTimer(const char* key, float seconds, void (AdBidder::*job)(float));
    /// False for one that comes after the time-out, when nobody waits any more.
    bool takeAnswer(AdBidderState state, const char* timeOutKey, AdFlowLogState late);
    void hangUp(const char* timeOutKey, AdFlowLogState reason);
    AdBidderState judgePrice(float price);
    void logPriceRequest(bool success);
    void endPriceRequest(AdBidderState state);
    void endPreload(bool success);
    /// Whatever happens to a show, the bid is used up.
    template <class Listener, class Argument>
    void forward(Listener* listener, void (Listener::*event)(Argument), std::type_identity_t<Argument> argument);

    std::optional<base::clock::Moment> _requestPriceTime;
    AdBannerShowListener* _bannerListener = nullptr;
    AdIntersitialShowListener* _interstitialListener = nullptr;
    AdVideoShowListener* _videoListener = nullptr;
    std::function<void()> _priceCallback;
};

/// The bidders of one format, by the name of their network.
using AdBidders = std::map<std::string, engine::Vector<AdBidder>>;

}  // namespace ad
