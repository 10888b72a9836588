/*
 * Makes Amazon's point from ad id, slot size and token, and opens a won bid on its price alone,
 * without asking for markup or notice addresses.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidAmazon.h"

namespace ad {

namespace {

// A video has no size here and goes out as "Unknown".
const char* slotSizeOf(AdShowType format) {
    if (format == AdShowType::Banner) return "320x50";
    return format == AdShowType::Interstitial ? "Interstitial" : "Unknown";
}

}  // namespace

void AdServerBidAmazon::_packagingPoint(const std::string& token) {
    handOn({{"placement_id", _adapter->_adId},
            {"slot_size", slotSizeOf(getAdShowType())},
            {"encoded_price_points", token}});
}

bool AdServerBidAmazon::_handleServerAuctionWin(float price, const json::Object&) {
    _price = _lastPrice = price;
    enterPriceReady(price);
    return true;
}

}  // namespace ad
