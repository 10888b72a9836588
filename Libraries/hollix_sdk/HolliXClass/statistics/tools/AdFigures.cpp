/*
 * Flattens the ad counters into one list of whole numbers and passes on the country for ad prices.
 * adFigures asks AdWorthStatistic anew at each call, by network, by format, by both and in total,
 * and keeps nothing itself.
 */
#include "hollix_sdk/HolliXClass/statistics/tools/AdFigures.h"

#include "hollix_sdk/HolliXClass/AdWorth/AdWorthStatistic.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"

namespace hollix::statistics {

// A figure has no name but its place, so the order must stay. Shows come before their worth,
// except in the four adShow_Max figures. With an entry too few this still compiles and ends in a
// 0.
std::array<int, 24> adFigures() {
    using enum ad::AdShowType;
    const ad::AdWorthStatistic& ads = *ad::AdWorthStatistic::getInstance();
    // Picks the adWorth overload by its arguments; a worth of 0.0125 becomes 12.
    const auto worth = [&](auto... which) { return thousandths(ads.adWorth(which...)); };
    // clang-format off
    return {
        ads.adShow("hollix"),                     worth("hollix"),
        ads.adShow_Max(Interstitial, "admob"),    ads.adShow_Max(Video, "admob"),
        ads.adShow_Max(Interstitial, "facebook"), ads.adShow_Max(Video, "facebook"),
        ads.adShow(Interstitial, "facebook"),     worth(Interstitial, "facebook"),
        ads.adShow(Video, "facebook"),            worth(Video, "facebook"),
        ads.adShow(Banner, "admob"),              worth(Banner, "admob"),
        ads.adShow(Interstitial, "admob"),        worth(Interstitial, "admob"),
        ads.adShow(Video, "admob"),               worth(Video, "admob"),
        ads.adShow(Banner),                       worth(Banner),
        ads.adShow(Interstitial),                 worth(Interstitial),
        ads.adShow(Video),                        worth(Video),
        ads.adShow_All(),                         thousandths(ads.adWorth_All()),
    };
    // clang-format on
}

std::string adWorthCountry() {
    return ad::AdWorthUtils::getInstance()->getUserCountry();
}

}  // namespace hollix::statistics
