#pragma once

#include <functional>

#include "hollix_sdk/HolliXClass/bridge/ThirdPartyLogIn.h"

/// The way to the host's game service, which answers later on the main thread, or never. For another platform than this
/// phone's the answer is false, and the callback hears of the failure inside the call.
namespace HollixSDK {

/// Asks the player nothing.
bool check3PTLoginStatus(ThirdPartyPlatform platform, const std::function<void(ThirdPartyLogInResult)>& callback);
/// May take the player out of the game; no ad follows the return.
bool try3PTLogin(ThirdPartyPlatform platform, const std::function<void(ThirdPartyLogInResult)>& callback);

}  // namespace HollixSDK
