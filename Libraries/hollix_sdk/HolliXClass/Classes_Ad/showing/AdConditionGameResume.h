#pragma once

#include "engine/values/Ref.h"

namespace ad {

/// Whether a player who comes back to the game may see an interstitial for it.
class AdConditionGameResume : public engine::Ref {
public:
    static AdConditionGameResume* shared() {
        static auto* condition = new AdConditionGameResume;
        return condition;
    }

    /// It is the SDK that sends the player away, to an ad or to the store.
    void pauseBySDK() { _isPausedBySDK = true; }
    void onResume() { _isPausedBySDK = false; }
    bool isResumeCanShow() const { return !_isPausedBySDK && !_isAdShowing; }

    /// Whether the game really was in the background.
    void setOnPauseState(bool paused) { _onPauseState = paused; }
    bool getOnPauseState() const { return _onPauseState; }

    bool _isAdShowing = false;  ///< Set by a house ad, and cleared by every full-screen ad that closes.

private:
    bool _isPausedBySDK = false, _onPauseState = false;
};

}  // namespace ad
