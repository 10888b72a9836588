#pragma once

#include <string>

#include "engine/values/Ref.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdType.h"

namespace ad {

/// Books each show of one unit exactly once. Where the network will say what it paid, that waits for up to 3 s.
class AdAdapterOnAdShowEvent : public engine::Ref {
public:
    AdAdapterOnAdShowEvent(std::string adKey, std::string adId, AdType type);
    ~AdAdapterOnAdShowEvent() override;

    void sdkCallbackOnAdShow();
    void sdkCallbackOnAdmobPaidEvent(float price);
    void onAdShowDelayRecordTimer(float dt);

private:
    /// Books the show that waits, if one does; without a price above 0, at the unit's known worth.
    void _recordTheAdShow(float price);

    std::string _adKey, _adId;
    AdType _adType;
    bool _isWaiting = false;
};

}  // namespace ad
