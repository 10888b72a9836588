#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapter.h"

namespace ad {

/// A unit that can stand on the screen and load its next ad at the same time. So it is ready from a load to its show,
/// whatever its state says.
class AdAdapterBanner : public AdAdapter {
public:
    void releaseRes() override;
    bool isReady() override;
    bool isExpired() override;
    using AdAdapter::preload;
    /// This form has no time-out.
    void preload() override;

    void showBanner(AdBannerShowListener* listener) override;
    void visibleShow() override;
    void visibleHide() override;
    void pauseBanner() override;
    void resumeBanner() override;

    void sdkCallbackOnAdLoaded() override;
    void sdkCallbackOnAdLoadError(bool flag, const std::string& message) override;
    void sdkCallbackChangeLoadedState2Failed() override;
    void sdkCallbackOnAdShow() override;

private:
    void tellShowFailed(const std::string& reason) override;

    AdBannerShowListener* _bannerListener = nullptr;
    bool _isBannerLoaded = false;
};

}  // namespace ad
