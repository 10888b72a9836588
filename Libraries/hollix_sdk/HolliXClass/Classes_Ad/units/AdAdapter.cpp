// A unit's making and loading. Its shows are in AdAdapterShow.cpp.

#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapter.h"

#include <utility>

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthLogSender.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdFlowLogHandle.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/bridge/AdPlatformUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/GBidRequestIdentifierGenerator.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapterBanner.h"
#include "hollix_sdk/HolliXClass/HollixAd/AdAdapterHollix.h"
#include "hollix_sdk/HolliXClass/HollixAd/HollixAdController.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad {

using enum AdAdapterState;
using engine::Scheduler;

namespace {

// Both checks are scheduled with the adapter as their target, and these keys tell them apart when
// one is cancelled.
constexpr char TimeOutKey[] = "request time-out", DelayKey[] = "request delay";
constexpr float RequestSeconds = 45, DelaySeconds = 10;
constexpr int ShelfSeconds = 1200;

// Null when memory runs out, which create checks before it touches the object.
AdAdapter* makeAdapter(AdType type) {
    if (isAdTypeBannerAd(type)) return new (std::nothrow) AdAdapterBanner;
    if (type == AdType::AdType_Native_Hollix) return new (std::nothrow) AdAdapterHollix;
    return new (std::nothrow) AdAdapter;
}

}  // namespace

AdAdapter* AdAdapter::create(AdType type, std::string adKey, std::string adId, std::string platform) {
    AdAdapter* adapter = makeAdapter(type);
    if (!adapter) return nullptr;
    adapter->autorelease();
    adapter->init(type, std::move(adKey), std::move(adId), std::move(platform));
    return adapter;
}

AdAdapter::~AdAdapter() {
    // The callbacks of the checks hold a bare this, so none may outlive the adapter.
    Scheduler::get().unscheduleAll(this);
}

bool AdAdapter::init(AdType type, std::string adKey, std::string adId, std::string platform) {
    _adType = type;
    _adKey = std::move(adKey);
    _adId = std::move(adId);
    _platform = std::move(platform);
    // Set before the platform hears of the unit, so a state change made within the calls below
    // would not be overwritten.
    _state = Inited;
    // The two calls take the key and the id in opposite order.
    if (type == AdType::AdType_Native_Hollix)
        HollixAdController::getInstance()->addAdInit(_adKey, _adId);
    else
        AdPlatformUtils::init(_adId, _adKey, int(type));
    _showEvent = engine::make<AdAdapterOnAdShowEvent>(_adKey, _adId, type);
    return true;
}

// ---- The state

std::string AdAdapter::getStateString() {
    // Indexed by the number of the state, so the labels must keep the order of AdAdapterState.
    static constexpr const char* Labels[] = {"Initing",       "Inited",     "Loading", "LoadingDelayed",
                                             "LoadSuccessed", "LoadFailed", "Showing", "Expired",
                                             "Closed",        "Paused",     "Hide",    "Unavailable"};
    return size_t(_state) < std::size(Labels) ? Labels[size_t(_state)] : "";
}

void AdAdapter::enter(AdAdapterState state, AdFlowLogState flow) {
    _state = state;
    _isLoaded = state == LoadSuccessed;
    AdFlowLogHandle::share(getAdShowTypeByAdType(_adType))->addAdStateInfo(_adId, _adType, flow);
}

bool AdAdapter::isEcmpAndCountryReady() {
    const bool isChoosy =
        _adType == AdType::AdType_Banner_Smaato || (isAdTypePangleAd(_adType) && !isAdBidder(_adType));
    // Only the kinds picked out above wait for the player's country and a price above 0.
    if (!isChoosy) return true;
    AdWorthUtils& worth = *AdWorthUtils::getInstance();
    return !worth.getUserCountry().empty() && worth.getEcpmForAdKey(_adId) > 0;
}

bool AdAdapter::isReady() {
    // isExpired goes first, as it can move a stale unit out of LoadSuccessed.
    return !isExpired() && _state == LoadSuccessed;
}

bool AdAdapter::isExpired() {
    // Age is checked only when someone asks. At 1199 s a unit still counts as loaded; at 1200 s
    // this call itself sets Expired and tells the listener. Without a load there is no time to
    // check, and the state alone decides.
    if (_loadedTime && _loadedTime->seconds() >= ShelfSeconds) {
        _state = Expired;
        if (_preloadListener) _preloadListener->onExpired(this);
    }
    return _state == Expired;
}

// ---- Requests

void AdAdapter::preload(AdPreloadListener* listener) {
    beginRequest(listener);
    std::string identifier;
    // One platform at a time gets an identifier: admob_bidding_bind with the special bind on,
    // admob with it off. An empty identifier falls back to the plain request.
    if (_platform == (AdConfig::_useSpecialBind ? "admob_bidding_bind" : "admob"))
        identifier = GBidRequestIdentifierGenerator::getPoolIDentifier(getAdShowTypeByAdType(_adType));
    if (identifier.empty())
        AdPlatformUtils::preload(_adKey);
    else
        AdPlatformUtils::preload(_adKey, identifier);
}

void AdAdapter::preload(AdPreloadListener* listener, Text poolIdentifier) {
    beginRequest(listener);
    AdPlatformUtils::preload(_adKey, poolIdentifier);
}

void AdAdapter::beginRequest(AdPreloadListener* listener) {
    if (listener) {
        // A listener that is already waiting moves to the end, so it gets one answer and not two.
        // A null listener leaves the earlier one in place.
        std::erase(_waiting, listener);
        _waiting.push_back(_preloadListener = listener);
    }
    _requestTime = int(HollixTool::getCurTimeSec());
    _requested = base::clock::Moment::now();
    // Comes before the callers ask the platform, so an answer given within that call finds a check
    // to cancel.
    scheduleRequestTimeoutChecker();
}

void AdAdapter::scheduleRequestTimeoutChecker() {
    Scheduler::get().scheduleOnce([this](float dt) { requestTimeOutCheckCallback(dt); }, this, TimeOutKey,
                                  RequestSeconds);
}

void AdAdapter::unscheduleRequestTimeoutChecker() {
    Scheduler::get().unschedule(this, TimeOutKey);
}

void AdAdapter::requestTimeOutCheckCallback(float) {
    // A time-out counts as a failed load. The state is set first, so those told below already see
    // it.
    _state = LoadFailed;
    unscheduleRequestTimeoutChecker();
    nativeAdRequestTimeout();
    _onRequestTimeoutCallbacks.run();
    answerRequests(&AdPreloadListener::onLoadTimeout);
}

void AdAdapter::scheduleRequestDelayChecker() {
    Scheduler::get().scheduleOnce([this](float dt) { requestDelayCheckCallback(dt); }, this, DelayKey, DelaySeconds);
}

void AdAdapter::unscheduleRequestDelayChecker() {
    Scheduler::get().unschedule(this, DelayKey);
}

void AdAdapter::requestDelayCheckCallback(float) {
    // Only a notice: the waiting list and the time-out check are left alone, so the request can
    // still load, fail or time out.
    _state = LoadingDelayed;
    _onRequestDelayedCallbacks.run();
    if (_preloadListener) _preloadListener->onLoadDelay(this);
}

// ---- Answers. The checks end before anyone is told, as who hears may ask for this unit again.

void AdAdapter::cancelChecks() {
    unscheduleRequestDelayChecker();
    unscheduleRequestTimeoutChecker();
}

void AdAdapter::answerRequests(void (AdPreloadListener::*answer)(AdAdapter*)) {
    // Emptied before the calls, so a listener that asks again joins the next round and does not
    // disturb this loop. If A and then B wait, both are told; a further answer with nobody waiting
    // goes to the latest, B.
    std::vector<AdPreloadListener*> listeners = std::exchange(_waiting, {});
    if (listeners.empty() && _preloadListener) listeners.push_back(_preloadListener);
    for (AdPreloadListener* listener : listeners) (listener->*answer)(this);
}

void AdAdapter::sdkCallbackOnAdStartLoading() {
    enter(Loading, AdFlowLogState::Loading);
    _onAdStartLoadCallbacks.run();
}

void AdAdapter::sdkCallbackOnAdLoaded() {
    enter(LoadSuccessed, AdFlowLogState::Loaded);
    // Must come before the listeners are told: with the time of an earlier load still in place,
    // isReady could find the new ad expired.
    _loadedTime = base::clock::Moment::now();
    cancelChecks();
    answerRequests(&AdPreloadListener::onLoadSuccess);
    _onAdLoadedCallbacks.run();
    AdWorthLogSender::getInstance()->onAdLoadSuccessed(_adId);
}

void AdAdapter::sdkCallbackOnAdLoadError(bool flag, Text message) {
    enter(LoadFailed, AdFlowLogState::LoadFailed);
    // With a show owed and nobody waiting, the error ends that show; otherwise it answers the
    // waiting requests.
    if (_isShowOwed && _waiting.empty()) {
        giveUpShow(message.empty() ? NoAd : message);
    } else {
        cancelChecks();
        answerRequests(&AdPreloadListener::onLoadFail);
    }
    _onAdLoadFailedCallbacks.run();
    AdWorthLogSender::getInstance()->onAdLoadFailed(_adId, flag, message);
}

void AdAdapter::sdkCallbackChangeLoadedState2Failed() {
    enter(LoadFailed, AdFlowLogState::LoadFailed);
    // The waiting listeners hear nothing of this change; only an owed show is given up.
    if (_isShowOwed) giveUpShow(NoAd);
}

void AdAdapter::sdkCallbackOnSdkAdContinue() {
    // Ends the checks and runs the failure callbacks, but leaves the state and the waiting
    // listeners as they are.
    cancelChecks();
    _onAdLoadFailedCallbacks.run();
}

}  // namespace ad
