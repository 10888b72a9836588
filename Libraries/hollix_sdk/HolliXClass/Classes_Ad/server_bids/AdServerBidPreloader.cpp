// When a round begins, and how its points come together.

#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidPreloader.h"

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRule.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"

namespace ad {

namespace {

constexpr char RoundJob[] = "server_bid_round";
constexpr float RoundSeconds = 20;

}  // namespace

AdServerBidPreloader* AdServerBidPreloader::getInstance() {
    // Never deleted, so the callbacks that hold this pointer stay good until the program ends.
    static auto* preloader = new AdServerBidPreloader;
    return preloader;
}

void AdServerBidPreloader::addAdServerBidder(AdServerBidder* bidder) {
    // The ad id is the key by which the host's answers find their bidder.
    if (bidder && bidder->_adapter) _bidders[bidder->_adapter->_adId] = bidder;
}

AdShowType AdServerBidPreloader::_getAdShowTypeFromGoogleBidType(int type) {
    // 3 gives Video; a number that isn't in the map, such as 2, gives Unknown.
    for (const auto& [format, number] : kShowType2GbType)
        if (number == type) return format;
    return AdShowType::Unknown;
}

// ---- Rounds

void AdServerBidPreloader::_setRequestScheduler(RequestTiming timing) {
    _resetRequestScheduler();
    _generateBidToken(timing);
}

void AdServerBidPreloader::_resetRequestScheduler() {
    engine::Scheduler::get().schedule([this](float) { _schedulerCallback(); }, this, RoundJob, RoundSeconds);
}

void AdServerBidPreloader::_stopRequestScheduler() {
    engine::Scheduler::get().unschedule(this, RoundJob);
}

void AdServerBidPreloader::noteShow(AdShowType format, RequestTiming timing) {
    // The count is cleared before the round starts, so that the round's points can go out as first
    // ones and not as repeated.
    _onAdShowResetRequestIdx(format);
    if (format == AdShowType::Interstitial) _setRequestScheduler(timing);
}

void AdServerBidPreloader::_onAdShowResetRequestIdx(AdShowType format) {
    // Without the check, a format that isn't counted would get a count of 0 and pass for a first
    // send.
    if (_requestsSinceShow.contains(format)) _requestsSinceShow[format] = 0;
}

bool AdServerBidPreloader::isFirstSendAfterShowAd(AdShowType format) const {
    const auto count = _requestsSinceShow.find(format);
    return count != _requestsSinceShow.end() && count->second == 0;
}

// ---- Tokens

bool AdServerBidPreloader::mayRequest() const {
    return !_isRequesting && HollixPlatform::isNetworkAvailable();
}

void AdServerBidPreloader::_generateBidToken(RequestTiming timing) {
    if (_bidders.empty() || !mayRequest()) return;
    for (const auto& [adId, bidder] : _bidders) {
        // A bidder passed over here is not marked as owing a token, so skipping it doesn't hold up
        // the request.
        if (AdRule::getInstance()->stopPreload(bidder->getAdShowType(), bidder->_adapter->_adType, adId)) continue;
        bidder->generateBidToken(timing,
                                 [this](Text platform, json::Object& point) { addPointToArray(platform, point); });
    }
}

void AdServerBidPreloader::nativeOnGotQueryInfo(Text adId, Text token) {
    if (const auto bidder = _bidders.find(adId); bidder != _bidders.end()) bidder->second->gotServerBidToken(token);
}

void AdServerBidPreloader::nativeOnGotQueryInfoFailed(Text adId) {
    if (const auto bidder = _bidders.find(adId); bidder != _bidders.end()) bidder->second->getServerBidTokenFailed();
}

void AdServerBidPreloader::addPointToArray(Text platform, json::Object& point) {
    // An empty point adds nothing but still leads to the check below, since the last to answer may
    // be one that failed. With three bidders, two tokens and one time-out give a request with two
    // points.
    for (const auto& [name, points] : {std::pair{"facebook", &_facebookPoints}, std::pair{"amazon", &_amazonPoints},
                                       std::pair{"admob", &_googlePoints}})
        if (platform == name && !point.empty()) points->push_back(std::move(point));
    if (!_isAllGetTokenFinished()) return;
    _request();
    // Only now may bidders that delivered be asked again; until here _isCanGetToken refuses them.
    _changeServerBidsRequestingState();
}

// Each bidder clears its flag before it hands on its point, so the last to answer finds nobody
// waiting.
bool AdServerBidPreloader::_isAllGetTokenFinished() const {
    // From the back, since tokens mostly come in the order of the asking.
    return std::none_of(_bidders.rbegin(), _bidders.rend(), [](auto& one) { return one.second->_isRequestingToken; });
}

void AdServerBidPreloader::_changeServerBidsRequestingState() {
    for (const auto& [adId, bidder] : _bidders) bidder->_isGotToken = false;
}

}  // namespace ad
