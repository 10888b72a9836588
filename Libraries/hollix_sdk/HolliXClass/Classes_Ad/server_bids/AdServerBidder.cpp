/*
 * Takes a bidder from token to price and on to its notices. generateBidToken starts a wait that a
 * token, a failure or the time-out ends, and a point, possibly empty, goes to the callback through
 * handOn. Later onGotResponseResult reads the service's answer and calls the subclass's win
 * handler, which opens the bid with enterPriceReady. The state and the two token flags decide
 * whether a new token may be asked for.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidder.h"

#include <cfloat>

#include "base/Texts.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/bridge/AdPlatformUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidPreloader.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "net/HttpClient.h"

namespace ad {

namespace {

constexpr char TokenTimeOutJob[] = "server_bid_token_time_out";
// 15 s is less than the 20 s between rounds, so a token asked for at one tick is settled before
// the next.
constexpr float TokenSeconds = 15, LoadSeconds = 30;

json::Object describe(const AdAdapter& unit, float price, const std::string& prefix = "") {
    return {{prefix + "ad_id", unit._adId}, {prefix + "ad_type", int(unit._adType)}, {prefix + "price", price}};
}

void sendEvent(const std::string& name, json::Object properties) {
    vornAnalytics::VornGoogleAnalytics::getInstance()->_onVornANACustomEvent(name, std::move(properties));
}

}  // namespace

// The preloader also searches this map by number, so no two formats may share one.
const std::map<AdShowType, int> kShowType2GbType = {
    {AdShowType::Banner, 4}, {AdShowType::Interstitial, 1}, {AdShowType::Video, 3}, {AdShowType::Unknown, 999}};

AdServerBidder::~AdServerBidder() {
    // The jobs hold a bare pointer to this bidder and must not fire once it is gone.
    engine::Scheduler::get().unscheduleAll(this);
}

// ---- The token

bool AdServerBidder::_isCanGetToken() const {
    using enum AdBidderState;
    // AUCTION_LOSS is not among them, so a bidder that has lost may ask again.
    constexpr AdBidderState Taken[] = {PRICE_READY, AUCTION_WIN, PRELOADING_AD, AD_READY, HANG_UP};
    return !std::ranges::count(Taken, _state) && !_isRequestingToken && !_isGotToken;
}

void AdServerBidder::generateBidToken(RequestTiming timing, TokenCallback callback) {
    if (!_isCanGetToken()) return;
    // Flag, callback and timer are set before the asking, because gotServerBidToken drops a token
    // while the flag is down.
    _isRequestingToken = true;
    _tokenCallback = std::move(callback);
    _requestTiming = timing;
    engine::Scheduler::get().scheduleOnce([this](float) { getServerBidTokenFailed(); }, this, TokenTimeOutJob,
                                          TokenSeconds);
    requestToken();
}

void AdServerBidder::requestToken() {
    AdPlatformUtils::notifyAddRequestTiming(_adapter->_adId, int(getAdShowType()));
}

void AdServerBidder::gotServerBidToken(const std::string& token) {
    if (!_isRequestingToken) return;
    // Must come before the point is made: handOn leads to the preloader's check, which would
    // otherwise still count this token as owed and hold back the request.
    endTokenRequest(true);
    _packagingPoint(token);
}

void AdServerBidder::getServerBidTokenFailed() {
    endTokenRequest(false);
    // The empty point tells the preloader that this token is no longer owed.
    handOn({});
}

void AdServerBidder::endTokenRequest(bool isGot) {
    engine::Scheduler::get().unschedule(this, TokenTimeOutJob);
    _isRequestingToken = false;
    _isGotToken = isGot;
}

void AdServerBidder::handOn(json::Object point) {
    // The callback is taken out before it is called, so a later failure finds nobody to tell.
    if (const TokenCallback callback = std::exchange(_tokenCallback, nullptr)) callback(getPlatform(), point);
}

bool AdServerBidder::isRepeatedRequest() const {
    return !AdServerBidPreloader::getInstance()->isFirstSendAfterShowAd(getAdShowType());
}

// ---- The result

bool AdServerBidder::onGotResponseResult(const json::Object& result) {
    // A result without a status counts as a win, and one without a price as a bid of 0. A word
    // other than the three below changes nothing and gives false.
    const auto status = result.find("status"), bid = result.find("bid_price");
    const std::string_view word = status == result.end() ? std::string_view("win") : status->second.asText();
    const float price = bid == result.end() ? 0 : toFloat(bid->second);
    if (word == "lose") _handleServerAuctionLoss(price);
    if (word == "no_fill") _handleServerNoFill();
    return word == "win" && _handleServerAuctionWin(price, result);
}

void AdServerBidder::_handleServerAuctionLoss(float price) {
    setStatisticPrice(price);
    updateAdFlowState(AdFlowLogState::PriceRequested);
    updateAdFlowState(AdFlowLogState::PriceReady);
    AdFlowLogHandle::share(getAdShowType())->addServerBidLossAuctionResult(_adapter, price);
}

bool AdServerBidder::takeBid(const json::Object& result) {
    for (const auto& [name, text] :
         {std::pair{"bid_adm", &_bidMarkup}, std::pair{"bid_nurl", &_winUrl}, std::pair{"bid_lurl", &_lossUrl}}) {
        const auto member = result.find(name);
        if (member == result.end()) return false;
        *text = member->second.asText();
    }
    return true;
}

void AdServerBidder::enterPriceReady(float price) {
    setStatisticPrice(price);
    _state = AdBidderState::PRICE_READY;
    updateAdFlowState(AdFlowLogState::PriceReady);
}

float AdServerBidder::toFloat(const json::Value& number) {
    // NaN fails the comparison and 1e39 exceeds FLT_MAX, so both give 0; converting the latter to
    // float would be undefined.
    return std::abs(number.asNumber()) <= FLT_MAX ? float(number.asNumber()) : 0;
}

void AdServerBidder::auctionWin(float secondPrice) {
    AdBidder::auctionWin(secondPrice);
    _sendTestFirebaseEventAuctionWin();
}

void AdServerBidder::preloadAd(AdPreloadListener* listener) {
    beginPreload(listener, LoadSeconds);
    _adapter->preload(this, _bidMarkup);
}

// ---- Notices and events

std::string AdServerBidder::fill(std::string& address, Macros macros) {
    // A macro that the address lacks is skipped. "p=${AUCTION_PRICE}" filled with 1.5 becomes
    // "p=1.500000", and stays so, as the macro is then gone.
    for (const auto& [macro, value] : macros)
        if (const size_t place = address.find(macro); place != address.npos)
            address.replace(place, macro.size(), value);
    return address;
}

std::string AdServerBidder::toText(float price) {
    return base::format("%f", price);
}

void AdServerBidder::_notifySendHttp(std::string address) {
    if (!address.empty()) net::HttpClient::send({.url = std::move(address)});
}

void AdServerBidder::_sendTestFirebaseEventAuctionWin() const {
    sendEvent("ABBiddingSuccess", describe(*_adapter, _statisticPrice));
}

void AdServerBidder::_sendTestFirebaseEventAuctionLost(const AdBiddable& winner) const {
    json::Object properties = describe(*_adapter, _statisticPrice);
    // The prefix keeps the two units apart, as in "winner_price" beside "price". A winner without
    // an adapter leaves only the loser's members.
    if (winner._adapter) properties.merge(describe(*winner._adapter, winner.getStatisticPrice(), "winner_"));
    sendEvent("ABBiddingFailure", std::move(properties));
}

}  // namespace ad
