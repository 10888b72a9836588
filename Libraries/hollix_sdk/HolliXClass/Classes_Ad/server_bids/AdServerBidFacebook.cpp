/*
 * Gets Meta's token, makes the point, and handles the result and its notices. The first token that
 * comes is kept in the preloader, and later requests use it instead of asking the host. A won
 * result needs a price ratio, the markup and both addresses before the bid opens.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidFacebook.h"

#include "base/Clock.h"
#include "base/Texts.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidPreloader.h"

namespace ad {

namespace {

constexpr float TokenDelay = 0.1f;
constexpr char Phase[] = "auction";

// Names is indexed by the number of the format, so it must keep the order of AdShowType; a number
// beyond its end gives "Unknown".
const char* formatNameOf(AdShowType format) {
    constexpr const char* Names[] = {"banner", "interstitial", "rewarded_video"};
    return size_t(format) < std::size(Names) ? Names[size_t(format)] : "Unknown";
}

std::string& sharedToken() {
    return AdServerBidPreloader::getInstance()->_facebookBidderToken;
}

}  // namespace

void AdServerBidFacebook::requestToken() {
    // The token is copied now and used after the delay. Were it handed on at once, the preloader
    // could find no other token owed while it is still asking its bidders, and send the request
    // with this point alone.
    const auto take = [this, token = sharedToken()](float) {
        if (token.empty())
            AdServerBidder::requestToken();
        else
            gotServerBidToken(token);
    };
    const std::string job = "server_bid_got_token_finished_" + std::to_string(base::clock::wallMilliseconds());
    // The target is the pointer that the base destructor unschedules, so the job can't outlive the
    // bidder.
    engine::Scheduler::get().scheduleOnce(take, static_cast<AdServerBidder*>(this), job, TokenDelay);
}

void AdServerBidFacebook::_packagingPoint(const std::string& token) {
    if (sharedToken().empty()) sharedToken() = token;
    const AdShowType format = getAdShowType();
    const float floor = AdWorthUtils::getInstance()->getFacebookBoundPrice(_adapter->_adType, format, _adapter->_adId);
    handOn({{"placement_id", _adapter->_adId},
            {"ad_format", formatNameOf(format)},
            {"meta_bound_price", floor},
            {"repeated_request", isRepeatedRequest()}});
}

bool AdServerBidFacebook::_handleServerAuctionWin(float price, const json::Object& result) {
    _price = _lastPrice = price;
    const auto ratio = result.find("price_ratio");
    if (ratio == result.end()) return false;
    // Set before the bid opens, since the bid is ranked by it: a converted price of 5 with a ratio
    // of 0.8 counts as 4.
    _priceRatio = toFloat(ratio->second);
    if (!takeBid(result)) return false;
    enterPriceReady(price);
    return true;
}

void AdServerBidFacebook::notifyWin() {
    _state = AdBidderState::AUCTION_WIN;
    _notifySendHttp(_makeFacebookNotifyWinUrl(_price));
}

void AdServerBidFacebook::notifyLoss() {
    if (_state != AdBidderState::PRICE_READY) return;
    _state = AdBidderState::AUCTION_LOSS;
    _notifySendHttp(_makeFacebookNotifyLostUrl(_noticePrice));
}

std::string AdServerBidFacebook::_makeFacebookNotifyWinUrl(float price) {
    return fill(_winUrl, {{NOTIFY_AUCTION_PRICE_STR, toText(price)}, {NOTIFY_PHASE_STR, Phase}});
}

std::string AdServerBidFacebook::_makeFacebookNotifyLostUrl(float price) {
    return fill(_lossUrl, {{NOTIFY_AUCTION_LOSS_STR, LostToHigherBid},
                           {NOTIFY_AUCTION_PRICE_STR, toText(price)},
                           {NOTIFY_PHASE_STR, Phase}});
}

}  // namespace ad
