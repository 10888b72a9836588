/*
 * Passes questions about the player on to two singletons, the country to `AdWorthUtils` and the
 * show times to `AdGlobalData`.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Player.h"

#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdGlobalData.h"

namespace ad::player {

std::string country() {
    return AdWorthUtils::getInstance()->getUserCountry();
}

std::optional<int64_t> millisecondsSinceLast(AdShowType format) {
    // Every format other than `Video`, a banner too, is answered from the interstitial's time.
    const AdGlobalData& times = *AdGlobalData::getInstance();
    return AdGlobalData::millisecondsSince(format == AdShowType::Video ? times._lastVideoShowTime
                                                                       : times._lastInterstitialShowTime);
}

}  // namespace ad::player
