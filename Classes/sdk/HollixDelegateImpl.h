#pragma once

#include "hollix_sdk/HolliXClass/entry/HollixDelegate.h"

/// The game takes no notice of ads: sounds and scenes pause by themselves.
class HollixDelegateImpl : public HollixDelegate {
public:
    static HollixDelegateImpl* getInstance();
    static void destoryInstance();

    void hollixInterstitialAdCallback(const std::string&) override {}
    void hollixInterstitialAdOpen() override {}
    void hollixInterstitialAdClose() override {}
    void bannerFirstShowCallback() override {}

private:
    static inline HollixDelegateImpl* _instance = nullptr;
};
