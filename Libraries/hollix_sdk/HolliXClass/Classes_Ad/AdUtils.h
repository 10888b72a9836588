#pragma once

#include <functional>
#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdUtilsBanner.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdUtilsInterstitial.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdUtilsVideo.h"

namespace ad {

/// The one door to ads. It starts them once the player's consent is settled, and hands out the three formats.
class AdUtils : public engine::Ref {
public:
    /// How a format's pools and bidders take turns; see `AdPreloader`.
    enum PreloaderType : int { Serial = 0, Parallel = 1, ParallelAndAuctionByAdmob = 2 };

    /// While ads are switched off this is another object, which shows nothing: don't keep the answer.
    static AdUtils* shared();
    ~AdUtils() override;

    // ---- The start

    /// Reads the ad file and begins to load, once, if "app.txt" allows ads and consent is settled.
    void init() { initWithGDPRSkip(false); }
    virtual void initWithGDPRSkip(bool skip);
    virtual void passGDPRCheck();
    virtual void remoteConfigUpdateCompleted();
    /// With `persist` also for later launches. Switching off leaves a banner standing: hide it first.
    virtual void enableAdSystem(bool persist);
    virtual void disableAdSystem(bool persist);

    // ---- The formats

    virtual AdUtilsVideo* getVideoUtils() { return _videoUtils.get(); }
    virtual AdUtilsInterstitial* getInterstitialUtils() { return _interstitialUtils.get(); }
    virtual AdUtilsBanner* getBannerAdUtils() { return _bannerUtils.get(); }

    /// Of the last `count` shows.
    virtual float getAvgPriceOfAdShow(AdShowType type, int count);
    /// Of what the page would show now; -1 for an unknown format.
    virtual float getCurrentMaxReadyPrice(AdShowType type, const std::string& page);
    /// Loads the formats whose pages the player hasn't reached yet.
    virtual void preloadAllAdWithPageCheckFalse();
    virtual void setMuteAd(bool mute);
    /// Has every pool take the newest model of floor prices.
    void reloadModel();
    int getAdPreloaderType() const { return _adPreloaderType; }

    // ---- The application's life

    virtual void onPause();
    /// A player who left of their own accord sees an interstitial, unless `_skipResumeInterstitial` is set.
    virtual void onResume();
    void onEnterBackground();
    void onEnterForeground();
    void setOnResumePage(const std::string& page) { _onResumePage = page; }
    /// Runs in the place of the interstitial after a return.
    void setCustomOnResume(std::function<void(std::string& page)> custom) { _customOnResume = std::move(custom); }

    // ---- What covers the game

    void setAdShowing(bool showing) { _adShowing = showing; }
    bool getAdShowing() const { return _adShowing; }
    void setAdShowingVideo(bool showing) { _adShowingVideo = showing; }
    bool getAdShowingVideo() const { return _adShowingVideo; }
    void setAppOpenAdsShowing(bool showing) { _appOpenAdsShowing = showing; }
    bool isAppOpenAdsShowing() const { return _appOpenAdsShowing; }
    void setAppOpenAdsShowed(bool showed) { _appOpenAdsShowed = showed; }
    bool isAppOpenAdsShowed() const { return _appOpenAdsShowed; }

    // ---- House ads: at all, and on the pages of interstitials

    void setHollixAdActivate(bool active) { _hollixAdActivate = active; }
    bool isHollixAdActivate() const { return _hollixAdActivate; }
    void setInterstitialAdActivate(bool active) { _interstitialAdActivate = active; }
    bool isInterstitialAdActivate() const { return _interstitialAdActivate; }

    /// Whether a version such as "10.2.1" reaches the minimum, in as many components as it has.
    static bool compareWithMinVersion(const std::string& version, const std::string& minimum);

    bool _initialized = false;  ///< The ad file has been read.
    bool _skipResumeInterstitial = false;
    int _showGap = 5;        ///< The least seconds from one interstitial to the next.
    int _adAnyBlockGap = 0;  ///< The least seconds from any full-screen ad to an interstitial.

protected:
    AdUtils(engine::RefPtr<AdUtilsVideo> video, engine::RefPtr<AdUtilsInterstitial> interstitial,
            engine::RefPtr<AdUtilsBanner> banner);

private:
    static constexpr int DefaultRefreshSeconds = 50;

    void _delayInit(float seconds);
    void initAdUitls();
    void _initPlatformAppId(const json::List& entries);
    void _readGlobalConfig(const json::Value& global);
    void showResumeInterstitial();
    void tellFormats(void (AdUtilsFormat::*operation)());

    std::string _onResumePage = "Before";
    std::function<void(std::string&)> _customOnResume;
    engine::RefPtr<AdUtilsVideo> _videoUtils;
    engine::RefPtr<AdUtilsInterstitial> _interstitialUtils;
    engine::RefPtr<AdUtilsBanner> _bannerUtils;
    int _bannerRefreshInterval = DefaultRefreshSeconds;
    int _requestTimeOut = 45;  ///< Units keep to their own.
    int _adPreloaderType = Parallel;
    bool _isAdSystemEnabled;
    bool _initStarted = false, _gdprPassed = false;
    bool _adShowing = false, _adShowingVideo = false, _appOpenAdsShowed = false, _appOpenAdsShowing = false;
    bool _hollixAdActivate = true, _interstitialAdActivate = true;
};

}  // namespace ad
