#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Clock.h"
#include "engine/values/Ref.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdType.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapterOnAdShowEvent.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdListeners.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/KeyedCallbacks.h"

namespace ad {

enum class AdFlowLogState : int;

enum class AdAdapterState : int {
    Initing,
    Inited,
    Loading,
    LoadingDelayed,
    LoadSuccessed,
    LoadFailed,
    Showing,
    Expired,
    Closed,
    Paused,
    Hide,
    Unavailable,
};

/// One ad unit of one network. It asks the host to load and to show, follows the host's answers with its state, and
/// passes them on. Listeners aren't owned; where one is given as null, the last one stays.
class AdAdapter : public engine::Ref {
    using Text = const std::string&;

public:
    using Callback = std::function<void()>;
    /// The reason of a failed show where the network gives none.
    static constexpr char NoAd[] = "No loaded";

    /// Of the class that the type needs, and known to its network.
    static AdAdapter* create(AdType type, std::string adKey, std::string adId, std::string platform);
    ~AdAdapter() override;
    bool init(AdType type, std::string adKey, std::string adId, std::string platform);

    virtual std::string getStateString();
    /// Forgets what is loaded.
    virtual void releaseRes() { _state = AdAdapterState::Inited; }

    // ---- Loading. A request fails after 45 s without an answer, and an ad expires after 20 minutes. An answer reaches
    // all who have asked since the last.

    virtual bool isCanLoad() { return isEcmpAndCountryReady(); }
    /// Some networks are asked only where the country is known and the unit has a worth there.
    bool isEcmpAndCountryReady();
    virtual bool isReady();
    /// Whether it holds an ad for a show to come, however old.
    bool isLoaded() const { return _isLoaded; }
    virtual bool isExpired();
    virtual void preload() { preload(nullptr); }
    virtual void preload(AdPreloadListener* listener);
    virtual void preload(AdPreloadListener* listener, Text poolIdentifier);
    /// Seconds since the last request; 0 before the first.
    int getRequestTime() const { return _requested ? int(_requested->seconds()) : 0; }

    void scheduleRequestTimeoutChecker();
    void unscheduleRequestTimeoutChecker();
    void requestTimeOutCheckCallback(float dt);
    /// Calls a request delayed after 10 s.
    void scheduleRequestDelayChecker();
    void unscheduleRequestDelayChecker();
    void requestDelayCheckCallback(float dt);

    // ---- Showing

    virtual void show() { show(nullptr); }
    virtual void show(AdIntersitialShowListener* listener);
    virtual void showVideo(AdVideoShowListener* listener);
    virtual void showVideo(const Callback& rewarded, const Callback& closed);
    /// Ends the last show for all who listen. The host owes nothing for it any more.
    void giveUpShow(Text reason);

    // For banners
    virtual void showBanner(AdBannerShowListener*) {}
    virtual void visibleShow() {}
    virtual void visibleHide() {}
    virtual void pauseBanner() {}
    virtual void resumeBanner() {}

    virtual void nativeAdShow();
    virtual void nativeAdClicked();
    virtual void nativeAdClosed();
    virtual void nativeAdChoiceClicked();
    virtual void nativeAdRequestTimeout() { _state = AdAdapterState::LoadFailed; }

    // ---- What the network says. Until a wished show begins, a failure is the show's, unless a load awaits it.

    virtual void sdkCallbackOnAdStartLoading();
    virtual void sdkCallbackOnAdLoaded();
    virtual void sdkCallbackOnAdLoadError(bool flag, Text message);
    virtual void sdkCallbackChangeLoadedState2Failed();
    /// It goes on trying, and owes the answer: the time-out ends.
    virtual void sdkCallbackOnSdkAdContinue();
    virtual void sdkCallbackOnAdShow();
    virtual void sdkCallbackOnAdmobPaidEvent(float value);
    virtual void sdkCallbackOnAdClicked();
    virtual void sdkCallbackOnAdVideoAdRewardGot();
    virtual void sdkCallbackOnAdClosed();

    // ---- For those who aren't listeners

    void registOnAdStartLoad(std::string key, const Callback& call) { _onAdStartLoadCallbacks.add(key, call); }
    void registOnAdLoaded(std::string key, const Callback& call) { _onAdLoadedCallbacks.add(key, call); }
    void registOnAdLoadFailed(std::string key, const Callback& call) { _onAdLoadFailedCallbacks.add(key, call); }
    void registOnRequestTimeout(std::string key, const Callback& call) { _onRequestTimeoutCallbacks.add(key, call); }
    void registOnRequestDelayed(std::string key, const Callback& call) { _onRequestDelayedCallbacks.add(key, call); }
    void unregistOnAdStartLoad(Text key) { _onAdStartLoadCallbacks.remove(key); }
    void unregistOnAdLoaded(Text key) { _onAdLoadedCallbacks.remove(key); }
    void unregistOnAdLoadFailed(Text key) { _onAdLoadFailedCallbacks.remove(key); }
    void unregistOnRequestTimeout(Text key) { _onRequestTimeoutCallbacks.remove(key); }
    void unregistOnRequestDelayed(Text key) { _onRequestDelayedCallbacks.remove(key); }
    void registOnAdShow(const Callback& call) { _onAdShowCallback = call; }
    void registOnAdClicked(const Callback& call) { _onAdClickedCallback = call; }
    /// Also runs at a reward.
    void registOnAdClosed(const Callback& call) { _onAdClosedCallback = call; }

    /// Changes the state, and says so in the flow log.
    void enter(AdAdapterState state, AdFlowLogState flow);

    std::string _adKey;  ///< Its name in the registry and towards the host.
    AdType _adType = AdType::AdType_Unknown;
    std::string _adId;      ///< Its name in logs and tables of worth; in practice the same.
    std::string _platform;  ///< As the ad file names its network.
    int _requestTime = 0;   ///< As the device's clock showed it.
    AdAdapterState _state = AdAdapterState::Initing;

protected:
    void beginRequest(AdPreloadListener* listener);
    /// The host is about to be asked, and then owes the show or its failure.
    void oweShow() {
        _isShowOwed = true;
        _isLoaded = false;
    }
    virtual void tellShowFailed(Text reason);

    AdPreloadListener* _preloadListener = nullptr;
    AdIntersitialShowListener* _interstitialListener = nullptr;
    AdVideoShowListener* _videoListener = nullptr;

private:
    void answerRequests(void (AdPreloadListener::*answer)(AdAdapter*));
    void cancelChecks();
    void endShow(const Callback& videoCallback);
    static void uncoverBanner();

    std::vector<AdPreloadListener*> _waiting;  ///< For a load's answer. Without any, `_preloadListener` hears it.
    std::optional<base::clock::Moment> _requested, _loadedTime;
    bool _isShowOwed = false, _isLoaded = false;
    Callback _videoClosedCallback, _videoRewardCallback;
    Callback _onAdShowCallback, _onAdClosedCallback, _onAdClickedCallback;
    KeyedCallbacks _onAdStartLoadCallbacks, _onAdLoadedCallbacks, _onAdLoadFailedCallbacks;
    KeyedCallbacks _onRequestTimeoutCallbacks, _onRequestDelayedCallbacks;
    engine::RefPtr<AdAdapterOnAdShowEvent> _showEvent;
};

}  // namespace ad
