#pragma once

#include <functional>
#include <string>

namespace ad {

/// How the request for an interstitial ended.
struct InterstitialShowResult {
    bool success = false;  ///< It was shown and has closed.
    int code = 0;
    std::string message;
};

class AdUtilsInterstitial {
public:
    /// `done` hears once, when the interstitial is over or there was none.
    void show(const std::string& placement, const std::function<void(const InterstitialShowResult&)>& done);
};

class AdUtilsVideo {
public:
    /// Whether a video is ready.
    bool hasVideo(const std::string& placement);
    /// Calls exactly one of the two: the first when the player earned the reward.
    void showVideo(const std::string& placement, const std::function<void()>& rewarded,
                   const std::function<void()>& cancelled);
};

class AdUtilsBanner {
public:
    void visibleShow();
    void visibleHide();
    void setRefreshFacebook(bool refresh) { _refreshesFacebook = refresh; }
    bool isRefreshFacebook() const { return _refreshesFacebook; }
    void onLevelStartCheckIsShowOnlyInLevelReady() {}

private:
    bool _refreshesFacebook = false;
};

/// Stand-in: every ad that the game shows is asked for here.
class AdUtils {
public:
    static AdUtils* shared();
    static void enableAdSystem(bool flag);
    static void disableAdSystem(bool flag);

    /// While set, the player who comes back to the game sees no ad for it.
    void setIgnoreOnResume(bool ignore) { _ignoresResume = ignore; }
    bool isIgnoreOnResume() const { return _ignoresResume; }
    void setOnResumePage(const std::string& page) { _resumePage = page; }

    void initWithGDPRSkip(bool skip) {}
    void onPause() {}
    void onResume() {}
    void preloadAllAdWithPageCheckFalse() {}
    void setMuteAd(bool mute);

    /// Whether an interstitial, or a video, covers the game.
    void setAdShowing(bool showing) { _adShowing = showing; }
    bool getAdShowing() const { return _adShowing; }
    void setAdShowingVideo(bool showing) { _adShowingVideo = showing; }
    bool getAdShowingVideo() const { return _adShowingVideo; }

    AdUtilsInterstitial* getInterstitialUtils() { return &_interstitial; }
    AdUtilsVideo* getVideoUtils() { return &_video; }
    AdUtilsBanner* getBannerAdUtils() { return &_banner; }

private:
    AdUtilsInterstitial _interstitial;
    AdUtilsVideo _video;
    AdUtilsBanner _banner;
    std::string _resumePage;
    bool _ignoresResume = false, _adShowing = false, _adShowingVideo = false;
};

}  // namespace ad
