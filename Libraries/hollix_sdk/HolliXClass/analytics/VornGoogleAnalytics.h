#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"
#include "hollix_sdk/HolliXClass/analytics/EventTypes.h"
#include "json/Value.h"

namespace ad {
enum class AdType : int;
}

namespace vornAnalytics {

/// The hub that every analytics event goes through. It numbers them, and hands them to the host and to the log in the
/// cloud. Unless a report says otherwise, it is sent only when "sdk_event.json" names it. Main thread only.
class VornGoogleAnalytics {
    using Text = const std::string&;

public:
    using Texts = std::map<std::string, std::string>;
    using Properties = json::Object;
    /// Counts by item id.
    using Items = std::map<int, int>;

    enum ANA_LEVEL_END_TYPE : int32_t { LevelWon = 1, LevelFailed = 2, LevelReplayed = 3, LevelQuit = 4 };
    enum ANA_AD_TYPE : int32_t { BannerAd = 1, InterstitialAd = 2, VideoAd = 3 };

    /// The first call registers a new install, and reports the start.
    static VornGoogleAnalytics* getInstance();

    // ---- Events under the caller's name

    /// Each key gets "vornctm_" in front. While the log in the cloud is open, only that hears of them.
    void _onVornANACustomEvent(Text name, const Texts& properties);
    void _onVornANACustomEvent(Text name, Properties properties);
    // ---- Sent whatever "sdk_event.json" says
    void onVornANACustomEvent(Text name, const Texts& properties);
    void onVornANACustomEvent(Text name, Properties properties);
    void onVornAnalyticsEventNoParam(Text name);
    void onVornAnalyticsEventPurchase(Text name, float dollars);
    void sendRFcEvent(Text name, Properties properties);

    // ---- The application and its levels

    void onAppStart();
    void onAppResume();
    void onAppPause();
    void onLevelStart(int level);
    /// Moves count only for a win. An extra replaces a property of the same name.
    void onLevelEnd(int level, ANA_LEVEL_END_TYPE endType, int seconds, int moves,
                    const std::map<std::string, json::Value>& extras);

    // ---- Ads

    void onAdShouldShow(ANA_AD_TYPE format, Text timing, int level);
    void onInternetOKShouldShowAd(Text placement);
    /// Takes the flow log of the ad's format along, and empties it.
    void onAdShow(Text adId, float price, ad::AdType type, Text platform, Text timing, Text networkInfo);
    void onAdShowFailed(ad::AdShowType showType, Text reason);
    void onAdClicked(Text adId);
    void onAdRequestEnd(const Texts& request);
    // The caller's map holds the base properties afterwards.
    void onGoogbigRequest(Properties& properties);
    void onGoogbigResponse(Properties& properties);
    void onBannerShowOrRefresh(Text adId, float price, int showingTime, int oldTime, int nowTime);
    void onFacebookBannerBid(int oldTime, int lastLevelTime);

    /// What `onAdShow` is to be given as the platform; "" for a type that has none.
    std::string getAdTypeName(ad::AdType type) const;
    /// Of the ad that was shown last.
    void setPrice(float price) { _price = price; }
    float getPrice() const { return _price; }

    // ---- The maker's own ads; `type` is a decimal number

    void onGetInternalAdConfig(Text type, Text adId);
    void onDownloadInternalAd(Text type, Text adId);
    void onMapInternalAdShow(Text adId);
    void onLevelOverInternalAdTableShow(Text adId);
    void onInternalAdInterstitialShow(Text type, Text adId, int result);

    // ---- Rewards and purchases

    void getReward(int timing, int level, const Items& items);
    void initPurchase(int product, int timing, int level);
    void inAppPurchased(int product, int level, int timing, const Items& items);
    void consume(int product, int count, int level, const Items& items);
    void PaymentAction(int shopId, int timing, int action, int error);
    void _sendTestLoginDayWeightWorthEvent();

    // ---- This install

    void onAdSourceGot(Text api, Text channel, Text subChannelFrom, Text subChannelCreative, Text country, float price,
                       Text campaignId, Text deepLink);
    // Reported only after a change, also from one launch to the next.
    void onAdWorthCountryGot(Text country);
    void onGotIPAndServerTime(Text address, int serverTime);
    void onGotUserIDFA(Text advertisingId);

    // ---- The way that all events take

    /// Prunes `properties` and adds the base properties. With `checksSwitch`, a name that isn't switched on is dropped.
    void addOtherEventInfoAndSend(Text name, ANA_LOG_EVENT_TYPE type, Properties& properties, bool checksSwitch);
    void addOtherEventInfoAndSend(ANA_LOG_EVENT_TYPE type, Properties& properties);
    /// "ANA_kUnknown" for a type that has no name.
    static std::string _getEventNameWithEventType(ANA_LOG_EVENT_TYPE type);

    /// A device that is listed before the hub is made sends its registration, and nothing more.
    static void addAnalyticsBlacklist(Text deviceId) { _analyticsBlackList.push_back(deviceId); }
    /// Silences the hub for good when that id is listed.
    void isInAnalyticsBlacklist(Text deviceId);

private:
    VornGoogleAnalytics() = default;
    void init();
    void _registUser();
    void send(ANA_LOG_EVENT_TYPE type, Properties properties) { addOtherEventInfoAndSend(type, properties); }
    void sendCustom(Text name, const Properties& properties, bool checksSwitch);

    static Properties _perprocessCustomEventProperties(Text name, const Properties& properties);
    static void _addAdWorthEventArgs(Properties& properties, float dollars);
    static void _makeAdFlowInfo(ad::AdShowType showType, Properties& properties, bool clears);
    static void _makeRequestIdxInfo(ad::AdShowType showType, Properties& properties);

    static inline VornGoogleAnalytics* _myVornGoogleAnalytics = nullptr;
    static inline std::vector<std::string> _analyticsBlackList;

    int _eventCount = 0, _adEventCount = 0;  ///< Since the install.
    float _price = 0;
    base::clock::Moment _sessionStart = base::clock::Moment::now();
    std::string _advertisingId;
    bool _isBlacklisted = false;
};

}  // namespace vornAnalytics
