#pragma once

namespace ad {

/// Stand-in: asks for the table of floor prices.
class AdWorthRequestController {
public:
    static AdWorthRequestController* getInstance() {
        static AdWorthRequestController instance;
        return &instance;
    }

    void onLevelStart(int level) {}
};

}  // namespace ad
