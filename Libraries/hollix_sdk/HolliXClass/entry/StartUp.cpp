// How `HollixSdk` starts. Each step stands on those before it.

#include "base/Once.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdFlowLogHandle.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdTimeCountUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/AdGroupManager.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/cloud_log/EventLog.h"
#include "hollix_sdk/HolliXClass/config/CountryUtils.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/config/HollixLanguage.h"
#include "hollix_sdk/HolliXClass/config/HollixServerConfig.h"
#include "hollix_sdk/HolliXClass/config/VornGoogleRemoteConfig.h"
#include "hollix_sdk/HolliXClass/conversions/UnityEventManager.h"
#include "hollix_sdk/HolliXClass/entry/HollixDelegate.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/entry/Steps.h"
#include "hollix_sdk/HolliXClass/entry/VornMusic.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/HollixLevelStatistics.h"
#include "hollix_sdk/HolliXClass/statistics/reports/HollixRetained.h"
#include "hollix_sdk/HolliXClass/statistics/reports/UserBehaviorData.h"
#include "hollix_sdk/HolliXClass/statistics/tables/GameTimeDataMonitor.h"
#include "hollix_sdk/HolliXClass/tools/HollixTime.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

using hollix::runSteps;

namespace {

constexpr char Tag[] = "sdk start";

HollixAppConfig& appConfig() {
    return *HollixAppConfig::getInstance();
}

// The results of the readings are dropped: the calls are made for what they store. The first
// launch's time and version must be fixed now, as a later first reading would fix later values.
void countLaunch() {
    HollixFile& file = *HollixFile::getInstance();
    // The first reading fixes each.
    file.getFirstLaunchMin();
    file.getFirstLaunchSec();
    file.getFirstVersionCode();
    file.addLoginGameNum();
    // Marks when this session began, in seconds; the narrowing to `int` is explicit.
    HollixUserData::getInstance()->setCurLoginGameTimeSec(int(HollixTool::getCurTimeSec()));
}

// The pointers aren't needed here. The calls make sure that these objects exist from this step on,
// in this order, before the second half of the start asks them for prices and events.
void createAdWorth() {
    ad::AdWorthUtils::getInstance();
    ad::AdWorthDataUtils::getInstance();
    ad::event::AdWorthEventDataUtils::getInstance();
    ad::event::AdWorthEventUtils::getInstance();
}

// Runs once in a start, on one of two paths: ahead of the early start of ads, or else as the first
// step of `_initGDPRAndRemaining`. Either way it precedes the step that brings up the ads.
void setAdSwitches() {
    ad::AdFlowLogHandle::setAdRequestLogMode(true);
    ad::AdFlowLogHandle::setFlowLogMode(true);
    ad::AdUtils::shared()->getBannerAdUtils()->setRefreshFacebook(appConfig().isRefreshFacebookAd());
}

// Belongs to the second half of the start, so the wait for the player's consent doesn't count as
// play time. The hooks later restart `GameTotalTime`, but leave `LaunchTime` alone.
void startTimers() {
    HollixTool::getInstance()->setStartTime(hollix::GameTotalTime);
    HollixTool::getInstance()->setStartTime(hollix::LaunchTime);
}

void sendBehaviorOfStart() {
    UserBehaviorData::getInstance()->sendUserInfo();
    UserBehaviorData::getInstance()->sendGameOutInfo(true);
}

// The first check of the privacy banner, with the player's current level. `levelEnd` repeats it
// with the level just ended, and relies on `initGDPR` having run here.
void askForConsent() {
    ad::AdConfig::initGDPR();
    ad::AdConfig::autoCheckPrivacyBanner(HollixUserData::getCurLevel());
}

}  // namespace

void HollixSdk::init(HollixDelegate* delegate, int levelType, int userGroup) {
    base::log::info("sdk", "start in group %d, %d", levelType, userGroup);
    // The ad group is drawn before any step runs, because the ad file is loaded for that group.
    _init(delegate, levelType, userGroup,
          HollixTool::getABTestRandomValue("Hollix_AdTest", appConfig().getAdTestGroup()));
}

// The fields are filled before the first step, since the steps of `_initBaseComponents` read both
// groups from them.
void HollixSdk::_init(HollixDelegate* delegate, int levelType, int userGroup, int adTestGroup) {
    _levelType = levelType;
    _userGroup = userGroup;
    _adTestGroup = adTestGroup;
    _enteredBackground = false;
    // Stored after the groups: a thread that finds the delegate through this atomic also sees the
    // values written above it.
    _delegate = delegate;
    _initBaseComponents();

    // It can't be asked sooner: the answer lies in the ad file, which `_initBaseComponents` has
    // just loaded.
    if (_needsAppLovinMAXPreInit()) {
        const auto startAds = [] { ad::AdUtils::shared()->initWithGDPRSkip(true); };
        runSteps(Tag, {{"ad switches", setAdSwitches}, {"ads before consent", startAds}});
        // Here the start pauses. Until the delegate runs the callback there are no timers, no
        // reports and no consent check. The second half must not run twice, hence `base::once`: a
        // repeat would restart the clocks and send the start's reports again. Without a delegate
        // nobody could answer, so the start goes straight on.
        if (delegate) return delegate->showGDPRAcceptTip(base::once([this] { _initGDPRAndRemaining(); }));
    }
    _initGDPRAndRemaining();
}

// One format is enough: with "applovin" among the bidders of "interstitials" alone, the loop ends
// at its second turn with true. A start asks this twice, in `_init` and for the first step of the
// second half. Both answers must agree, or the ad switches would be set twice or not at all. The
// start requests the server's configuration only after both.
bool HollixSdk::_needsAppLovinMAXPreInit() const {
    const json::Value config = HollixServerConfig::getInstance()->getJsonServerConfig();
    for (const char* format : {"banners", "interstitials", "videos"})
        if (config["ad"][format]["bidders"].has("applovin")) return true;
    return false;
}

// clang-format off
void HollixSdk::_initBaseComponents() {
    // The folder of the user's group is added and the ad file chosen before that file is loaded
    // for the ad group. Retention is set up before it is told its group. Where a bare
    // `getInstance` is named, `runSteps` makes the call and the pointer is dropped; what counts is
    // that the object exists from then on.
    runSteps(Tag, {
        {"ad folder", [this] { ad::AdGroupManager::getInstance()->addAdSearchPathByUserGroup(_userGroup); }},
        {"hot update", [this] { _addOnAskUpgradeTrigger(); }},
        {"clock", [] { HollixTime::getInstance()->calibrateTime(); }},
        {"remote configuration", vorngoogle::VornGoogleRemoteConfig::getInstance},
        {"choice of ad file", ad::AdConfig::initAdConfig},
        {"ad timers", ad::AdTimeCountUtils::getInstance},
        {"ad file", [this] { HollixServerConfig::getInstance()->init(_adTestGroup); }},
        {"word to the host", HollixPlatform::setGameLaunchFinished},
        {"language", HollixLanguage::getInstance},
        {"count of launches", countLaunch},
        {"play time", GameTimeDataMonitor::getInstance},
        {"ad worth", createAdWorth},
        {"countries", [] { CountryUtils::getInstance()->init(); }},
        {"retention", [] { HollixRetained::getInstance()->init(); }},
        {"user record", [this] { gtuser2::GTUser::getInstance()->setup(_userGroup); }},
        {"install source", [] { adsource::AdSourceUtils::getInstance()->requestAllSource(); }},
        {"group for retention", [this] { HollixRetained::getInstance()->setGroup1_10(_userGroup); }},
    });
}

void HollixSdk::_initGDPRAndRemaining() {
    // Conditions are asked at each step's turn, so they see what earlier steps have done. The ad
    // switches are skipped where `_init` has set them already. The front end of the ads comes
    // before prices, consent and music, as `onGameLaunch` sets the ads' sound. The record for a
    // new player is written on a first launch only, and TikTok's SDK starts only where the
    // application's configuration asks for it.
    runSteps(Tag, {
        {"ad switches", setAdSwitches, [this] { return !_needsAppLovinMAXPreInit(); }},
        {"ad front end", ad::AdUtils::shared},
        {"ad prices", [] { ad::AdWorthUtils::getInstance()->readEcpmFromServer(); },
            [] { return appConfig().isUseAdSdk(); }},
        {"new player", [this] { HollixLevelStatistics::getInstance()->levelStart_statistics(_levelType, 0); },
            [] { return HollixFile::getInstance()->isFirstLaunchGame(); }},
        {"level type", [this] { HollixPlatform::setReturnLevelType(_levelType); }},
        {"timers", startTimers},
        {"behaviour", sendBehaviorOfStart},
        {"analytics", vornAnalytics::VornGoogleAnalytics::getInstance},
        {"server's configuration", [this] { requestConfigDataFromServer(); }},
        {"event log", vornlog::confirmLoggingState},
        {"retention report", [] { HollixRetained::getInstance()->applicationOnResume(); }},
        {"session", [] { UnityEventManager::GetUnityEventManager()->SendSessionEventByAuto(); }},
        {"revenue", UnityEventManager::scanUnityEventRevenue},
        {"worth events", [] { ad::event::AdWorthEventUtils::getInstance()->sendTotalWorthForEventByGame(); }},
        {"consent", askForConsent},
        {"tiktok", [] { HollixPlatform::initTiktokSDK(appConfig().getTiktokAppId(), appConfig().getTiktokTTAppId()); },
            [] { return appConfig().isInitSDK("tiktok"); }},
        {"music", [] { hollix::VornMusic::getInstance()->onGameLaunch(); }},
    });
}
// clang-format on
