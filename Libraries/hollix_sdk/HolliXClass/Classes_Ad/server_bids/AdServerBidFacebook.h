#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidder.h"

namespace ad {

/// Meta's bids. One token serves all its units for as long as the program runs, and the service names a ratio by which
/// a bid is ranked. Notices carry the real prices.
class AdServerBidFacebook : public AdServerBidder {
public:
    explicit AdServerBidFacebook(AdAdapter* adapter) : AdServerBidder(adapter) {}

    float getConvertedPrice() const override { return AdBidder::getConvertedPrice() * _priceRatio; }

    void notifyWin() override;
    /// Only of a bid that is still open.
    void notifyLoss() override;
    void notifyShow() override {}

    std::string _makeFacebookNotifyWinUrl(float price);
    std::string _makeFacebookNotifyLostUrl(float price);
    std::string _makeFacebookNotifyShowUrl() const { return ""; }

protected:
    /// After 0.1 s, and of the host only while there is no shared token.
    void requestToken() override;
    void _packagingPoint(const std::string& token) override;
    bool _handleServerAuctionWin(float price, const json::Object& result) override;

private:
    float _priceRatio = 1;
};

}  // namespace ad
