#pragma once

namespace ad {

class AdAdapter;
class AdBidder;

/// One candidate of an auction or a show: a pool's unit, a bidder, or nothing. It owns nothing.
class AdBiddable {
public:
    AdBiddable() = default;
    explicit AdBiddable(AdAdapter* adapter) : _adapter(adapter) {}
    explicit AdBiddable(AdBidder* bidder);

    /// A bidder with a price; a unit with an ad.
    bool isCanAuction() const;
    bool isCanShow() const;

    // A pool's unit has one price, its worth.
    float getRealPrice() const;
    /// What it is ranked by.
    float getAuctionPrice() const;
    float getStatisticPrice() const;
    float getLastPrice() const;

    AdAdapter* _adapter = nullptr;
    bool _isBidder = false;
    AdBidder* _bidder = nullptr;
};

}  // namespace ad
