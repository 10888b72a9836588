// How `AdWorthUtils` books a show.

#include "base/Log.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthStatistic.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/Services.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapterFactory.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidderFactory.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad {

using namespace worth;

namespace {

/// Adjust hears nothing of these from us.
constexpr std::string_view MaxTypeNames[] = {
    "AdType_Video_Applovin_MAX",      "AdType_Banner_Applovin_MAX",      "AdType_Interstitial_Applovin_MAX",
    "AdType_Video_Applovin_MAX_Pool", "AdType_Banner_Applovin_MAX_Pool", "AdType_Interstitial_Applovin_MAX_Pool",
};

// A NaN or an infinity would spoil the stored sums for good, since nothing added later brings them
// back to a number. The show itself is still booked, only without worth.
float soundPrice(const std::string& adKey, float price) {
    if (std::isfinite(price) && price >= 0) return price;
    base::log::warning(LogTag, "%s was shown at %g, and is booked at 0", adKey.c_str(), price);
    return 0;
}

}  // namespace

// For callers that were told no price by the network: the one known for the unit now is booked.
void AdWorthUtils::hasDisplayPlacement(Text adKey, AdType adType, Text adTypeName) {
    hasDisplayPlacementWithPrice(adKey, adType, adTypeName, getEcpmForAdKey(adKey));
}

// Books one show everywhere. The price is put right first, so that all that follows, sums,
// statistics and reports, gets the same figure. Nothing here recognizes a repeated call, so it has
// to be made once for each show.
void AdWorthUtils::hasDisplayPlacementWithPrice(Text adKey, AdType adType, Text adTypeName, float price) {
    price = soundPrice(adKey, price);
    AdWorthDataUtils::getInstance()->addUserTotalAdWorthForAdType(adKey, price);

    const std::string timing = getAdShowTimingString(adKey);
    const AdBidder* bidder = AdBidderFactory::getInstance()->getBidder(adKey);
    // Only a bidder for a Facebook ad that holds an encoded price is reported this way. A unit
    // without a bidder stops at the first test, and the adapter is tested before its type is read.
    if (bidder && bidder->_adapter && isAdTypeFacebookAd(bidder->_adapter->_adType) && !bidder->_encodedPrice.empty())
        _sendFacebookEncrptedCPMToVornServer(bidder->_encodedPrice);

    HollixAdStatistics::getInstance()->recordAdShow(adKey, bidder != nullptr, price);
    // The count for this launch goes by the declared format, so a unit that was never declared is
    // left out of it, though the sums above include it.
    if (const AdIdInfo* unit = AdWorthStatistic::getInstance()->getAdIdInfo(adKey))
        HollixUserData::getInstance()->incrementLaunchAdShowCount(int(unit->showType));
    event::AdWorthEventDataUtils::getInstance()->addAdShowInfoInMins(adType, price);

    auto& hub = *vornAnalytics::VornGoogleAnalytics::getInstance();
    hub.onAdShow(adKey, price, adType, adTypeName, timing, valueOf(_networkInfo, adKey));
    hub.setPrice(price);
    _sendFirebaseGoogleAROTestEvent(adKey, adType, price, timing);
    // The name must match an entry in full. For other types the network's name is looked up, and
    // `adTypeName` itself stands in where the map has none.
    if (std::ranges::count(MaxTypeNames, adTypeName) == 0)
        HollixPlatform::sendAdjustAdRevenue(price, valueOf(kAdTypePlatformNameMap, adType, adTypeName), adKey, "");
}

// The declared format comes first, and a bidder is asked only where that is unknown. House ads are
// not excluded here, so they get a placement like other units. The pages are those showing at the
// moment of the call, so asking later may give another name.
std::string AdWorthUtils::getAdShowTimingString(Text adKey) const {
    auto type = AdShowType(AdWorthStatistic::getInstance()->adInterstitialAdWorthType(adKey, false));
    if (const AdBidder* bidder = AdBidderFactory::getInstance()->getBidder(adKey);
        bidder && type == AdShowType::Unknown)
        type = bidder->getAdShowType();
    switch (type) {
        case AdShowType::Video:
            return AdUtils::shared()->getVideoUtils()->getCurrentShowingPageName();
        case AdShowType::Interstitial:
            return AdUtils::shared()->getInterstitialUtils()->getCurrentShowingPageName();
        case AdShowType::Banner:
            return "banner";
        default:
            return "Unknown";
    }
}

// The encoded price is passed on as it is, as text, and is not turned into a number here. The
// package name tells which app the record belongs to.
void AdWorthUtils::_sendFacebookEncrptedCPMToVornServer(Text encryptedCpm) {
    const json::Object record{{"uuid", HollixUserData::getRandomUUID()},
                              {"cpm", encryptedCpm},
                              {"local_time", int32_t(HollixTool::getCurTimeSec())},
                              {"pkg", HollixPlatform::getPackageName()}};
    postToLog(json::Value(record).toText(json::Spacing::Blanks));
}

// A unit without an adapter is reported too, with an empty platform.
void AdWorthUtils::_sendFirebaseGoogleAROTestEvent(Text adKey, AdType adType, float price, Text timing) {
    const AdAdapter* unit = AdAdapterFactory::getInstance()->getAdapter(adKey);
    HollixPlatform::sendFirebaseOnAdShowEvent(unit ? unit->_platform : "", getAdshowTypeString(adType), timing, price);
}

}  // namespace ad
