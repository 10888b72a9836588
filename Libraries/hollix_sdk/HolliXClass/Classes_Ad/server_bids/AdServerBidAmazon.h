#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidder.h"

namespace ad {

/// Amazon's bids. They bring a price and no more: the host tells the network of a win or a loss.
class AdServerBidAmazon : public AdServerBidder {
public:
    explicit AdServerBidAmazon(AdAdapter* adapter) : AdServerBidder(adapter) {}

protected:
    void _packagingPoint(const std::string& token) override;
    bool _handleServerAuctionWin(float price, const json::Object& result) override;
};

}  // namespace ad
