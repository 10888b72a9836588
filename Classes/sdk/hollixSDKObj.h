#pragma once

#include <functional>
#include <map>
#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/entry/HollixDelegate.h"
#include "json/Value.h"

/// The shell's one way into the SDK: ads, statistics of levels, letters and the store.
class hollixSDKObj {
public:
    using Callback = std::function<void()>;
    using ShowCallback = std::function<void(const ad::InterstitialShowResult&)>;
    using Details = std::map<std::string, json::Value>;

    static hollixSDKObj* getInstance();

    /// Starts the SDK. The delegate isn't owned.
    void initHollix(HollixDelegate* delegate, int groupA, int groupB);

    // ---- Ads

    bool isHaveAd() const { return false; }
    /// `done` hears when the interstitial is over, or that there was none.
    void showAD(const std::string& placement, const ShowCallback& done);
    void showADBefore(const ShowCallback& done) { showAD("Before", done); }
    void showADAfter(const ShowCallback& done) { showAD("After", done); }
    bool isHaveVideo(const std::string& placement);
    /// Calls exactly one of the two; the second at once while an earlier video has neither rewarded nor closed.
    void showVideo(const std::string& placement, const Callback& rewarded, const Callback& cancelled);
    /// Whether an ad of the maker's own games lies over the game, which runs on behind it.
    bool isHouseAdOpen() const;
    void bannerVisibleTrue();
    void bannerVisibleFalse();
    void resetOnResumePageShow() {}

    // ---- How levels go

    void levelStart(int group, int level);
    void levelFinish(int group, int level, int a, int b, int c, int d, int e, const std::string& text,
                     const Details& details);
    void levelFail(int group, int level, int a, int b, const std::string& text, const Details& details);
    void levelQuit(int group, int level, int a, int b, const std::string& text, const Details& details);
    void levelReplay(int group, int level, int a, int b, const std::string& text, const Details& details);
    void uploadScreenInfo(int group, int a, int state, const std::string& history, int lives, int seconds, int coins,
                          int b, int c, int d, int e, int f);
    void insertPropItemInfo(int source, int kind, int amount, int level, const std::map<int, int>& items, int a, int b);
    void setCustomIntByGT(int index, int value);
    void onANAEventPush(const std::string& event, const Details& details) {}

    // ---- The phone

    void showMyAppMarket();
    void sendFeedbackEmail();
};
