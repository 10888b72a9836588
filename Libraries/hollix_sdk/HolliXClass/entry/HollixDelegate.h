#pragma once

#include <functional>
#include <string>

/// What the SDK tells the game, and asks it.
class HollixDelegate {
public:
    virtual ~HollixDelegate() = default;

    virtual void hollixInterstitialAdCallback(const std::string& event) = 0;
    /// An interstitial or a rewarded video covers the game, and goes again.
    virtual void hollixInterstitialAdOpen() = 0;
    virtual void hollixInterstitialAdClose() = 0;
    virtual void bannerFirstShowCallback() = 0;

    /// The SDK's start waits until `goOn` is called.
    virtual void showGDPRAcceptTip(const std::function<void()>& goOn) {
        if (goOn) goOn();
    }
    virtual void attAuthorizationCallback(int status) {}
    /// Whether the SDK asks by itself for the right to track.
    virtual bool shouldAutoShowATT() { return true; }
};
