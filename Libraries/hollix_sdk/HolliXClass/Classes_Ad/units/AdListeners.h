#pragma once

#include <string>

namespace ad {

class AdAdapter;

/// Follows the loading of a unit.
class AdPreloadListener {
public:
    virtual ~AdPreloadListener() = default;

    virtual void onLoadSuccess(AdAdapter*) {}
    virtual void onLoadDelay(AdAdapter*) {}
    virtual void onLoadTimeout(AdAdapter*) {}
    virtual void onLoadFail(AdAdapter*) {}
    /// Every time that somebody finds the unit's last load too old.
    virtual void onExpired(AdAdapter*) {}
    /// A bidder's load has ended, in whatever way.
    virtual void onAdBidderPreloadFinish() {}
};

class AdIntersitialShowListener {
public:
    virtual ~AdIntersitialShowListener() = default;

    virtual void onIntersitialReadyToShow() {}
    virtual void onIntersitialAdShown(AdAdapter*) {}
    virtual void onIntersitialAdShowFailed(const std::string& reason) {}
    virtual void onIntersitialAdClosed(AdAdapter*) {}
    virtual void onIntersitialAdClicked(AdAdapter*) {}
};

class AdVideoShowListener {
public:
    virtual ~AdVideoShowListener() = default;

    virtual void onVideoReadyToShow() {}
    virtual void onVideoAdShown(AdAdapter*) {}
    /// The close follows.
    virtual void onVideoAdRewardGot(AdAdapter*) {}
    /// The video could not be shown.
    virtual void onVideoAdRewardCanceled(AdAdapter*) {}
    virtual void onVideoAdClosed(AdAdapter*) {}
    virtual void onVideoAdClicked(AdAdapter*) {}
};

class AdBannerShowListener {
public:
    virtual ~AdBannerShowListener() = default;

    virtual void onBannerAdReadyToShow() {}
    virtual void onBannerAdShown(AdAdapter*) = 0;
    virtual void onBannerAdShowFailed(const std::string& reason) = 0;
    virtual void onBannerAdClicked(AdAdapter*) = 0;
};

}  // namespace ad
