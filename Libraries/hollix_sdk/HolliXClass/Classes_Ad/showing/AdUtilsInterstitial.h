#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdUtilsFullScreen.h"

namespace ad {

/// How the request for an interstitial ended.
struct InterstitialShowResult {
    enum Code : int {
        Closed = 1,
        NotInitialized = 2,
        PageDisabled = 3,
        LowMemory = 4,
        NotNow = 5,  ///< Another ad is showing, or a condition of the page or a rule forbids it.
        ShowFailed = 6,
        PageNotFound = 9,
        AdsOff = 10,
    };

    bool success = false;  ///< It was shown and has closed.
    int code = 0;
    std::string message;
};

/// Shows an interstitial on a page, if nothing speaks against it.
class AdUtilsInterstitial : public AdIntersitialShowListener, public AdUtilsFullScreen {
public:
    using ShowCallback = std::function<void(const InterstitialShowResult&)>;

    AdUtilsInterstitial() : AdUtilsFullScreen(AdShowType::Interstitial) {}
    ~AdUtilsInterstitial() override;

    /// `done` hears once: inside the call when there is no ad, otherwise when that is over. It may ask for the next.
    virtual void show(const std::string& page, const ShowCallback& done);
    virtual void show(const std::string& page, const Callback& done) { show(page, done, done); }
    virtual void show(const std::string& page, const Callback& shown, const Callback& failed);
    /// The running request's callback will hear nothing.
    void cancelShowCallback() { _showCallback = nullptr; }

    /// For the rest of this launch.
    virtual void disableAdPage(const std::string& page) { _disabledPages.insert(page); }
    bool _isAdPageDisabled(const std::string& page) const { return _disabledPages.contains(page); }
    virtual std::vector<std::string> getPageNames();
    /// Nothing pays for an interstitial, so one whose end is lost fails by itself.
    void onResume() override;

    void onIntersitialAdShown(AdAdapter* adapter) override;
    void onIntersitialAdShowFailed(const std::string& reason) override;
    void onIntersitialAdClosed(AdAdapter* adapter) override;
    void onIntersitialAdClicked(AdAdapter* adapter) override;

private:
    void _showInterstitial(const AdBiddable& best, const ShowCallback& done);
    void answer(const InterstitialShowResult& result);

    ShowCallback _showCallback;
    std::set<std::string> _disabledPages;
};

}  // namespace ad
