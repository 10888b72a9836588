// How a request for bids is sent and tried again, and what its answer does.

#include <httplib.h>

#include "base/Clock.h"
#include "base/Log.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdAuction.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidPreloader.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AsyncPost.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"

namespace ad {

namespace {

constexpr int Ok = 200;
// A pause of 32 s is still waited for. After it the delay is 64, and the next failure ends the
// retries.
constexpr float LongestRetryDelay = 32;

/// What "app.txt" lacks for a request.
std::vector<const char*> findGaps(const HollixAppConfig& config) {
    std::vector<const char*> gaps;
    if (config.getAdmobBidHost().empty()) gaps.push_back("S2S Host为空!");
    if (config.getAdmobBidPath().empty() || config.getFirebaseProjectId().empty())
        gaps.push_back("AdServerBidPreloader::没有URL! 检查app.txt");
    return gaps;
}

}  // namespace

// True when the bidder is neither loading an ad nor holding a loaded one, so that it is free to
// take a new result.
bool _isBidderAndAdapterReady(const AdServerBidder* bidder) {
    return bidder->_state != AdBidderState::PRELOADING_AD && bidder->_state != AdBidderState::AD_READY;
}

// Banners are left out: one on the screen is no reason to hold back an auction for the next.
bool _checkAdapterShowing(const AdServerBidder* bidder) {
    return bidder->_adapter->_state == AdAdapterState::Showing && bidder->getAdShowType() != AdShowType::Banner;
}

// Sends a new request as well as each retry. The outcome takes one path: from the worker to the
// main thread, and there to _onRequestCompleted().
void AdServerBidPreloader::_postRequest(const Post& post) {
    const HollixAppConfig& config = *HollixAppConfig::getInstance();
    const std::vector<const char*> gaps = findGaps(config);
    // The flag is touched only when there are gaps, so they are logged once, however many retries
    // follow.
    if (!gaps.empty() && !std::exchange(_hasToldOfSettings, true))
        for (const char* gap : gaps) base::log::warning(Tag, "%s", gap);

    _isRequesting = true;
    _stopRequestScheduler();
    const auto handOver = [this, post, sent = base::clock::Moment::now()](const httplib::Result& result) {
        // Anything but status 200 counts as no answer and leads to a retry.
        auto answer = result && result->status == Ok ? std::optional(result->body) : std::nullopt;
        engine::Scheduler::get().runOnMainThread(
            [this, post, sent, endTime = base::clock::monotonicSeconds(), answer = std::move(answer)] {
                _onRequestCompleted(post, sent, endTime, answer);
            });
    };
    // Missing settings become an empty host, which asyncPost() reports as a failed result. They
    // thus go through the same retries as a network failure.
    asyncPost(gaps.empty() ? config.getAdmobBidHost() : "", post.path, post.body, handOver);
}

void AdServerBidPreloader::_onRequestCompleted(const Post& post, base::clock::Moment sent, double endTime,
                                               const std::optional<std::string>& answer) {
    // A newer request has been built since, so this outcome is dropped and its retries end. If
    // post 7 is under way and a new request moves the index from 8 to 9, then 7 is no longer 9 -
    // 1.
    if (post.index != _requestIndex - 1) return;
    if (answer)
        _biddingResponseSuccess(int(sent.seconds()), Ok, *answer);
    else
        _biddingResponseError(post, endTime);
}

// ---- No answer

void AdServerBidPreloader::_biddingResponseError(const Post& post, double failTime) {
    // Told at the first failure of a request only, and not at all once the missing settings have
    // been logged.
    if (_retryDelay == FirstRetryDelay && !_hasToldOfSettings)
        base::log::warning(Tag, "Request %d got no usable answer.", post.index);
    if (_retryDelay > LongestRetryDelay) {
        // The retries are used up. Requesting is allowed again and the regular scheduler takes
        // over.
        _isRequesting = false;
        return _resetRequestScheduler();
    }
    _retrySendRequest(post, failTime);
    // Doubled only after the retry is scheduled, which still needs the present delay.
    _retryDelay *= 2;
}

/// The pause counts from the failure, of which the main thread hears a frame later.
void AdServerBidPreloader::_retrySendRequest(const Post& post, double failTime) {
    // With a failure at 100.0, a delay of 4 and the main thread hearing of it at 100.5, 3.5 s are
    // left. If the thread was held up for longer than the delay, the retry is due at once.
    const double left = std::max(0.0, failTime + _retryDelay - base::clock::monotonicSeconds());
    engine::Scheduler::get().scheduleOnce([this, post](float) { _postRequest(post); }, this,
                                          "Vorn_ServerBidRetryRequestScheduler", float(left));
}

// ---- An answer

void AdServerBidPreloader::_biddingResponseSuccess(int elapsed, int code, Text body) {
    _isRequesting = false;
    _resetRequestScheduler();
    const json::Value results = json::parse(body)["results"];
    if (!results.isList()) base::log::warning(Tag, "The answer holds no results.");
    _sendBidResponseEvent(code, elapsed, int(results.asList().size()));
    _startAuction(_parseVornServerResponse(results.asList()));
}

/// The formats with a win, but for those where a winner's unit is on the screen.
std::set<AdShowType> AdServerBidPreloader::_parseVornServerResponse(const json::List& results) {
    std::set<AdShowType> won, showing;
    for (const json::Value& result : results) {
        // Results without a placement, or with one that no bidder here has, are skipped.
        const auto found = result.has("placement_id") ? _bidders.find(result["placement_id"].asText()) : _bidders.end();
        if (found == _bidders.end()) continue;
        AdServerBidder* bidder = found->second.get();
        // The order matters: a bidder that is loading or loaded is not handed the result at all,
        // and a result it refuses counts as no win.
        if (_isBidderAndAdapterReady(bidder) && bidder->onGotResponseResult(result.asObject()))
            (_checkAdapterShowing(bidder) ? showing : won).insert(bidder->getAdShowType());
    }
    // Done after the loop, since the results come in any order. If one video bidder wins and a
    // later winner's video is on the screen, the format must still go.
    for (const AdShowType format : showing) won.erase(format);
    return won;
}

void AdServerBidPreloader::_startAuction(const std::set<AdShowType>& formats) {
    // The set holds each format once, so several wins in a format lead to a single auction.
    for (const AdShowType format : formats)
        if (AdAuction* auction = AdAuction::shared(format)) auction->doAuction();
}

void AdServerBidPreloader::_sendBidResponseEvent(int code, int elapsed, int count) {
    json::Object properties{{"code", code}, {"elapsed", elapsed}, {"results_count", count}};
    vornAnalytics::VornGoogleAnalytics::getInstance()->onGoogbigResponse(properties);
}

}  // namespace ad
