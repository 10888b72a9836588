// How `AdWorthUtils` books a show.

#include "base/Log.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthStatistic.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/Services.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad {

using namespace worth;

namespace {

float soundPrice(const std::string& adKey, float price) {
    if (std::isfinite(price) && price >= 0) return price;
    base::log::warning(LogTag, "%s was shown at %g, and is booked at 0", adKey.c_str(), price);
    return 0;
}

}  // namespace

void AdWorthUtils::hasDisplayPlacement(Text adKey, AdType adType, Text adTypeName) {
    hasDisplayPlacementWithPrice(adKey, adType, adTypeName, getEcpmForAdKey(adKey));
}

void AdWorthUtils::hasDisplayPlacementWithPrice(Text adKey, AdType adType, Text adTypeName, float price) {
    price = soundPrice(adKey, price);
    AdWorthDataUtils::getInstance()->addUserTotalAdWorthForAdType(adKey, price);

    HollixAdStatistics::getInstance()->recordAdShow(adKey, false, price);
    if (const AdIdInfo* unit = AdWorthStatistic::getInstance()->getAdIdInfo(adKey))
        HollixUserData::getInstance()->incrementLaunchAdShowCount(int(unit->showType));
    event::AdWorthEventDataUtils::getInstance()->addAdShowInfoInMins(adType, price);
}

}  // namespace ad
