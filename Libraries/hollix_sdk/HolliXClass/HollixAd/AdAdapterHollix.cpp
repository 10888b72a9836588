/*
 * Serves loads and shows from the local catalogue of `_adKey`. A load is decided on the spot and
 * reported through the base class's callbacks. A show checks the switch and the catalogue again,
 * since either may have changed after the load, and then hands the ad to the layer controller
 * together with this adapter.
 */
#include "hollix_sdk/HolliXClass/HollixAd/AdAdapterHollix.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdConditionGameResume.h"
#include "hollix_sdk/HolliXClass/HollixAd/VornAdLayerController.h"

namespace ad {

namespace {

constexpr char NoFill[] = "Hollix No Fill";

}  // namespace

bool AdAdapterHollix::isHasAd() const {
    return AdUtils::shared()->isHollixAdActivate() && HollixAdController::getInstance()->isHasAd(_adKey);
}

// The request is begun first, so the listener is in place for the answer. `_isReady` is set before
// the callback, so a listener that asks `isReady` from inside it gets the new value.
void AdAdapterHollix::preload(AdPreloadListener* listener) {
    beginRequest(listener);
    _isReady = isHasAd();
    if (_isReady)
        sdkCallbackOnAdLoaded();
    else
        sdkCallbackOnAdLoadError(false, NoFill);
}

void AdAdapterHollix::show(AdIntersitialShowListener* listener) {
    // A null listener leaves the earlier one in place.
    if (listener) _interstitialListener = listener;
    // This refusal leaves `_isReady` and the state alone, while a missing catalogue goes through
    // `failShow`, which resets both.
    if (!AdUtils::shared()->isHollixAdActivate()) return tellShowFailed("Hollix was set not to show");
    HollixInterstitialAd* catalogue = HollixAdController::getInstance()->getHollixInterstitialAd(_adKey);
    if (!catalogue) return failShow();

    // One load serves one show; the next needs another `preload`.
    _isReady = false;
    AdConditionGameResume::shared()->_isAdShowing = true;
    VornAdLayerController::getInstance()->openInterstitialAdLayer(HollixAdType::Interstitial, catalogue,
                                                                  catalogue->getCurShowAdIndex(), this);
}

void AdAdapterHollix::failShow() {
    _isReady = false;
    _state = AdAdapterState::LoadFailed;
    tellShowFailed(NoFill);
}

}  // namespace ad
