#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/FloorFeatures.h"

namespace floors {

/// One format on one network.
struct Pool {
    std::string format, platform;
    float meanBid = 0;
    bool hasModel = false;  ///< All have parameters.
};

struct Market {
    uint32_t seed = 0;
    std::vector<float> floors;  ///< Rising.
    std::vector<Pool> pools;
};

/// Throws for a line that it doesn't understand, and without two floors.
Market readMarket(const std::string& text);

/// What the game knew when it asked for one floor, and the best bid that there was.
struct Auction {
    ad::PoolHistory history;
    ad::FeatureRow row;
    float bid;
    bool isFilled;
};

/// Of made-up players, each with a level of their own around which their bids scatter. The same each time.
std::vector<Auction> playAuctions(const Market& market, const Pool& pool, size_t count);

}  // namespace floors
