#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "hollix_sdk/HolliXClass/bridge/HostMethod.h"
#include "hollix_sdk/HolliXClass/bridge/SnapshotResults.h"
#include "hollix_sdk/HolliXClass/bridge/ThirdPartyLogIn.h"
#include "json/Value.h"

/// All that the SDK asks of the phone. Each `Method` is called like a function and is one static method of the host,
/// under the name in braces. Where the host lacks one, nothing happens and the answer is 0, false or "".
///
/// Any thread may call, except for the store pages and the retention report, which belong to the main thread.
class HollixPlatform {
    template <class Signature>
    using Method = hollix::HostMethod<Signature>;
    using Text = const std::string&;

public:
    static HollixPlatform* getInstance();

    // ---- The device

    static constexpr Method<int()> getAndroidAPIVersion{"getAndroidAPIVersion"};
    static constexpr Method<std::string()> getAndroidVersion{"getAndroidVersion"};
    static constexpr Method<std::string()> getDeviceName{"getDeviceName"};
    static constexpr Method<std::string()> getDeviceResolution{"getDeviceResolution"};
    static constexpr Method<std::string()> getScreenOrientation{"getScreenOrientation"};
    static constexpr Method<std::string()> getCountryCode{"getCountryCode"};
    static constexpr Method<std::string()> getDeviceCountryCode{"getDeviceCountryCode"};
    static constexpr Method<std::string()> getLocalSharedDeviceId{"getLocalSharedDeviceId"};
    static constexpr Method<std::string()> getHttpUserAgent{"getHttpUserAgent"};
    static constexpr Method<std::string()> getGoogleS2SAgent{"getGoogleS2SAgent"};
    static constexpr Method<int()> getTotalMemory{"getTotalMemory"};          ///< megabytes
    static constexpr Method<int()> getAvailableMemory{"getAvailableMemory"};  ///< megabytes
    static constexpr Method<int()> getLocalTimeZoneHour{"getLocalTimeZoneHour"};
    static constexpr Method<bool()> isNetworkAvailable{"isNetworkAvailable"};
    static constexpr Method<bool()> is3rdAppMusicPlaying{"is3rdAppMusicPlaying"};
    static constexpr Method<bool(Text packageName)> isInstalledApp{"isInstalledApp"};

    // ---- This installation

    static constexpr Method<std::string()> getPackageName{"getPackageName"};
    static constexpr Method<int()> getAppVersion{"getAppVersion"};
    static constexpr Method<std::string()> getUserChannel{"getUserChannel"};
    static constexpr Method<std::string()> getUserSubChannel{"getUserSubChannel"};
    static constexpr Method<std::string()> getSubChannel{"getSubChannel"};
    static constexpr Method<std::string()> getInstallReferrer{"getInstallReferrer"};
    static constexpr Method<int()> getReferrerMaxLevel{"getReferrerMaxLevel"};
    /// Seconds since 1970.
    static int64_t getInstallTime();

    // ---- The host's key store, which outlives the program

    static constexpr Method<void(Text key, int value)> setIntForKey{"setIntForKey"};
    static constexpr Method<int(Text key, int missing)> getIntForKey{"getIntForKey"};
    static constexpr Method<void(Text key, Text value)> setStringForKey{"setStringForKey"};
    static constexpr Method<std::string(Text key)> getStringForKey{"getStringForKey"};
    static constexpr Method<void(Text key, bool value)> setBoolForKey{"setBoolForKey"};
    static constexpr Method<bool(Text key)> getBoolForKey{"getBoolForKey"};
    static constexpr Method<void(Text key, int value)> setLongForKey{"setLongForKey"};
    static int getLongForKey(Text key, int missing);
    static int64_t getLongForKey(Text key);
    static void convertOldKVData();

    // ---- Remote configuration

    static constexpr Method<void()> remoteConfigFetchAndActivate{"remoteConfigFetchAndActivate"};
    static constexpr Method<std::string(Text key)> getGoogleRemoteConfigString{"getGoogleRemoteConfigString"};
    static constexpr Method<bool(Text key)> getGoogleRemoteConfigBool{"getGoogleRemoteConfigBool"};
    static constexpr Method<int64_t(Text key)> getGoogleRemoteConfigLong{"getGoogleRemoteConfigLong"};
    static constexpr Method<double(Text key)> getGoogleRemoteConfigDouble{"getGoogleRemoteConfigDouble"};

    // ---- What the host is told

    static constexpr Method<void()> setLoadingFinished{"setLoadingFinished"};
    static constexpr Method<void()> setGameLaunchFinished{"setGameLaunchFinished"};
    static constexpr Method<void()> requestDeviceId{"requestDeviceId"};
    static constexpr Method<void(bool on)> setMultipleTouchEnabled{"setMultipleTouchEnabled"};
    static constexpr Method<void(bool on)> setLogMode{"setLogMode"};
    static constexpr Method<void(int group)> setReturnUserGroup{"setReturnUserGroup"};
    static constexpr Method<void()> setCanShowAdXall{"setCanShowAdXall"};  ///< The house ad has gone.
    static constexpr Method<void(int value)> restartApplication{"restartApplication"};

    // ---- Requests that are answered later. One callback of each kind waits: a new request drops the one before,
    // uncalled. Dialogs and snapshots are answered on a thread of the host, all others on the main thread.

    /// Hears which of up to three buttons was chosen, from 0.
    using DialogCallback = std::function<void(int button)>;
    static void showDialog(Text title, Text message, const std::vector<std::string>& buttons,
                           const DialogCallback& callback);

    using LogInCallback = std::function<void(HollixSDK::ThirdPartyLogInResult)>;
    /// Only the second may show the host's sign-in.
    static void checkGameServiceLoginStatus(const LogInCallback& callback);
    static void tryGameServiceLogin(const LogInCallback& callback);
    /// Answers either.
    static void gameServiceLoginCallback(const HollixSDK::ThirdPartyLogInResult& result);

    using LoadCallback = std::function<void(const HollixSDK::LoadSnapshotResult&)>;
    using SaveCallback = std::function<void(const HollixSDK::SaveSnapshotResult&)>;
    // Snapshots. An empty callback leaves the waiting one in its place.
    static void loadSnapshot(Text snapshotName, const LoadCallback& callback);
    /// With `force`, over a snapshot that is in conflict.
    static void saveSnapshot(bool force, Text snapshotName, Text description, int64_t progress, const std::string& data,
                             int64_t lastModified, int64_t playedTime, const SaveCallback& callback);
    static constexpr Method<void()> showSavedGameUI{"showSavedGameUI"};

    // ---- Notifications; times are seconds

    using Extras = std::map<std::string, std::string>;
    /// Id, title, body, trigger time, repeat interval and state.
    using Notification = std::tuple<std::string, std::string, std::string, int64_t, int64_t, int>;
    using PermissionCallback = std::function<void(bool granted)>;
    using NotificationCallback = std::function<void(bool found, Text id, Text title, Text body, int64_t triggerTime,
                                                    int64_t repeatInterval, int state)>;
    using AllNotificationsCallback = std::function<void(const std::vector<Notification>&)>;
    using ClickCallback = std::function<void(Text id, const Extras& extras)>;

    static void checkNotificationPermission(const PermissionCallback& callback);
    static void requestNotificationPermission(const PermissionCallback& callback);
    static void scheduleNotification(Text id, Text title, Text body, int64_t triggerTime, int64_t repeatInterval,
                                     const Extras& extras);
    static constexpr Method<void(Text id)> cancelNotification{"cancelNotification"};
    static constexpr Method<void()> cancelAllNotifications{"cancelAllNotifications"};
    static void queryNotification(Text id, const NotificationCallback& callback);
    static void queryAllNotifications(const AllNotificationsCallback& callback);
    /// The callback stays, and hears every click.
    static void setNotificationClickedCallback(const ClickCallback& callback);

    // ---- The files of the host's own settings, for a restore

    static constexpr Method<std::string()> getUserDefaultFilePath{"getUserDefaultFilePath"};
    /// False: they must not be replaced now.
    static constexpr Method<bool()> prepareReloadUserDefault{"prepareReloadUserDefault"};
    static constexpr Method<void()> wroteToUserDefaultFileSuccess{"wroteToUserDefaultFileSuccess"};
    static constexpr Method<void()> wroteToUserDefaultFileFailed{"wroteToUserDefaultFileFailed"};

    // ---- Pages

    // Pages from which the player comes back without an ad.
    static void showMarket(Text packageName);
    static void showMarketForHollix(Text packageName);
    static void showSelfMarket();

    static constexpr Method<void()> showEvaluate{"showEvaluate"};
    static constexpr Method<void(Text address, Text subject, Text body)> sendMail{"sendMail"};
    static constexpr Method<void(Text packageName, bool isForce)> showUpdateGameDialog{"showUpdateGameDialog"};
    static constexpr Method<void(Text packageName)> forceUpdateGame{"forceUpdateGame"};
    static constexpr Method<void()> showGDPRPrivacySettings{"showPrivacySettings"};
    static constexpr Method<bool()> isPrivacySettingsButtonEnabled{"isPrivacySettingsButtonEnabled"};
    static constexpr Method<void()> jumpToAppSettings{"jumpToAppSettings"};
    static constexpr Method<bool()> isAutoStartPermissionNeeded{"isAutoStartPermissionNeeded"};
    static constexpr Method<void()> showAutoStartPermissionDialog{"showAutoStartPermissionDialog"};
    static constexpr Method<void()> openAutoStartSettings{"openAutoStartSettings"};
    /// A text of our own when the host has none.
    static std::string getAutoStartGuideText();

    // ---- Events for the services behind the host

    static constexpr Method<void(Text userId)> SetGoogleAnalyticsUserID{"SetGoogleAnalyticsUserID"};
    static constexpr Method<void(Text name, Text json)> SendGoogleAnalyticsEventLog{"SendGoogleAnalyticsEventLog"};
    static constexpr Method<void(Text network, Text format, Text placement, float value)> sendFirebaseOnAdShowEvent{
        "sendOnAdShowEvent"};
    static constexpr Method<void(float value)> sendFacebookIAAEvent{"sendFacebookIAAEvent"};
    static constexpr Method<void(Text appId, Text secondAppId)> initTiktokSDK{"initTiktokSDK"};
    static constexpr Method<void(Text name, float value)> sendTiktokEvent{"sendTiktokEvent"};
    static constexpr Method<void(Text eventToken, float value)> sendAdjustPriceEvent{"sendAdjustAWEEvent"};
    /// `revenue` is that of a thousand shows.
    static void sendAdjustAdRevenue(float revenue, Text network, Text second, Text third);
    static void UserLogCustomerEvent(Text name, float value, const json::Object& parameters);
    static void UserLogCustomerEvent(Text name, const json::Object& parameters);
    static constexpr Method<void(int index, float worth)> UserAdWorthEventAllIn1{"EventUserAdWorthEventAllIn1"};
    static constexpr Method<void(Text, Text)> UserAdWorthLogCustomerEvent{"EventUserAdWorthLogCustomerEvent"};
    static constexpr Method<void(float worth)> UserAdWorthChanged{"EventUserAdWorthChanged"};
    static constexpr Method<void()> UserAdWorthGet0005{"EventUserAdWorthGet0005"};
    static constexpr Method<void()> UserDay0Mins20{"EventUserDay0Mins20"};
    static constexpr Method<void()> UserDay0Mins40{"EventUserDay0Mins40"};
    static constexpr Method<void()> UserDay0Mins60{"EventUserDay0Mins60"};
    static constexpr Method<void()> UserDay1Mins120{"EventUserDay1Mins120"};
    static constexpr Method<void()> UserEvery10Mins{"EventUserEvery10Mins"};
    static constexpr Method<void()> UserDay1Login{"EventUserDay1Login"};
    static constexpr Method<void()> UserAdWorthTest11111{"sendEventUserAdWorthTest11111"};
    static constexpr Method<void()> UserAdWorthTest22222{"sendEventUserAdWorthTest22222"};
    static constexpr Method<void()> UserAdWorthTest33333{"sendEventUserAdWorthTest33333"};
    static constexpr Method<void()> UserAdWorthTest44444{"sendEventUserAdWorthTest44444"};
    static constexpr Method<void()> UserAdWorthTest55555{"sendEventUserAdWorthTest55555"};

    // ---- The retention report, which the SDK keeps itself

    static void setReturnIntSpareListForIndex(int index, int value);
    static void setReturnLevelType(int type);
    static void resetReturnSendDay();
    /// Makes it due, and sends it.
    static void handSendReturnRequest();

    // ---- What only the other kind of phone knows

    static constexpr int TrackingAuthorized = 3;
    static bool isIOSUserAllowATT() { return true; }
    static void requestATTPermission() {}
    static int getATTAuthorizationStatus() { return TrackingAuthorized; }
    static std::string getIOSOpenUUID() { return ""; }
    static int64_t getIOSDateForKey(Text key) { return 0; }
    static std::string getIOSBundleId();
    static std::string iosURLEncode(Text text) { return text; }
    static void openSafariForMigration(Text query, Text url) {}
    static void logAchieveLevelEvent(Text level) {}
    static void logRewardAdClickEvent() {}
    static void logRewardAdImpressionEvent() {}
    static void logCustomuzeEvent(Text name) {}
};
