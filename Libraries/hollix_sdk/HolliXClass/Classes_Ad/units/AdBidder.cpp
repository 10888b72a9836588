// A bidder's way from the price to a loaded ad. Its shows are in AdBidderShow.cpp.

#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidder.h"

#include <utility>

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/bridge/AdPlatformUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPreloader.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"

namespace ad {

using enum AdBidderState;
using engine::Scheduler;
using vornAnalytics::VornGoogleAnalytics;

namespace {

constexpr char PriceKey[] = "price time-out", PreloadKey[] = "preload time-out", HangUpKey[] = "hang-up";
// A price and a load started by `preloadAd()` get 40 s each; after that, a late answer is awaited
// for another 100 s.
constexpr float TimeOutSeconds = 40, HangUpSeconds = 100;

}  // namespace

AdBidder::~AdBidder() {
    // The timers' jobs hold a bare `this`, so none may outlive the bidder.
    Scheduler::get().unscheduleAll(this);
}

std::string AdBidder::getStateString() const {
    // Indexed by the state's number, so the order must follow the enum. A number outside the table
    // gives an empty text.
    static constexpr const char* Labels[] = {"",
                                             "INIT",
                                             "REQUETING_PRICE",
                                             "PRICE_READY",
                                             "AUCTION_WIN",
                                             "AUCTION_LOSS",
                                             "PRELOADING_AD",
                                             "AD_READY",
                                             "PRELOAD_ERROR",
                                             "REQUEST_PRICE_ERROR",
                                             "HANG_UP"};
    return size_t(_state) < std::size(Labels) ? Labels[size_t(_state)] : "";
}

// ---- The price

bool AdBidder::isCanRequestPrice() {
    return _state == INIT || _state == AUCTION_LOSS || _state == PRELOAD_ERROR || _state == REQUEST_PRICE_ERROR;
}

void AdBidder::requestPrice(std::function<void()> answered) {
    // A refused request drops `answered` without calling it, so a caller that counts on an answer
    // must ask `isCanRequestPrice()` first.
    if (!isCanRequestPrice()) return;
    _noticePrice = _statisticPrice = 0;
    // The time, the callback, the state and the timer are all in place before the host is asked,
    // so that even an immediate answer finds them.
    _requestPriceTime = base::clock::Moment::now();
    _priceCallback = std::move(answered);
    _state = REQUETING_PRICE;
    startTimer(PriceKey, TimeOutSeconds, &AdBidder::queryPriceTimeOutCheckCallback);
    updateAdFlowState(AdFlowLogState::PriceRequested);
    AdPlatformUtils::bidQueryPrice(_adapter->_adId);
}

void AdBidder::nativeCallbackOnPriceReady(float price) {
    price = hollix::statistics::finiteOrZero(price);
    // The new state is only worked out here and is set in `endPriceRequest()`, which needs the old
    // one to tell whether the answer is late.
    const AdBidderState state = judgePrice(price);
    _lastPrice = price;
    logPriceRequest(true);
    setStatisticPrice(price);
    endPriceRequest(state);
}

AdBidderState AdBidder::judgePrice(float price) {
    // With a default of 2, a price of 3 is ready for the auction. A price of 1 is refused but
    // leads back to INIT, while 0 counts as a failed request. Both of these may be asked again.
    if (price > 0 && price >= AdWorthUtils::getInstance()->getBidderDefaultEcpm(_adapter->_adId)) {
        _price = price;
        updateAdFlowState(AdFlowLogState::PriceReady);
        return PRICE_READY;
    }
    _price = _noticePrice = 0;
    updateAdFlowState(price > 0 ? AdFlowLogState::Reset : AdFlowLogState::PriceFailed);
    notifyLoss();
    return price > 0 ? INIT : REQUEST_PRICE_ERROR;
}

void AdBidder::nativeCallbackOnPriceError(const std::string&) {
    updateAdFlowState(AdFlowLogState::PriceFailed);
    _price = _lastPrice = 0;
    logPriceRequest(false);
    endPriceRequest(REQUEST_PRICE_ERROR);
}

void AdBidder::nativeCallbackOnGotEncryptCPM(const std::string& pricePoint) {
    // The encoded form is kept as it came; the price looked up for it then goes the way of any
    // other.
    _encodedPrice = pricePoint;
    nativeCallbackOnPriceReady(AdWorthUtils::getInstance()->getAmazonPrice(pricePoint));
}

void AdBidder::setStatisticPrice(float price) {
    _statisticPrice = isAdTypeFacebookAd(_adapter->_adType) ? AdAuction::getStatisticPrice(price) : price;
}

void AdBidder::endPriceRequest(AdBidderState state) {
    if (!takeAnswer(state, PriceKey, AdFlowLogState::LatePrice)) return;
    // Runs a copy, since the callback may request again and so replace `_priceCallback`. After a
    // late answer it isn't run: the time-out has already done so.
    if (const auto answered = _priceCallback) answered();
}

void AdBidder::queryPriceTimeOutCheckCallback(float) {
    _price = 0;
    // Hanging up comes before the callback, so that whoever is told finds the bidder closed to new
    // requests until the old one is answered or given up.
    hangUp(PriceKey, AdFlowLogState::PriceTimedOut);
    logPriceRequest(false);
    if (const auto answered = _priceCallback) answered();
}

// ---- The auction

void AdBidder::auctionLoss(float winningPrice) {
    _noticePrice = winningPrice;
    notifyLoss();
}

void AdBidder::notifyWin() {
    _state = AUCTION_WIN;
    AdPlatformUtils::bidNotifyWin(_adapter->_adId, _noticePrice);
}

void AdBidder::notifyLoss() {
    // Only a bidder with a ready price can lose, so a second call tells the host nothing.
    if (_state != PRICE_READY) return;
    _state = AUCTION_LOSS;
    AdPlatformUtils::bidNotifyLoss(_adapter->_adId, _noticePrice);
}

// ---- The load

void AdBidder::preloadAd(AdPreloadListener* listener) {
    beginPreload(listener, TimeOutSeconds);
    // The bidder itself listens to its adapter. Its 40 s end before the adapter's usual 45 s, so a
    // silent network shows here first as a hang-up.
    _adapter->preload(this);
}

void AdBidder::beginPreload(AdPreloadListener* listener, float timeOutSeconds) {
    _state = PRELOADING_AD;
    _preloadListener = listener;
    startTimer(PreloadKey, timeOutSeconds, &AdBidder::preloadTimeOutCheckCallback);
}

void AdBidder::endPreload(bool success) {
    // The reports go out for a late answer too, though the listener, told at the time-out, isn't
    // called again. A late success still leaves the bidder at AD_READY.
    _sendRequestTime(success);
    sendTestFirebaseEventPreload(success);
    if (!takeAnswer(success ? AD_READY : PRELOAD_ERROR, PreloadKey, AdFlowLogState::LateLoad)) return;
    if (_preloadListener) _preloadListener->onAdBidderPreloadFinish();
}

void AdBidder::preloadTimeOutCheckCallback(float) {
    hangUp(PreloadKey, AdFlowLogState::PreloadTimedOut);
    _sendRequestTime(false);
    if (_preloadListener) _preloadListener->onAdBidderPreloadFinish();
}

// ---- Timers

void AdBidder::startTimer(const char* key, float seconds, void (AdBidder::*job)(float)) {
    Scheduler::get().scheduleOnce([this, job](float dt) { (this->*job)(dt); }, this, key, seconds);
}

// Takes over the new state, stops the timer that is running and returns whether the answer was in
// time. For a price asked at 0 s, an answer at 10 s stops the time-out and gives true. One at 60 s
// finds HANG_UP, stops the hang-up timer instead and gives false, but its state still counts.
bool AdBidder::takeAnswer(AdBidderState state, const char* timeOutKey, AdFlowLogState late) {
    const bool isLate = std::exchange(_state, state) == HANG_UP;
    if (isLate) updateAdFlowState(late);
    Scheduler::get().unschedule(this, isLate ? HangUpKey : timeOutKey);
    return !isLate;
}

// Keeps the bidder from asking again while an answer may still come, since HANG_UP isn't among the
// states that allow a request.
void AdBidder::hangUp(const char* timeOutKey, AdFlowLogState reason) {
    Scheduler::get().unschedule(this, timeOutKey);
    _state = HANG_UP;
    updateAdFlowState(reason);
    startTimer(HangUpKey, HangUpSeconds, &AdBidder::afterHangUp120SCallback);
}

// No answer came within the 100 s either, so 140 s after a price request the bidder is back at
// INIT and can be asked anew.
void AdBidder::afterHangUp120SCallback(float) {
    Scheduler::get().unschedule(this, HangUpKey);
    _price = 0;
    _state = INIT;
    updateAdFlowState(AdFlowLogState::Reset);
    AdPlatformUtils::destructCallback(_adapter->_adId);
}

// ---- Reports

void AdBidder::updateAdFlowState(AdFlowLogState state) {
    flowLog().addAdStateInfo(_adapter->_adId, _adapter->_adType, state);
}

void AdBidder::logPriceRequest(bool success) {
    flowLog().addRequestPriceRequestTime(getPlatform(), _adapter->_adId, getRequestPriceTime(), success);
}

void AdBidder::_sendRequestTime(bool success) const {
    // There may be no preloader for this type of show; `other_idx` is then empty.
    const AdPreloader* preloader = AdPreloader::shared(getAdShowType());
    const json::Object properties = {
        {"type", "bid_preload"},
        {"adShowType", getAdshowTypeString(getAdShowType())},
        {"time_req_start", std::to_string(_adapter->_requestTime)},
        {getPlatform(), AdFlowLogHandle::describeRequest(_adapter->_adId, _adapter->getRequestTime(), success)},
        {"other_idx", preloader ? preloader->getOtherIdx() : ""},
    };
    VornGoogleAnalytics::getInstance()->_onVornANACustomEvent("RequestTime", properties);
}

void AdBidder::sendTestFirebaseEventPreload(bool success) const {
    // Only this platform's loads are reported as test events.
    if (getPlatform() != "admob") return;
    const json::Object properties = {
        {"ad_id", _adapter->_adId}, {"ad_type", int(_adapter->_adType)}, {"price", _statisticPrice}};
    VornGoogleAnalytics::getInstance()->_onVornANACustomEvent(success ? "ABLoadingSuccess" : "ABLoadingFailure",
                                                              properties);
}

}  // namespace ad
