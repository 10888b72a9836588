#include "sdk/hollixSDKObj.h"

#include "base/Once.h"
#include "config/GameConf.h"
#include "hollix_sdk/HolliXClass/HollixAd/VornAdLayerController.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/HollixLevelStatistics.h"

using ad::AdUtils;

hollixSDKObj* hollixSDKObj::getInstance() {
    static hollixSDKObj* instance = new (std::nothrow) hollixSDKObj;
    return instance;
}

void hollixSDKObj::initHollix(HollixDelegate* delegate, int groupA, int groupB) {
    HollixSdk* sdk = HollixSdk::getInstance();
    sdk->setLogMode(false);
    AdUtils::shared()->setOnResumePage("OnResume");
    sdk->init(delegate, groupA, groupB);
    sdk->requestDeviceId();
    HollixPlatform::getInstance()->setMultipleTouchEnabled(true);
}

// ---- Ads

void hollixSDKObj::showAD(const std::string& placement, const ShowCallback& done) {
    AdUtils::shared()->getInterstitialUtils()->show(placement, done);
}

bool hollixSDKObj::isHaveVideo(const std::string& placement) {
    return AdUtils::shared()->getVideoUtils()->hasVideo(placement);
}

void hollixSDKObj::showVideo(const std::string& placement, const Callback& rewarded, const Callback& cancelled) {
    const auto answer = base::once([](const Callback& callback) {
        if (callback) callback();
    });
    ad::AdUtilsVideo& videos = *AdUtils::shared()->getVideoUtils();
    if (!videos.makeRoom()) return answer(cancelled);
    videos.showVideo(
        placement, [=] { answer(rewarded); }, [=] { answer(cancelled); });
}

bool hollixSDKObj::isHouseAdOpen() const {
    return VornAdLayerController::getInstance()->isOpen();
}

void hollixSDKObj::bannerVisibleTrue() {
    AdUtils::shared()->getBannerAdUtils()->visibleShow();
}

void hollixSDKObj::bannerVisibleFalse() {
    AdUtils::shared()->getBannerAdUtils()->visibleHide();
}

// ---- How levels go

void hollixSDKObj::levelStart(int group, int level) {
    HollixLevelStatistics::getInstance()->levelStart_statistics(group, level);
}

void hollixSDKObj::levelFinish(int group, int level, int a, int b, int c, int d, int e, const std::string& text,
                               const Details& details) {
    HollixLevelStatistics::getInstance()->levelFinish_statistics(group, level, a, b, c, d, e, text, details);
}

void hollixSDKObj::levelFail(int group, int level, int a, int b, const std::string& text, const Details& details) {
    HollixLevelStatistics::getInstance()->levelFail_statistics(group, level, a, b, text, details);
}

void hollixSDKObj::levelQuit(int group, int level, int a, int b, const std::string& text, const Details& details) {
    HollixLevelStatistics::getInstance()->levelQuit_statistics(group, level, a, b, text, details);
}

void hollixSDKObj::levelReplay(int group, int level, int a, int b, const std::string& text, const Details& details) {
    HollixLevelStatistics::getInstance()->levelReplay_statistics(group, level, a, b, text, details);
}

void hollixSDKObj::uploadScreenInfo(int group, int a, int state, const std::string& history, int lives, int seconds,
                                    int coins, int b, int c, int d, int e, int f) {
    HollixLevelStatistics::getInstance()->statistics_uploadReplay(group, a, state, history, lives, seconds, coins, b, c,
                                                                  d, e, f);
}

void hollixSDKObj::insertPropItemInfo(int source, int kind, int amount, int level, const std::map<int, int>& items,
                                      int a, int b) {
    gtuser2::GTUser::getInstance()->updatePropNum(source, kind, amount, level, items, a, b);
}

void hollixSDKObj::setCustomIntByGT(int index, int value) {
    gtuser2::GTUser::getInstance()->customInt(index, value);
}

// ---- The phone

void hollixSDKObj::showMyAppMarket() {
    HollixPlatform::getInstance()->showSelfMarket();
}

void hollixSDKObj::sendFeedbackEmail() {
    HollixPlatform::getInstance()->sendMail(GameConf::getInstance()->getFeedbackMail(), "Feedback",
                                            "Please tell us what you didn't like:\n");
}
