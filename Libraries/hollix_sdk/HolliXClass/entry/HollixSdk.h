#pragma once

#include <atomic>

class HollixDelegate;

/// The SDK's one door: its start, and what it must know of the application's life and of the player's levels. All of it
/// belongs to the main thread, but for `getHollixDelegate`.
class HollixSdk {
public:
    static HollixSdk* getInstance();

    /// Off, the SDK's loggers pass only errors. It comes before `init`.
    void setLogMode(bool on);
    bool isLogMode() const;

    /// Once. Where an ad network must start before consent, the second half waits for the delegate's consent tip. The
    /// delegate isn't owned.
    void init(HollixDelegate* delegate, int levelType, int userGroup);
    int getUserGroup() const { return _userGroup; }
    int getAdTestGroup() const { return _adTestGroup; }
    /// Null before `init`.
    HollixDelegate* getHollixDelegate() const;
    /// Asks the phone for it, unless it is known.
    void requestDeviceId();
    /// The start does this once.
    void requestConfigDataFromServer();

    // ---- The application's life

    void applicationDidEnterBackground();
    void applicationWillEnterForeground();
    void applicationDidBecomeActive();

    // ---- One attempt at a level, and one move in it

    void levelStart(int level);
    void levelEnd(int level, int result);
    void levelShootStart();
    void levelShootEnd();

    // ---- Privacy

    /// Whether the player's country grants a say in what ads may know.
    bool isPrivacySettingsButtonEnabled() const;
    void showGDPRPrivacySettings();
    void requestATTPermission();
    int getATTAuthorizationStatus() const;
    void jumpToAppSettings();

    // ---- Switches

    /// Whether the records of behaviour are sent.
    void setIsUserBehaviorData(bool on) { _isUserBehaviorData = on; }
    bool isUserBehaviorData() const { return _isUserBehaviorData; }
    /// Ads have no mode for debugging: this stores nothing, and the answer is that of the switch above.
    void setAdDebugMod(bool) {}
    bool isAdDebugMod() const { return _isUserBehaviorData; }

    // Both are fixed once `init` has begun.
    int _userGroup = 0;
    int _adTestGroup = 0;  ///< Drawn once from the groups of "app.txt"; 0 without any.

private:
    void _init(HollixDelegate* delegate, int levelType, int userGroup, int adTestGroup);
    void _initBaseComponents();
    void _addOnAskUpgradeTrigger();
    bool _needsAppLovinMAXPreInit() const;
    void _initGDPRAndRemaining();

    std::atomic<HollixDelegate*> _delegate = nullptr;
    int _levelType = 0;
    bool _isUserBehaviorData = false;
    bool _enteredBackground = false;
};
