#pragma once

namespace ad {

/// Stand-in: whether a player who comes back may see an ad.
class AdConditionGameResume {
public:
    static AdConditionGameResume* shared() {
        static AdConditionGameResume instance;
        return &instance;
    }

    /// It is the SDK that sends the player away.
    void pauseBySDK() { _isPausedBySDK = true; }
    void onResume() { _isPausedBySDK = false; }
    bool isResumeCanShow() const { return !_isPausedBySDK; }

private:
    bool _isPausedBySDK = false;
};

}  // namespace ad
