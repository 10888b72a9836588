#pragma once

#include <string>

#include "tidemere_utils/AccountModule/models/AccountModel.h"

/// Signs the player in to the phone's game service.
class ThirdPartyLoginService {
public:
    using Platform = HollixSDK::ThirdPartyPlatform;

    /// Seconds after which a host that is silent has failed.
    static constexpr float Patience = 8;

    /// This phone's.
    static void setThirdPartyPlatform(AccountModel* model);
    static std::string getThirdPartyPlatformName(Platform platform);

    /// A silent host never answers.
    static void checkLoginStatus(Platform platform, std::function<void(bool isSignedIn)> callback);

    /// The callback hears once: the first answer, or a failure after the time. A new attempt replaces the open one, and
    /// a late answer counts for it.
    static void tryLogin(AccountModel* model, Platform platform, AccountModel::LoginCallback callback);

    /// Nothing that was asked is answered any more, so the model may go.
    static void cancel(AccountModel* model);
};
