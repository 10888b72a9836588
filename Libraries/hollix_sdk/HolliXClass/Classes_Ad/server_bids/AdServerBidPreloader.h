#pragma once

#include <map>
#include <optional>
#include <set>

#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidder.h"

namespace ad {

/// The round of server bids: it gathers a point from every bidder that may bid, asks the bidding service for all their
/// prices in one request, hands out the results, and lets the formats with a win hold their auction. A round comes
/// 20 s after the last one and after each interstitial, and never while a request is under way.
class AdServerBidPreloader : public engine::Ref {
    using Text = const std::string&;

public:
    static AdServerBidPreloader* getInstance();
    /// Reads the stored index of the next request.
    void _init();

    /// Takes the place of one with the same ad id.
    void addAdServerBidder(AdServerBidder* bidder);
    /// The first round, now.
    void startRequest() { _setRequestScheduler(RequestTiming::Start); }

    void notifyAdShow(AdShowType format) { noteShow(format, RequestTiming::InterstitialShown); }
    void notifyAdShowFailed(AdShowType format) { noteShow(format, RequestTiming::InterstitialShowFailed); }
    /// Whether no request has gone out since then.
    bool isFirstSendAfterShowAd(AdShowType format) const;

    // ---- Tokens. The host's word on an unknown ad id is dropped.

    void nativeOnGotQueryInfo(Text adId, Text token);
    void nativeOnGotQueryInfoFailed(Text adId);
    /// Moves from the point. The request goes out once no token is owed; points that can't go then wait for the next
    /// one.
    void addPointToArray(Text platform, json::Object& point);

    static AdShowType _getAdShowTypeFromGoogleBidType(int type);

    std::string _facebookBidderToken;  ///< Of all of Meta's units.

private:
    /// A request, as it is sent again and again.
    struct Post {
        std::string path, body;
        int index;
    };

    AdServerBidPreloader() { _init(); }

    // ---- Rounds
    void _setRequestScheduler(RequestTiming timing);
    void _resetRequestScheduler();
    void _stopRequestScheduler();
    void _schedulerCallback() { _generateBidToken(RequestTiming::Tick); }
    void noteShow(AdShowType format, RequestTiming timing);
    void _onAdShowResetRequestIdx(AdShowType format);
    bool mayRequest() const;
    void _generateBidToken(RequestTiming timing);
    bool _isAllGetTokenFinished() const;
    void _changeServerBidsRequestingState();

    // ---- Request.cpp
    void _request();
    json::Object _packagingVornServerRequestParams();
    json::Object _packageFacebookPoints();
    void _sendBidRequestEvent() const;
    void _addRequestIdx();

    // ---- Response.cpp
    void _postRequest(const Post& post);
    /// `answer` is the body of a response with status 200.
    void _onRequestCompleted(const Post& post, base::clock::Moment sent, double endTime,
                             const std::optional<std::string>& answer);
    void _biddingResponseError(const Post& post, double failTime);
    void _retrySendRequest(const Post& post, double failTime);
    void _biddingResponseSuccess(int elapsed, int code, Text body);
    std::set<AdShowType> _parseVornServerResponse(const json::List& results);
    static void _startAuction(const std::set<AdShowType>& formats);
    static void _sendBidResponseEvent(int code, int elapsed, int count);

    static constexpr char Tag[] = "bids";
    static constexpr float FirstRetryDelay = 2;

    json::List _googlePoints, _facebookPoints, _amazonPoints;
    std::map<std::string, engine::RefPtr<AdServerBidder>, std::less<>> _bidders;  ///< By ad id.
    int _requestIndex = 0;                                                        ///< Counts over all launches.
    int _sessionRequestCount = 0;                                                 ///< Counts over one launch.
    float _retryDelay = FirstRetryDelay;
    bool _isRequesting = false, _hasToldOfSettings = false;
    std::map<AdShowType, int> _requestsSinceShow{
        {AdShowType::Banner, 0}, {AdShowType::Interstitial, 0}, {AdShowType::Video, 0}};
};

/// False while it is loading or holds an ad: then a result is nothing to it.
bool _isBidderAndAdapterReady(const AdServerBidder* bidder);
/// Whether its unit covers the screen.
bool _checkAdapterShowing(const AdServerBidder* bidder);

}  // namespace ad
