#pragma once

#include <string>

#include "base/Ref.h"

namespace ad {

/// Hears of all that happens to ads. It records and sends none of it; only the country is kept.
class AdWorthLogSender : public base::Ref {
    using Text = const std::string&;

public:
    static AdWorthLogSender* getInstance();

    void onAdWorthCountryGot(Text country);
    void onAdSourceGot(Text api, Text channel, Text subChannel, Text creative, Text country, float price, Text extra) {}

    void onAppPause() {}
    void onAppResume() {}
    void onLevelStart(int level) {}

    void onAdLoadSuccessed(Text adKey) {}
    void onAdLoadFailed(Text adKey, bool failed, Text message) {}
    void onAdShouldShow_Banner() {}
    void onAdShouldShow_Interstitial() {}
    void onAdShow(Text adKey) {}
    void onAdClicked(Text adKey) {}
};

}  // namespace ad
