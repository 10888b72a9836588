#pragma once

#include <atomic>

#include "hollix_sdk/HolliXClass/HollixAd/HollixAd.h"

/// A catalogue whose entries take turns, from the first one at each launch.
class HollixInterstitialAd : public HollixAd {
public:
    using HollixAd::HollixAd;

    /// The files of the entry whose turn it is; one that can't be shown loses its turn. Null when none can be. From any
    /// thread.
    json::Value getValidAdResData();
    int getCurShowAdIndex() const { return _curShowAdIndex; }

    void showAd() { HollixAd::showAd(_curShowAdIndex); }
    void clickAd() { HollixAd::clickAd(_curShowAdIndex); }
    /// It is the next one's turn.
    void closeAd() override { moveOn(_curShowAdIndex); }

private:
    int moveOn(int from);

    std::atomic<int> _curShowAdIndex = 0;
};
