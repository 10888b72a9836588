/*
 * Ends requests for ads while they are switched off: each is logged and its final callback runs
 * before the call returns, so a caller waiting for the end can carry on.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtilsDisabledProxy.h"

namespace ad {

using engine::make;

// The rewarded callback is left uncalled, so the player closes without a reward.
void AdUtilsVideoDisabledProxy::showVideo(std::string page, const Callback&, const Callback& closed) {
    logRequest(page);
    if (closed) closed();
}

void AdUtilsInterstitialDisabledProxy::show(const std::string& page, const ShowCallback& done) {
    logRequest(page);
    if (done) done({false, InterstitialShowResult::AdsOff, "AdUtilsDisabledProxy"});
}

AdUtilsDisabledProxy::AdUtilsDisabledProxy(AdUtils* real)
    : AdUtils(make<AdUtilsVideoDisabledProxy>(), make<AdUtilsInterstitialDisabledProxy>(),
              make<AdUtilsBannerDisabledProxy>()),
      _realAdUtils(real) {}

}  // namespace ad
