#pragma once

#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdUtilsFullScreen.h"

namespace ad {

/// Shows a video for a reward.
class AdUtilsVideo : public AdVideoShowListener, public AdUtilsFullScreen {
public:
    AdUtilsVideo() : AdUtilsFullScreen(AdShowType::Video) {}

    /// Where none is ready, this asks for a cycle.
    virtual bool hasVideo(std::string page);
    /// `closed` comes in any case: after `rewarded`, without it, or inside the call when there is no video. But a
    /// request during another video hears nothing at all. Either callback may ask for the next.
    virtual void showVideo(std::string page, const Callback& rewarded, const Callback& closed);
    /// The running request will hear nothing more.
    virtual void cancelVideoCallback() { _rewardCallback = _closeCallback = nullptr; }

    void onVideoAdShown(AdAdapter* adapter) override;
    void onVideoAdRewardGot(AdAdapter* adapter) override;
    void onVideoAdRewardCanceled(AdAdapter* adapter) override;
    void onVideoAdClosed(AdAdapter* adapter) override;
    void onVideoAdClicked(AdAdapter* adapter) override;

private:
    void _showVideo(const AdPage& page);
    void endWith(Callback& callback);

    Callback _rewardCallback, _closeCallback;
};

}  // namespace ad
