#pragma once

class HollixDelegate;

/// The SDK's one door: its start, and what it must know of the application's life.
class HollixSdk {
public:
    static HollixSdk* getInstance();

    void setLogMode(int mode) {}
    /// The delegate isn't owned. Both groups are the player's own.
    void init(HollixDelegate* delegate, int groupA, int groupB);
    void requestDeviceId() {}

    void applicationDidEnterBackground() {}
    void applicationWillEnterForeground() {}
    void applicationDidBecomeActive() {}

    /// Whether the player's country grants a say in what ads may know.
    bool isPrivacySettingsButtonEnabled() const { return false; }
    void showGDPRPrivacySettings();
};
