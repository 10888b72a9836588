#include "hollix_sdk/HolliXClass/progress_sync/SignIn.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdConditionGameResume.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"

namespace HollixSDK {

namespace {

using Callback = HollixPlatform::LogInCallback;

bool ask(void (*request)(const Callback&), ThirdPartyPlatform platform, const Callback& callback) {
    const bool isSupported = platform == ThirdPartyPlatform::GooglePlayGameService;
    if (isSupported) request(callback);
    if (!isSupported && callback) callback({false, "Not supported platform"});
    return isSupported;
}

}  // namespace

bool check3PTLoginStatus(ThirdPartyPlatform platform, const Callback& callback) {
    return ask(HollixPlatform::checkGameServiceLoginStatus, platform, callback);
}

bool try3PTLogin(ThirdPartyPlatform platform, const Callback& callback) {
    ad::AdConditionGameResume::shared()->pauseBySDK();
    return ask(HollixPlatform::tryGameServiceLogin, platform, callback);
}

}  // namespace HollixSDK
