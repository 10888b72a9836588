#include "hollix_sdk/HolliXClass/conversions/GoogleEvents.h"

#include "hollix_sdk/HolliXClass/AdSource/IDFATool.h"
#include "hollix_sdk/HolliXClass/conversions/AdMobNetWork.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"

namespace {

void send(const std::string& devToken, const std::string& linkId, const AdMobRequestEvent& event,
          AdMobCompletion completion) {
    const std::string appVersion = std::to_string(HollixUserData::getFirstAppVersion());
    const std::string osVersion = std::to_string(HollixPlatform::getAndroidAPIVersion());
    IDFATool::getInstance()->getIdfa([=](const std::string& id) {
        AdMobNetWork::getInstance(devToken.c_str(), linkId.c_str())
            ->SendAdMobEvent(event, appVersion, osVersion, id, completion);
    });
}

}  // namespace

void SendGoogleEvent(std::string devToken, std::string linkId, AdMobCompletion completion, int kind) {
    send(devToken, linkId, AdMobRequestEvent(S2SEVENT_TYPE(kind)), completion);
}

void SendFirstOpenEvent(std::string devToken, std::string linkId, AdMobCompletion completion) {
    send(devToken, linkId, AdMobRequestEvent(S2SEVENT_FIRST_OPEN), completion);
}

void SendGoogleEventInAppPurchase(std::string devToken, std::string linkId, AdMobCompletion completion, float value) {
    AdMobRequestEvent event(S2SEVENT_IN_APP_PURCHASE);
    event.SetEventParam1Float(value);
    send(devToken, linkId, event, completion);
}

void SendCustomEvent(std::string devToken, std::string linkId, std::string eventName, AdMobCompletion completion) {
    send(devToken, linkId, AdMobRequestEvent(S2SEVENT_CUSTOM, eventName.c_str()), completion);
}
