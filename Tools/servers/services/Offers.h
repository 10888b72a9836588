#pragma once

#include "json/Value.h"
#include "servers/Servers.h"

/// The bidding service and the house-ad service, and the content that makes a game ask them.
namespace servers {

/// The game's copy gets three server bidders and a pool of house ads on all pages of interstitials.
void addOffers(Servers& servers);

/// Where the build leaves the sample bids and the archives of the sample ads. Ends in "/".
std::string offersFolder();

inline constexpr char BidPattern[] = "/bids/*", NoticePattern[] = "/notice/*";

inline constexpr char HouseAdListPattern[] = "/newPush/www/wwwroot/gateway.php?act=106";
inline constexpr char HouseAdReportPattern[] = "/newPush/www/wwwroot/gateway.php?act=105";
inline constexpr char HouseAdTrackingPattern[] = "/adtrack/www/wwwroot/push/tracking.php";
inline constexpr char HouseAdArchivePattern[] = "/house_ads/*";

/// The items of the three sample ads, and the answer to a request for the list that holds any items.
json::List sampleHouseAds(const Servers& servers);
Reply houseAdList(const json::List& items);
/// What a request for the list or a report says.
json::Value houseAdRecord(const Request& request);

}  // namespace servers
