#include "drovik/script/waiters/AdWaiters.h"

#include "drovik/services/VornAd.h"

namespace drovik {

using vornprotocol::VornAd;

AdWaiter::~AdWaiter() {
    if (_showing) VornAd::getInstance()->cancelShowCallback();
}

void AdWaiter::run(QuiverErrorInfo&) {
    if (!VornAd::getInstance()->isInstalled()) return onSuccessEnd();
    _showing = true;
    show(_placement);
}

void AdWaiter::onClosed() {
    _showing = false;
    onSuccessEnd();
}

void InterstitialAdWaiter::show(const std::string& placement) {
    VornAd::getInstance()->show(placement, [weak = engine::WeakPtr<InterstitialAdWaiter>(this)] {
        if (weak) weak->onClosed();
    });
}

void RewardedAdWaiter::show(const std::string& placement) {
    const auto end = [weak = engine::WeakPtr<RewardedAdWaiter>(this)](bool watched) {
        if (!weak) return;
        weak->_watched = watched;
        weak->onClosed();
    };
    VornAd::getInstance()->showVideo(
        placement, [end] { end(true); }, [end] { end(false); });
}

}  // namespace drovik
