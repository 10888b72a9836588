#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidder.h"

namespace ad {

/// Google's bids. Each request needs fresh signals, and a winner learns the least that would have won.
class AdServerBidGoogle : public AdServerBidder {
public:
    explicit AdServerBidGoogle(AdAdapter* adapter) : AdServerBidder(adapter) {}

    void notifyWin() override;
    /// Only of a bid that is still open.
    void notifyLoss() override;

    std::string _makeAdmobNotifyWinUrl(float price);
    std::string _makeAdmobNotifyLostUrl(float price);

protected:
    void _packagingPoint(const std::string& token) override;
    bool _handleServerAuctionWin(float price, const json::Object& result) override;
};

}  // namespace ad
