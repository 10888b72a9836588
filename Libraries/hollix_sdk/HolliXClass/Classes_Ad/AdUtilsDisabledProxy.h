/*
 * Declares the objects that take the place of AdUtils and its three formats while ads are off. The
 * formats report nothing to show and ignore visibility changes, while the proxy hands them out
 * through the getters it inherits. Calls that switch ads or settle their start go to the real
 * object, whose flag decides what AdUtils::shared() returns next.
 */
#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"

namespace ad {

class AdUtilsVideoDisabledProxy : public AdUtilsVideo {
public:
    bool hasVideo(std::string) override { return false; }
    void showVideo(std::string page, const Callback& rewarded, const Callback& closed) override;
};

class AdUtilsInterstitialDisabledProxy : public AdUtilsInterstitial {
public:
    using AdUtilsInterstitial::show;
    void show(const std::string& page, const ShowCallback& done) override;
    void disableAdPage(const std::string&) override {}
    std::vector<std::string> getPageNames() override { return {}; }
};

class AdUtilsBannerDisabledProxy : public AdUtilsBanner {
public:
    void visibleShow() override {}
    void visibleHide() override {}
    bool isBannerVisible() override { return false; }
    void onLevelStartCheckIsShowOnlyInLevelReady() override {}
    void setRefreshFacebook(bool) override {}
};

/// Stands at the door while ads are switched off: every request ends at once. What may lead to a later start is passed
/// on.
class AdUtilsDisabledProxy : public AdUtils {
public:
    // The real object isn't owned and must outlive the proxy; AdUtils::shared() passes one that is
    // never deleted.
    explicit AdUtilsDisabledProxy(AdUtils* real);

    void enableAdSystem(bool persist) override { _realAdUtils->enableAdSystem(persist); }
    void disableAdSystem(bool persist) override { _realAdUtils->disableAdSystem(persist); }
    void remoteConfigUpdateCompleted() override { _realAdUtils->remoteConfigUpdateCompleted(); }
    // Passed on although ads are off, because the real object keeps the consent for a later start.
    void passGDPRCheck() override { _realAdUtils->passGDPRCheck(); }

    float getAvgPriceOfAdShow(AdShowType, int) override { return -1; }
    float getCurrentMaxReadyPrice(AdShowType, const std::string&) override { return -1; }
    // Also stops init(), which isn't virtual itself but calls this method.
    void initWithGDPRSkip(bool) override {}
    void onPause() override {}
    void onResume() override {}
    void preloadAllAdWithPageCheckFalse() override {}
    void setMuteAd(bool) override {}

private:
    AdUtils* _realAdUtils;
};

}  // namespace ad
