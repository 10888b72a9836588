#pragma once

#include <map>
#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"

namespace ad {

/// An ad unit's format, network and mode in one number, which the host, the statistics and the events know too. Any
/// other number counts as unknown.
enum class AdType : int {
    AdType_Interstitial_Admob = 100,
    AdType_Interstitial_Chartboost_Bid = 102,
    AdType_Interstitial_Applovin = 103,
    AdType_Interstitial_Vungle = 104,
    AdType_Interstitial_Unity = 105,
    AdType_Interstitial_IronSource = 107,
    AdType_Interstitial_Facebook_Bid = 109,
    AdType_Interstitial_Pangle = 111,
    AdType_Interstitial_Pangle_Bid = 112,
    AdType_Interstitial_Amazon_Bid = 113,
    AdType_Interstitial_Admob_Bid = 114,
    AdType_Interstitial_Inmobi_Bid = 115,
    AdType_Interstitial_Fyber = 116,
    AdType_Interstitial_Verve = 117,
    AdType_Interstitial_Bigo_Bid = 118,
    AdType_Interstitial_Admob_bidding_bind = 119,
    AdType_Interstitial_Applovin_MAX = 120,
    AdType_Interstitial_Applovin_MAX_Pool = 121,
    AdType_Interstitial_Mintegral_Bid = 122,

    AdType_Native_Hollix = 206,

    AdType_Video_Admob = 300,
    AdType_Video_Chartboost_Bid = 302,
    AdType_Video_Vungle = 304,
    AdType_Video_Unity = 305,
    AdType_Video_IronSource = 307,
    AdType_Video_Facebook_Bid = 309,
    AdType_Video_Pangle = 310,
    AdType_Video_Pangle_Bid = 311,
    AdType_Video_Admob_Bid = 314,
    AdType_Video_Inmobi_Bid = 315,
    AdType_Video_Fyber = 316,
    AdType_Video_Verve = 317,
    AdType_Video_Bigo_Bid = 318,
    AdType_Video_Admob_bidding_bind = 319,
    AdType_Video_Applovin_MAX = 320,
    AdType_Video_Applovin_MAX_Pool = 321,
    AdType_Video_Mintegral_Bid = 322,

    AdType_Banner_Admob = 400,
    AdType_Banner_Chartboost_Bid = 402,
    AdType_Banner_Facebook_Bid = 403,
    AdType_Banner_Smaato = 405,
    AdType_Banner_Pangle = 407,
    AdType_Banner_Pangle_Bid = 408,
    AdType_Banner_Amazon_Bid = 413,
    AdType_Banner_Admob_Bid = 414,
    AdType_Banner_Inmobi_Bid = 415,
    AdType_Banner_Fyber = 416,
    AdType_Banner_Verve = 417,
    AdType_Banner_Bigo_Bid = 418,
    AdType_Banner_Admob_bidding_bind = 419,
    AdType_Banner_Applovin_MAX = 420,
    AdType_Banner_Applovin_MAX_Pool = 421,
    AdType_Banner_Mintegral_Bid = 422,

    AdType_AppOpenAds_Admob = 500,

    AdType_Unknown = 999,
};

/// By the names above, as ad rules write them.
extern const std::map<std::string, AdType> kStringAdTypeMap;
/// The network's name in small letters. Mintegral's types have none.
extern const std::map<AdType, std::string> kAdTypePlatformNameMap;

AdShowType getAdShowTypeByAdType(AdType type);
std::string getAdshowTypeString(AdType type);
/// The host's code of the network; 999 without one.
int getAdPlatform(AdType type);

/// Unity's interstitial and the app-open ad don't count, though they are shown as interstitials.
bool isAdTypeIntersitialAd(AdType type);
bool isAdTypeVideoAd(AdType type);
bool isAdTypeBannerAd(AdType type);
bool isAdTypeFacebookAd(AdType type);
bool isAdTypeAdmobAd(AdType type);
bool isAdTypePangleAd(AdType type);
/// Whether it names a price of its own before it loads.
bool isAdBidder(AdType type);

}  // namespace ad
