#include "Crossing.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"

using crossing::expectCall;
using Phone = HollixPlatform;

namespace {

void expectTold(const std::string& heard, auto method, auto... arguments) {
    expectCall(heard, [&] { method(arguments...); });
}

void expectAnswer(const std::string& heard, auto method, auto answer, auto... arguments) {
    expectCall(heard, [&] { EXPECT_EQ(method(arguments...), answer) << heard; });
}

TEST(SdkCrossing, FactsOfTheDevice) {
    expectAnswer("getAndroidVersion()", Phone::getAndroidVersion, "13");
    expectAnswer("getDeviceResolution()", Phone::getDeviceResolution, "270x520");
    expectAnswer("getDeviceName()", Phone::getDeviceName, "Java");
    expectAnswer("getPackageName()", Phone::getPackageName, "org.example.gems");
    expectAnswer("getCountryCode()", Phone::getCountryCode, "US");
    expectAnswer("getDeviceCountryCode()", Phone::getDeviceCountryCode, "DE");
    expectAnswer("getScreenOrientation()", Phone::getScreenOrientation, "portrait");
    expectAnswer("getUserChannel()", Phone::getUserChannel, "channel");
    expectAnswer("getUserSubChannel()", Phone::getUserSubChannel, "user sub");
    expectAnswer("getSubChannel()", Phone::getSubChannel, "sub");
    expectAnswer("getInstallReferrer()", Phone::getInstallReferrer, "referrer");
    expectAnswer("getLocalSharedDeviceId()", Phone::getLocalSharedDeviceId, "shared");
    expectAnswer("getGoogleS2SAgent()", Phone::getGoogleS2SAgent, "s2s agent");
    expectAnswer("getHttpUserAgent()", Phone::getHttpUserAgent, "agent");
    expectAnswer("getUserDefaultFilePath()", Phone::getUserDefaultFilePath, "");
    expectAnswer("getAutoStartGuideText()", Phone::getAutoStartGuideText, "请在系统设置中允许应用自启动");
    expectAnswer("getAndroidAPIVersion()", Phone::getAndroidAPIVersion, 33);
    expectAnswer("getAppVersion()", Phone::getAppVersion, 1);
    expectAnswer("getReferrerMaxLevel()", Phone::getReferrerMaxLevel, 9);
    expectAnswer("getTotalMemory()", Phone::getTotalMemory, 4096);
    expectAnswer("getAvailableMemory()", Phone::getAvailableMemory, 2048);
    expectAnswer("getLocalTimeZoneHour()", Phone::getLocalTimeZoneHour, -5);
    expectAnswer("getInstallTime()", Phone::getInstallTime, 1'700'000'000);
    expectAnswer("isNetworkAvailable()", Phone::isNetworkAvailable, true);
    expectAnswer("is3rdAppMusicPlaying()", Phone::is3rdAppMusicPlaying, false);
    expectAnswer("prepareReloadUserDefault()", Phone::prepareReloadUserDefault, true);
    expectAnswer("isPrivacySettingsButtonEnabled()", Phone::isPrivacySettingsButtonEnabled, true);
    expectAnswer("isAutoStartPermissionNeeded()", Phone::isAutoStartPermissionNeeded, true);
    expectAnswer("isInstalledApp(a.b)", Phone::isInstalledApp, true, "a.b");
}

TEST(SdkCrossing, KeysAndRemoteValues) {
    expectTold("setIntForKey(int, -3)", Phone::setIntForKey, "int", -3);
    expectAnswer("getIntForKey(int, 7)", Phone::getIntForKey, -3, "int", 7);
    expectTold("setLongForKey(long, 4)", Phone::setLongForKey, "long", 4);
    expectCall("getLongForKey(long, 7)", [] { EXPECT_EQ(Phone::getLongForKey("long", 7), 4); });
    expectCall("getLongForKey(long)", [] { EXPECT_EQ(Phone::getLongForKey("long"), 4); });
    expectTold("setBoolForKey(bool, true)", Phone::setBoolForKey, "bool", true);
    expectAnswer("getBoolForKey(bool)", Phone::getBoolForKey, true, "bool");
    expectTold("setStringForKey(text, 宝石 💎)", Phone::setStringForKey, "text", "宝石 💎");
    expectAnswer("getStringForKey(text)", Phone::getStringForKey, "宝石 💎", "text");
    expectAnswer("getStringForKey(absent)", Phone::getStringForKey, "", "absent");
    expectAnswer("getGoogleRemoteConfigString(gem)", Phone::getGoogleRemoteConfigString, "宝石 💎", "gem");
    expectAnswer("getGoogleRemoteConfigBool(gem)", Phone::getGoogleRemoteConfigBool, true, "gem");
    expectAnswer("getGoogleRemoteConfigLong(gem)", Phone::getGoogleRemoteConfigLong, int64_t(1) << 40, "gem");
    expectAnswer("getGoogleRemoteConfigDouble(gem)", Phone::getGoogleRemoteConfigDouble, 0.25, "gem");
}

TEST(SdkCrossing, OrdersAndPages) {
    expectTold("setLoadingFinished()", Phone::setLoadingFinished);
    expectTold("setGameLaunchFinished()", Phone::setGameLaunchFinished);
    expectTold("convertOldKVData()", Phone::convertOldKVData);
    expectTold("setCanShowAdXall()", Phone::setCanShowAdXall);
    expectTold("showSavedGameUI()", Phone::showSavedGameUI);
    expectTold("wroteToUserDefaultFileSuccess()", Phone::wroteToUserDefaultFileSuccess);
    expectTold("wroteToUserDefaultFileFailed()", Phone::wroteToUserDefaultFileFailed);
    expectTold("cancelAllNotifications()", Phone::cancelAllNotifications);
    expectTold("showEvaluate()", Phone::showEvaluate);
    expectTold("jumpToAppSettings()", Phone::jumpToAppSettings);
    expectTold("showAutoStartPermissionDialog()", Phone::showAutoStartPermissionDialog);
    expectTold("openAutoStartSettings()", Phone::openAutoStartSettings);
    expectTold("showPrivacySettings()", Phone::showGDPRPrivacySettings);
    expectTold("setMultipleTouchEnabled(true)", Phone::setMultipleTouchEnabled, true);
    expectTold("setLogMode(false)", Phone::setLogMode, false);
    expectTold("setReturnUserGroup(27)", Phone::setReturnUserGroup, 27);
    expectTold("restartApplication(500)", Phone::restartApplication, 500);
    expectTold("cancelNotification(a)", Phone::cancelNotification, "a");
    expectTold("sendMail(a, b, c)", Phone::sendMail, "a", "b", "c");
    expectTold("showUpdateGameDialog(a, true)", Phone::showUpdateGameDialog, "a", true);
    expectTold("forceUpdateGame(a)", Phone::forceUpdateGame, "a");

    // These belong to the main thread.
    Phone::showMarket("a");
    Phone::showMarketForHollix("b");
    Phone::showSelfMarket();
    EXPECT_EQ(crossing::takeCalls(), "showMarket(a); showMarketForHollix(b); showSelfMarket()");
}

TEST(SdkCrossing, Events) {
    expectTold("SendGoogleAnalyticsEventLog(a, b)", Phone::SendGoogleAnalyticsEventLog, "a", "b");
    expectTold("SetGoogleAnalyticsUserID(a)", Phone::SetGoogleAnalyticsUserID, "a");
    expectTold("sendOnAdShowEvent(a, b, c, 0.5)", Phone::sendFirebaseOnAdShowEvent, "a", "b", "c", 0.5f);
    expectTold("sendFacebookIAAEvent(0.5)", Phone::sendFacebookIAAEvent, 0.5f);
    expectTold("EventUserAdWorthEventAllIn1(1, 0.5)", Phone::UserAdWorthEventAllIn1, 1, 0.5f);
    expectCall("logFacebookCustomEvent(a, 0.5, {})", [] { Phone::UserLogCustomerEvent("a", 0.5f, {}); });
    expectCall("EventUserLogCustomerEvent(a, {})", [] { Phone::UserLogCustomerEvent("a", {}); });
    expectTold("EventUserAdWorthLogCustomerEvent(a, b)", Phone::UserAdWorthLogCustomerEvent, "a", "b");
    expectTold("EventUserAdWorthChanged(0.5)", Phone::UserAdWorthChanged, 0.5f);
    expectTold("initTiktokSDK(a, b)", Phone::initTiktokSDK, "a", "b");
    expectTold("sendTiktokEvent(a, 0.5)", Phone::sendTiktokEvent, "a", 0.5f);
    expectTold("sendAdjustAWEEvent(a, 0.5)", Phone::sendAdjustPriceEvent, "a", 0.5f);
    expectTold("sendAdjustAdRevenue(2.5, a, b, c)", Phone::sendAdjustAdRevenue, 2500.f, "a", "b", "c");
    expectTold("EventUserAdWorthGet0005()", Phone::UserAdWorthGet0005);
    expectTold("EventUserDay0Mins20()", Phone::UserDay0Mins20);
    expectTold("EventUserDay0Mins40()", Phone::UserDay0Mins40);
    expectTold("EventUserDay0Mins60()", Phone::UserDay0Mins60);
    expectTold("EventUserDay1Mins120()", Phone::UserDay1Mins120);
    expectTold("EventUserEvery10Mins()", Phone::UserEvery10Mins);
    expectTold("EventUserDay1Login()", Phone::UserDay1Login);
    expectTold("sendEventUserAdWorthTest11111()", Phone::UserAdWorthTest11111);
    expectTold("sendEventUserAdWorthTest22222()", Phone::UserAdWorthTest22222);
    expectTold("sendEventUserAdWorthTest33333()", Phone::UserAdWorthTest33333);
    expectTold("sendEventUserAdWorthTest44444()", Phone::UserAdWorthTest44444);
    expectTold("sendEventUserAdWorthTest55555()", Phone::UserAdWorthTest55555);
}

}  // namespace
