/*
 * Builds Google's point from a token, and handles the result and its notices. The token travels
 * inside the point, next to the ad id and the reason for the round. A won result must bring the
 * markup and both addresses before the bid opens, and an open bid can then be told of a loss.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidGoogle.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/GBidRequestIdentifierGenerator.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad {

void AdServerBidGoogle::_packagingPoint(const std::string& token) {
    const AdShowType format = getAdShowType();
    json::Object impression{{"tagid", _adapter->_adId}};
    // Only a banner states a size; the other formats are told by "ad_type" alone.
    if (format == AdShowType::Banner) impression["banner"] = json::Object{{"w", 320}, {"h", 50}};
    handOn({{"points_index", 0},
            {"isReuseInPool", true},
            {"id", GBidRequestIdentifierGenerator::generateIdentifier(format)},
            {"ad_type", kShowType2GbType.at(format)},
            {"ext", json::Object{{"gdem_signals", token}}},
            {"imp", json::List{std::move(impression)}},
            {"test", 0},
            {"timestamp_gen", HollixTool::getCurTimeSec()},
            {"timing", int(_requestTiming)},
            {"repeated_request", isRepeatedRequest()}});
}

bool AdServerBidGoogle::_handleServerAuctionWin(float price, const json::Object& result) {
    _price = _lastPrice = price;
    // A result that lacks a member ends here: the price is noted, but the bid doesn't open.
    if (!takeBid(result)) return false;
    updateAdFlowState(AdFlowLogState::PriceRequested);
    enterPriceReady(price);
    return true;
}

void AdServerBidGoogle::notifyWin() {
    _state = AdBidderState::AUCTION_WIN;
    // The winner is told the notice price, where Meta's bidder sends its own bid.
    _notifySendHttp(_makeAdmobNotifyWinUrl(_noticePrice));
}

void AdServerBidGoogle::notifyLoss() {
    if (_state != AdBidderState::PRICE_READY) return;
    _state = AdBidderState::AUCTION_LOSS;
    _notifySendHttp(_makeAdmobNotifyLostUrl(_noticePrice));
}

std::string AdServerBidGoogle::_makeAdmobNotifyWinUrl(float price) {
    return fill(_winUrl, {{NOTIFY_AUCTION_MIN_TO_WIN_STR, toText(price)}});
}

std::string AdServerBidGoogle::_makeAdmobNotifyLostUrl(float price) {
    return fill(_lossUrl, {{NOTIFY_AUCTION_LOSS_STR, LostToHigherBid}, {NOTIFY_AUCTION_PRICE_STR, toText(price)}});
}

}  // namespace ad
