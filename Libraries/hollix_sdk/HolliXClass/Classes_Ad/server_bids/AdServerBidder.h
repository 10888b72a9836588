#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidder.h"
#include "json/Value.h"

namespace ad {

/// Why tokens are collected. The numbers are sent.
enum class RequestTiming : int { InterstitialShown = 3, InterstitialShowFailed = 4, Start = 9, Tick = 10 };

// What a network leaves open in the addresses of its notices.
inline constexpr std::string_view NOTIFY_AUCTION_MIN_TO_WIN_STR = "${AUCTION_MIN_TO_WIN}";
inline constexpr std::string_view NOTIFY_AUCTION_LOSS_STR = "${AUCTION_LOSS}";
inline constexpr std::string_view NOTIFY_AUCTION_PRICE_STR = "${AUCTION_PRICE}";
inline constexpr std::string_view NOTIFY_PHASE_STR = "${PHASE}";

/// The formats as Google numbers them.
extern const std::map<AdShowType, int> kShowType2GbType;

/// A bidder whose price comes from the maker's bidding service. It gets a token from its network, makes a point of it
/// for the next request of `AdServerBidPreloader`, and is told its result. A subclass knows one network.
class AdServerBidder : public AdBidder {
public:
    /// Hears the network's name and the point, which is empty when the token failed.
    using TokenCallback = std::function<void(std::string platform, json::Object& point)>;

    ~AdServerBidder() override;

    bool isCanRequestPrice() override { return false; }
    void requestPrice(std::function<void()>) override {}

    // ---- The token

    /// The callback hears once, after 15 s at the latest; never, when the bidder may not ask now.
    virtual void generateBidToken(RequestTiming timing, TokenCallback callback);
    /// One that nobody waits for is dropped.
    virtual void gotServerBidToken(const std::string& token);
    void getServerBidTokenFailed();
    /// Not while it holds a bid, nor a second time for one request.
    bool _isCanGetToken() const;

    // ---- The result, and what follows from it

    /// True for a win that had all that it needs.
    bool onGotResponseResult(const json::Object& result);
    void auctionWin(float secondPrice) override;
    void preloadAd(AdPreloadListener* listener) override;

    void _sendTestFirebaseEventAuctionWin() const;
    void _sendTestFirebaseEventAuctionLost(const AdBiddable& winner) const;

    bool _isRequestingToken = false;
    bool _isGotToken = false;  ///< Until the points have been gathered.

protected:
    explicit AdServerBidder(AdAdapter* adapter) : AdBidder(adapter) {}

    /// Asks the host.
    virtual void requestToken();
    /// Makes the point of a token, and gives it to `handOn`.
    virtual void _packagingPoint(const std::string& token) = 0;
    void handOn(json::Object point);
    /// Whether a request has gone out since an ad of this format was shown.
    bool isRepeatedRequest() const;

    /// False when a member is missing; what was taken before it stays.
    virtual bool _handleServerAuctionWin(float price, const json::Object& result) = 0;
    virtual void _handleServerAuctionLoss(float price);
    virtual void _handleServerNoFill() { updateAdFlowState(AdFlowLogState::PriceRequested); }
    /// The markup and the two addresses, in that order.
    bool takeBid(const json::Object& result);
    void enterPriceReady(float price);
    /// 0 for what is no finite float.
    static float toFloat(const json::Value& number);

    /// Replaces the first of each macro, in the address itself.
    using Macros = std::initializer_list<std::pair<std::string_view, std::string>>;
    static std::string fill(std::string& address, Macros macros);
    static std::string toText(float price);
    /// A GET whose answer nobody reads. Nothing for an empty address.
    static void _notifySendHttp(std::string address);
    static constexpr char LostToHigherBid[] = "102";

    RequestTiming _requestTiming = RequestTiming::Start;
    std::string _bidMarkup, _winUrl, _lossUrl;

private:
    void endTokenRequest(bool isGot);

    TokenCallback _tokenCallback;
};

}  // namespace ad
