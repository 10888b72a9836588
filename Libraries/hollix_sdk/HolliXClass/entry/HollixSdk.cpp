/*
 * Keeps the one SDK object and passes small requests on to the platform bridge, the ad
 * configuration and the server configuration. Little state is held here: the log mode is read back
 * from `HollixTool`, the device id from `HollixFile`, and the delegate is the pointer that `init`
 * has stored.
 */
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/config/HollixServerConfig.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "hollix_sdk/HolliXClass/tools/LogManager.h"

HollixSdk* HollixSdk::getInstance() {
    static HollixSdk sdk;
    return &sdk;
}

void HollixSdk::setLogMode(bool on) {
    HollixTool::SetLogMode(on);
    HollixPlatform::setLogMode(on);
    // The loggers' levels are touched here only when logs go off; switching on sets none.
    if (!on) hollix::LogManager::getInstance()->setAllLogMode(hollix::_str2Level("error"));
}

bool HollixSdk::isLogMode() const {
    return HollixTool::IsLogMode();
}

HollixDelegate* HollixSdk::getHollixDelegate() const {
    // The pointer is atomic, so another thread may read it while `init` stores it.
    HXASSERT(_delegate != nullptr, "请设置代理");
    return _delegate;
}

void HollixSdk::requestDeviceId() {
    if (HollixFile::getInstance()->getDeviceId().empty()) HollixPlatform::requestDeviceId();
}

void HollixSdk::requestConfigDataFromServer() {
    HollixServerConfig::getInstance()->requestFromServer();
}

// ---- Privacy

bool HollixSdk::isPrivacySettingsButtonEnabled() const {
    return ad::AdConfig::shouldShowGDPR();
}

void HollixSdk::showGDPRPrivacySettings() {
    ad::AdConfig::manualShowGDPRBanner();
}

void HollixSdk::requestATTPermission() {
    HollixPlatform::requestATTPermission();
}

int HollixSdk::getATTAuthorizationStatus() const {
    return HollixPlatform::getATTAuthorizationStatus();
}

void HollixSdk::jumpToAppSettings() {
    HollixPlatform::jumpToAppSettings();
}
