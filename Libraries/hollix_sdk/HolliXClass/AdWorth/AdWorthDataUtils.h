#pragma once

namespace ad {

/// Stand-in: what the player's ads were worth so far.
class AdWorthDataUtils {
public:
    static AdWorthDataUtils* getInstance() {
        static AdWorthDataUtils instance;
        return &instance;
    }
};

}  // namespace ad
