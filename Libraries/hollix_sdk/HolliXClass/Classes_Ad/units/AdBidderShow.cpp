// A bidder's shows: it listens to its adapter in the place of whoever asked, and passes everything on.

#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidder.h"

namespace ad {

using Banner = AdBannerShowListener;
using Interstitial = AdIntersitialShowListener;
using Video = AdVideoShowListener;

// The state is tested first, so the adapter's age matters only to a bidder in `AD_READY`.
bool AdBidder::isCanShow() {
    return _state == AdBidderState::AD_READY && !_adapter->isExpired();
}

// The win notice goes out before the adapter is asked, so the network has it even if the show then
// fails. The listener is kept before `show`, because an answer that comes from inside that call
// must already find it. The other two formats follow the same order.
void AdBidder::showAd(Interstitial* listener) {
    notifyWin();
    _interstitialListener = listener;
    _adapter->show(this);
}

void AdBidder::showVideo(Video* listener) {
    notifyWin();
    _videoListener = listener;
    _adapter->showVideo(this);
}

void AdBidder::showBanner(Banner* listener) {
    notifyWin();
    _bannerListener = listener;
    _adapter->showBanner(this);
}

// The state falls back to `INIT` before the listener hears, so that a listener which starts a new
// request at once doesn't have its new state overwritten. Without a listener the event is dropped,
// but the state changes all the same. `type_identity_t` leaves `Argument` to be deduced from the
// event alone; a failure's reason would otherwise give `std::string` where the event says `const
// std::string&`, and the call wouldn't compile.
template <class Listener, class Argument>
void AdBidder::forward(Listener* listener, void (Listener::*event)(Argument), std::type_identity_t<Argument> argument) {
    _state = AdBidderState::INIT;
    if (listener) (listener->*event)(argument);
}

void AdBidder::onBannerAdShown(AdAdapter* adapter) {
    // Of the three formats, only a shown banner clears the last answered price here.
    _lastPrice = 0;
    forward(_bannerListener, &Banner::onBannerAdShown, adapter);
    // Runs after `forward`, so the listener has heard of the show first and may already have
    // changed this bidder.
    notifyShow();
}

void AdBidder::onBannerAdShowFailed(const std::string& reason) {
    forward(_bannerListener, &Banner::onBannerAdShowFailed, reason);
}

void AdBidder::onBannerAdClicked(AdAdapter* adapter) {
    forward(_bannerListener, &Banner::onBannerAdClicked, adapter);
}

void AdBidder::onIntersitialAdShown(AdAdapter* adapter) {
    forward(_interstitialListener, &Interstitial::onIntersitialAdShown, adapter);
    notifyShow();
}

void AdBidder::onIntersitialAdShowFailed(const std::string& reason) {
    // Clears the price for later notices. The win notice of this show has already gone out in
    // `showAd`.
    _noticePrice = 0;
    forward(_interstitialListener, &Interstitial::onIntersitialAdShowFailed, reason);
}

void AdBidder::onIntersitialAdClosed(AdAdapter* adapter) {
    forward(_interstitialListener, &Interstitial::onIntersitialAdClosed, adapter);
}

void AdBidder::onIntersitialAdClicked(AdAdapter* adapter) {
    forward(_interstitialListener, &Interstitial::onIntersitialAdClicked, adapter);
}

void AdBidder::onVideoAdShown(AdAdapter* adapter) {
    forward(_videoListener, &Video::onVideoAdShown, adapter);
    notifyShow();
}

void AdBidder::onVideoAdRewardGot(AdAdapter* adapter) {
    forward(_videoListener, &Video::onVideoAdRewardGot, adapter);
}

void AdBidder::onVideoAdRewardCanceled(AdAdapter* adapter) {
    forward(_videoListener, &Video::onVideoAdRewardCanceled, adapter);
}

void AdBidder::onVideoAdClosed(AdAdapter* adapter) {
    forward(_videoListener, &Video::onVideoAdClosed, adapter);
}

void AdBidder::onVideoAdClicked(AdAdapter* adapter) {
    forward(_videoListener, &Video::onVideoAdClicked, adapter);
}

}  // namespace ad
