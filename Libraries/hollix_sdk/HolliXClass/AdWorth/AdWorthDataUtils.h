#pragma once

namespace ad {

/// Stand-in: what the player's ads were worth so far.
class AdWorthDataUtils {
public:
    static AdWorthDataUtils* getInstance() {
        static AdWorthDataUtils instance;
        return &instance;
    }

    float getUserTotalAdWorth() const { return 0; }
};

}  // namespace ad
