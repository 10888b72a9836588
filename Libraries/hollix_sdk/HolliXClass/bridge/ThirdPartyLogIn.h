#pragma once

#include <cstdint>
#include <string>

namespace HollixSDK {

/// Where a player can sign in. Only the first is known on this kind of phone.
enum class ThirdPartyPlatform : int32_t { GooglePlayGameService = 1, iCloud = 2 };

struct ThirdPartyLogInResult {
    bool success = false;  ///< The player is signed in.
    std::string message;
};

}  // namespace HollixSDK
