/*
 * Answers what an ad type is: its format, its network, the host's code for that network and
 * whether it bids. All of it comes from one table with a row for each type, which factsOf searches
 * and from which the two maps are built at startup. A new type needs a row at its place in the
 * order, and then the maps and the questions below know it. A type without a row is treated as
 * AdType_Unknown.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/AdType.h"

#include <algorithm>

namespace ad {

namespace {

using enum AdShowType;
using enum AdType;

// clang-format off
/// The host's codes of the networks.
enum Code {
    // Several types share a code, and networks without one get NoCode. "applovin" has both: its
    // MAX types carry 20, the others 999. The enum is unscoped, so a code turns into the int that
    // getAdPlatform returns.
    Admob = 0, Chartboost = 2, Unity = 5, IronSource = 7, Facebook = 9, Smaato = 11, Pangle = 12, Amazon = 13,
    Inmobi = 15, Fyber = 16, Verve = 17, Bigo = 18, Max = 20, Mintegral = 22, NoCode = 999,
};

// One row of the table, and all that is known here about a type.
struct Facts {
    AdType type;
    const char* name;
    AdShowType format;
    // Null where a type has no network name; such a type is left out of kAdTypePlatformNameMap.
    const char* network;
    Code code;
    // Whether the type takes part as a bidder. The name doesn't settle it: Applovin_MAX bids
    // without "Bid" in its name, while Admob_bidding_bind doesn't bid.
    bool bids;
};

// Writes the enumerator and its own spelling as text, so the two can't drift apart. Renaming an
// enumerator therefore also changes the key in kStringAdTypeMap.
#define NAMED(type) type, #type
/// In ascending order.
constexpr Facts Types[] = {
    {NAMED(AdType_Interstitial_Admob),              Interstitial, "admob",      Admob,      false},
    {NAMED(AdType_Interstitial_Chartboost_Bid),     Interstitial, "chartboost", Chartboost, true},
    {NAMED(AdType_Interstitial_Applovin),           Interstitial, "applovin",   NoCode,     false},
    {NAMED(AdType_Interstitial_Vungle),             Interstitial, "vungle",     NoCode,     false},
    {NAMED(AdType_Interstitial_Unity),              Interstitial, "unity",      Unity,      false},
    {NAMED(AdType_Interstitial_IronSource),         Interstitial, "ironsource", IronSource, false},
    {NAMED(AdType_Interstitial_Facebook_Bid),       Interstitial, "facebook",   Facebook,   true},
    {NAMED(AdType_Interstitial_Pangle),             Interstitial, "pangle",     Pangle,     false},
    {NAMED(AdType_Interstitial_Pangle_Bid),         Interstitial, "pangle",     Pangle,     true},
    {NAMED(AdType_Interstitial_Amazon_Bid),         Interstitial, "amazon",     Amazon,     true},
    {NAMED(AdType_Interstitial_Admob_Bid),          Interstitial, "admob",      Admob,      true},
    {NAMED(AdType_Interstitial_Inmobi_Bid),         Interstitial, "inmobi",     Inmobi,     true},
    {NAMED(AdType_Interstitial_Fyber),              Interstitial, "fyber",      Fyber,      false},
    {NAMED(AdType_Interstitial_Verve),              Interstitial, "verve",      Verve,      false},
    {NAMED(AdType_Interstitial_Bigo_Bid),           Interstitial, "bigo",       Bigo,       true},
    {NAMED(AdType_Interstitial_Admob_bidding_bind), Interstitial, "admob",      Admob,      false},
    {NAMED(AdType_Interstitial_Applovin_MAX),       Interstitial, "applovin",   Max,        true},
    {NAMED(AdType_Interstitial_Applovin_MAX_Pool),  Interstitial, "applovin",   Max,        false},
    {NAMED(AdType_Interstitial_Mintegral_Bid),      Interstitial, nullptr,      Mintegral,  true},
    {NAMED(AdType_Native_Hollix),                   Interstitial, "hollix",     NoCode,     false},
    {NAMED(AdType_Video_Admob),                     Video,        "admob",      Admob,      false},
    {NAMED(AdType_Video_Chartboost_Bid),            Video,        "chartboost", Chartboost, true},
    {NAMED(AdType_Video_Vungle),                    Video,        "vungle",     NoCode,     false},
    {NAMED(AdType_Video_Unity),                     Video,        "unity",      Unity,      false},
    {NAMED(AdType_Video_IronSource),                Video,        "ironsource", IronSource, false},
    {NAMED(AdType_Video_Facebook_Bid),              Video,        "facebook",   Facebook,   true},
    {NAMED(AdType_Video_Pangle),                    Video,        "pangle",     Pangle,     false},
    {NAMED(AdType_Video_Pangle_Bid),                Video,        "pangle",     Pangle,     true},
    {NAMED(AdType_Video_Admob_Bid),                 Video,        "admob",      Admob,      true},
    {NAMED(AdType_Video_Inmobi_Bid),                Video,        "inmobi",     Inmobi,     true},
    {NAMED(AdType_Video_Fyber),                     Video,        "fyber",      Fyber,      false},
    {NAMED(AdType_Video_Verve),                     Video,        "verve",      Verve,      false},
    {NAMED(AdType_Video_Bigo_Bid),                  Video,        "bigo",       Bigo,       true},
    {NAMED(AdType_Video_Admob_bidding_bind),        Video,        "admob",      Admob,      false},
    {NAMED(AdType_Video_Applovin_MAX),              Video,        "applovin",   Max,        true},
    {NAMED(AdType_Video_Applovin_MAX_Pool),         Video,        "applovin",   Max,        false},
    {NAMED(AdType_Video_Mintegral_Bid),             Video,        nullptr,      Mintegral,  true},
    {NAMED(AdType_Banner_Admob),                    Banner,       "admob",      Admob,      false},
    {NAMED(AdType_Banner_Chartboost_Bid),           Banner,       "chartboost", Chartboost, true},
    {NAMED(AdType_Banner_Facebook_Bid),             Banner,       "facebook",   Facebook,   true},
    {NAMED(AdType_Banner_Smaato),                   Banner,       "smaato",     Smaato,     false},
    {NAMED(AdType_Banner_Pangle),                   Banner,       "pangle",     Pangle,     false},
    {NAMED(AdType_Banner_Pangle_Bid),               Banner,       "pangle",     Pangle,     true},
    {NAMED(AdType_Banner_Amazon_Bid),               Banner,       "amazon",     Amazon,     true},
    {NAMED(AdType_Banner_Admob_Bid),                Banner,       "admob",      Admob,      true},
    {NAMED(AdType_Banner_Inmobi_Bid),               Banner,       "inmobi",     Inmobi,     true},
    {NAMED(AdType_Banner_Fyber),                    Banner,       "fyber",      Fyber,      false},
    {NAMED(AdType_Banner_Verve),                    Banner,       "verve",      Verve,      false},
    {NAMED(AdType_Banner_Bigo_Bid),                 Banner,       "bigo",       Bigo,       true},
    {NAMED(AdType_Banner_Admob_bidding_bind),       Banner,       "admob",      Admob,      false},
    {NAMED(AdType_Banner_Applovin_MAX),             Banner,       "applovin",   Max,        true},
    {NAMED(AdType_Banner_Applovin_MAX_Pool),        Banner,       "applovin",   Max,        false},
    {NAMED(AdType_Banner_Mintegral_Bid),            Banner,       nullptr,      Mintegral,  true},
    {NAMED(AdType_AppOpenAds_Admob),                Interstitial, "admob",      Admob,      false},
    {NAMED(AdType_Unknown),                         Unknown,      "unknown",    NoCode,     false},
};
#undef NAMED
// clang-format on

const Facts& factsOf(AdType type) {
    // A binary search, which is why the rows must ascend by the enumerators' values: a row out of
    // place may not be found. It stops at the first row that isn't less than the type, so the type
    // must still be compared, and the end must be ruled out before that. The fallback is the last
    // row, which has to remain AdType_Unknown: format Unknown, code 999, no bidder.
    const Facts* found = std::ranges::lower_bound(Types, type, {}, &Facts::type);
    return found != std::end(Types) && found->type == type ? *found : *std::rbegin(Types);
}

}  // namespace

// Holds every row, AdType_Unknown included, under the enumerator's spelling. The table is a
// constant and ready before this runs, but the map itself is filled during startup, so
// initializers in other source files can't rely on it.
const std::map<std::string, AdType> kStringAdTypeMap = [] {
    std::map<std::string, AdType> types;
    for (const Facts& facts : Types) types[facts.name] = facts.type;
    return types;
}();

// The three Mintegral types have no entry, so a lookup must allow for a miss. Several types share
// a network, as AdType_Video_Pangle and AdType_Video_Pangle_Bid both give "pangle", so a name
// doesn't lead back to one type.
const std::map<AdType, std::string> kAdTypePlatformNameMap = [] {
    std::map<AdType, std::string> names;
    for (const Facts& facts : Types)
        if (facts.network) names[facts.type] = facts.network;
    return names;
}();

// Native and app open ads count as Interstitial here.
AdShowType getAdShowTypeByAdType(AdType type) {
    return factsOf(type).format;
}

// Goes by way of the format, so it gives "banner", "inter", "video" or "unknown" and never the
// type's own name.
std::string getAdshowTypeString(AdType type) {
    return getAdshowTypeString(getAdShowTypeByAdType(type));
}

// AdType_Banner_Pangle and AdType_Banner_Pangle_Bid both give 12; AdType_Video_Vungle gives 999,
// and so does a type without a row.
int getAdPlatform(AdType type) {
    return factsOf(type).code;
}

// Narrower than the format: Unity's interstitial and Admob's app open ad have the format
// Interstitial but are answered with false. Code that needs the format alone has to ask
// getAdShowTypeByAdType.
bool isAdTypeIntersitialAd(AdType type) {
    return factsOf(type).format == Interstitial && type != AdType_Interstitial_Unity && type != AdType_AppOpenAds_Admob;
}

// Goes by the format without exceptions, so Unity's video counts although its interstitial doesn't
// count above.
bool isAdTypeVideoAd(AdType type) {
    return factsOf(type).format == Video;
}

bool isAdTypeBannerAd(AdType type) {
    return factsOf(type).format == Banner;
}

// Compares the code, so it covers all formats of the network.
bool isAdTypeFacebookAd(AdType type) {
    return factsOf(type).code == Facebook;
}

// Admob's code is 0, so a type without a row must not end up with 0; NoCode sees to that. Bidding,
// bound and app open types count as well.
bool isAdTypeAdmobAd(AdType type) {
    return factsOf(type).code == Admob;
}

// True for the types with and without a bid, which share the code 12.
bool isAdTypePangleAd(AdType type) {
    return factsOf(type).code == Pangle;
}

// For one network the answer can differ by type: AdType_Video_Applovin_MAX bids,
// AdType_Video_Applovin_MAX_Pool doesn't. Unknown types never bid.
bool isAdBidder(AdType type) {
    return factsOf(type).bids;
}

}  // namespace ad
