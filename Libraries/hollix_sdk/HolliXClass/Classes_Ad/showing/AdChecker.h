#pragma once

#include <cstdint>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdGlobalData.h"

namespace ad {

/// One condition for showing an ad, with its number.
class AdChecker : public engine::Ref {
public:
    bool init(int least) {
        _least = least;
        return true;
    }
    virtual bool check() = 0;

protected:
    int _least = 0;
};

/// The player has reached a level.
class AdLevelChecker : public AdChecker {
public:
    bool check() override;
};

/// It is a certain day since the first launch, or later. The first 24 hours are day 1.
class AdLaunchDayChecker : public AdChecker {
public:
    bool check() override;
};

/// So many seconds have passed since an ad.
class AdShowGapChecker : public AdChecker {
public:
    bool check() override;

protected:
    explicit AdShowGapChecker(int64_t AdGlobalData::*lastShow) : _lastShow(lastShow) {}

private:
    int64_t AdGlobalData::*_lastShow;
};

class AdInterstitialShowGapChecker : public AdShowGapChecker {
public:
    AdInterstitialShowGapChecker() : AdShowGapChecker(&AdGlobalData::_lastInterstitialShowTime) {}
};

class AdAnyAdShowGapChecker : public AdShowGapChecker {
public:
    AdAnyAdShowGapChecker() : AdShowGapChecker(&AdGlobalData::_lastAnyAdShowTime) {}
};

}  // namespace ad
