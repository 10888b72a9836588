#pragma once

#include <functional>

#include "hollix_sdk/HolliXClass/bridge/ThirdPartyLogIn.h"

/// What the account module knows of the player and of the save that is under way.
class AccountModel {
public:
    using LoginCallback = std::function<void(HollixSDK::ThirdPartyLogInResult)>;
    static constexpr auto NoPlatform = HollixSDK::ThirdPartyPlatform(999);

    /// The caller owns it. Null without memory.
    static AccountModel* create();
    AccountModel();

    // ---- The sign-in

    HollixSDK::ThirdPartyPlatform getThirdPartyPlatform() const { return _platform; }
    void setPlatform(HollixSDK::ThirdPartyPlatform platform) { _platform = platform; }
    bool getLoginStatus() const { return _loginStatus; }
    void setLoginStatus(bool isSignedIn) { _loginStatus = isSignedIn; }

    /// Opens a new attempt.
    void setLoginCallback(LoginCallback callback);
    LoginCallback getLoginCallback() const { return _loginCallback; }
    /// Whether the attempt has had its answer or its time-out.
    bool isLoginCallbackHandled() const { return _loginCallbackHandled; }
    void setLoginCallbackHandled(bool isHandled) { _loginCallbackHandled = isHandled; }

    // ---- The save

    /// Whether this one was started without the player.
    bool isAutoSaveProgress() const { return _autoSaveProgress; }
    void setAutoSaveProgress(bool isAutomatic) { _autoSaveProgress = isAutomatic; }
    /// Whether the cloud's is chosen in a conflict.
    bool getIsRemote() const { return _isRemote; }
    void setIsRemote(bool isRemote) { _isRemote = isRemote; }

    /// Whether every level is followed by a save. It is stored.
    bool isSaveProgressNeeded() const { return _saveProgressNeeded; }
    void setIsSaveProgressNeeded(bool isNeeded);

private:
    bool _isRemote = false, _loginStatus = false;
    HollixSDK::ThirdPartyPlatform _platform = NoPlatform;
    LoginCallback _loginCallback;
    bool _loginCallbackHandled = false, _autoSaveProgress = false, _saveProgressNeeded;
};
