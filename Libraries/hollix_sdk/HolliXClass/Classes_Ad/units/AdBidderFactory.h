#pragma once

#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidder.h"

namespace ad {

class AdServerBidder;

/// Keeps one bidder for each bidding ad id, for good. Its adapter is in the other registry, under the same id.
class AdBidderFactory : public engine::Ref {
    using Text = const std::string&;

public:
    static AdBidderFactory* getInstance();
    /// Unknown where the network doesn't bid for such a format.
    static AdType adTypeForPlatform(AdShowType format, Text platform);

    /// Null for an id that doesn't bid.
    AdBidder* getBidder(Text adId) const { return engine::find(_bidders, adId); }
    AdBidder* getOrCreateAdapter(AdShowType format, Text platform, Text adId);

    /// Whether the network's prices come from the maker's server.
    static bool _isServerBid(Text platform);
    /// A new, autoreleased one that is registered nowhere. Null for other networks.
    static AdServerBidder* getOrCreateServerBid(Text platform, AdAdapter* adapter);

private:
    engine::Map<std::string, AdBidder> _bidders;
};

}  // namespace ad
