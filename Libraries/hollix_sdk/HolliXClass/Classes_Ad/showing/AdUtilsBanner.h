#pragma once

#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdUtilsFormat.h"

namespace ad {

/// Shows the first banner as soon as one is ready, and then the best one again and again. It can be seen while the
/// game wants that and no full-screen ad covers it.
class AdUtilsBanner : public AdUtilsFormat, public AdBannerShowListener {
public:
    AdUtilsBanner() : AdUtilsFormat(AdShowType::Banner) {}
    ~AdUtilsBanner() override;
    /// The section has one page, "banner".
    void init(json::Value section, int refreshSeconds);
    float getMaxReadyPrice(const std::string& ignored) const;

    /// The game's wish. It brings back the last banner, but no new one.
    virtual void visibleShow();
    virtual void visibleHide();
    /// A full-screen ad has gone, or comes.
    void _setShow();
    void _setHide();
    virtual bool isBannerVisible() { return _isVisibleWanted && _isNotCovered; }

    // ---- The refresh

    int getBannerRefreshTime() const { return _bannerRefreshTime; }
    /// Starts it unless it runs; unless it runs at that pace; in any case.
    void setScheduleAutoRefresh(float seconds);
    void resetScheduleAutoRefresh(float seconds);
    void _scheduleAutoRefresh(float seconds);
    /// Goes on with a refresh that is paused.
    virtual void onLevelStartCheckIsShowOnlyInLevelReady();
    /// While it is off, Facebook's bidders are marked to be shown only within a level.
    virtual void setRefreshFacebook(bool refresh);
    bool isRefreshFacebook() const { return _isRefreshFacebook; }

    // ---- Putting a banner aside, and back in the place of the current one

    void _pauseBanner();
    void _resumeBanner();
    void _hideLastBanner();

    void onBannerAdReadyToShow() override;
    void onBannerAdShown(AdAdapter* adapter) override;
    void onBannerAdShowFailed(const std::string&) override {}
    void onBannerAdClicked(AdAdapter*) override {}

private:
    void showFirst();
    void refresh();
    void _refreshBanner(const AdBiddable& best);
    void _showBanner(const AdBiddable& best);
    void _levelChangeToSchedule();
    void _sendOnAdShouldShow() const;
    bool isStoppedByRule() const { return isStoppedByShowRule() || isStoppedByPreloadRule(); }

    static constexpr char _autoRefreshKey[] = "adutils_banner_auto_check_refresh";

    engine::RefPtr<AdPage> _bannerPage;
    AdAdapter* _currentBanner = nullptr;
    AdAdapter* _pausedBanner = nullptr;
    bool _isVisibleWanted = true, _isNotCovered = true, _isFirstShowPending = true;
    bool _isRefreshFacebook = false;
    int _scheduledRefreshTime = -1;
    int _bannerRefreshTime = 50;
};

}  // namespace ad
