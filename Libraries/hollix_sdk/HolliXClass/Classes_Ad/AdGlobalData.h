#pragma once

#include <cstdint>
#include <optional>

#include "engine/values/Ref.h"

namespace ad {

/// When full-screen ads were last seen in this launch, by the device's clock. 0 means never.
class AdGlobalData : public engine::Ref {
public:
    static AdGlobalData* getInstance();

    /// Either counts as any ad, too.
    void updateLastInstersitialAdShowTime();
    void updateLastVideoAdShowTime();
    void updateLastAnyAdShowTime();
    void onGameLaunch();

    /// Milliseconds since one of these shows. Nothing before the first one, and for one that lies in the future, since
    /// the device's clock was set back after it.
    static std::optional<int64_t> millisecondsSince(int64_t lastShow);

    // In milliseconds.
    int64_t _lastInterstitialShowTime = 0;
    int64_t _lastVideoShowTime = 0;
    int64_t _lastAnyAdShowTime = 0;

    int _gameLaunchTime = 0;  ///< In seconds.
};

}  // namespace ad
