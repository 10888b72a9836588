#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"

#include "base/Log.h"

namespace ad {

AdUtils* AdUtils::shared() {
    static AdUtils utils;
    return &utils;
}

void AdUtils::enableAdSystem(bool) {
    base::log::info("ad", "on");
}

void AdUtils::disableAdSystem(bool) {
    base::log::info("ad", "off");
}

void AdUtils::setMuteAd(bool mute) {
    base::log::debug("ad sound", mute ? "off" : "on");
}

void AdUtilsInterstitial::show(const std::string& placement,
                               const std::function<void(const InterstitialShowResult&)>& done) {
    base::log::info("ad", "interstitial %s", placement.c_str());
    if (done) done({false, 2, "AdUtils not initialized"});
}

bool AdUtilsVideo::hasVideo(const std::string&) {
    return false;
}

void AdUtilsVideo::showVideo(const std::string& placement, const std::function<void()>&,
                             const std::function<void()>& cancelled) {
    base::log::info("ad", "video %s", placement.c_str());
    if (cancelled) cancelled();
}

void AdUtilsBanner::visibleShow() {
    base::log::info("ad", "banner on");
}

void AdUtilsBanner::visibleHide() {
    base::log::info("ad", "banner off");
}

}  // namespace ad
