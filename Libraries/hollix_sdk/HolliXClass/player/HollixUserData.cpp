#include "hollix_sdk/HolliXClass/player/HollixUserData.h"

#include "base/Texts.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/tools/CoreHooks.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

using engine::Settings;

namespace {

constexpr char RequestStatus[] = "ad_rule_last_request_status_%d";
constexpr char PreloadEcpm[] = "ad_rule_last_preload_success_ecpm_%d";

}  // namespace

HollixUserData* HollixUserData::getInstance() {
    static auto* data = new HollixUserData;
    return data;
}

int HollixUserData::getCurEnterLevelTimeSec() {
    return hollix::coreHooks.curEnterLevelTimeSec();
}

std::string HollixUserData::getCurrentLanguageCode() {
    return HollixTool::getCurrentLanguageCode();
}

bool HollixUserData::getIsFirstInstallVersion() {
    return getAppVersion() == getFirstAppVersion();
}

int HollixUserData::getLastAdRequestStatus(int adType) {
    return Settings::get().getInt(base::format(RequestStatus, adType), -1);
}

void HollixUserData::setLastAdRequestStatus(int adType, bool success) {
    Settings::get().set(base::format(RequestStatus, adType), engine::Value(int(success)));
}

float HollixUserData::getLastAdPreloadSuccessEcpm(int adType) {
    return Settings::get().getFloat(base::format(PreloadEcpm, adType));
}

void HollixUserData::setLastAdPreloadSuccessEcpm(int adType, float ecpm) {
    Settings::get().set(base::format(PreloadEcpm, adType), engine::Value(ecpm));
}
