#pragma once

namespace ad::event {

/// Stand-in: what the rules of revenue events go by.
class AdWorthEventDataUtils {
public:
    static AdWorthEventDataUtils* getInstance() {
        static AdWorthEventDataUtils instance;
        return &instance;
    }

    float getSumOfTheDailyValue() const { return 0; }
    void updatePurchaseIncreaseValue(float amount) {}
    void updatetLastStartLevelTimeStampSeconds() {}
};

}  // namespace ad::event
