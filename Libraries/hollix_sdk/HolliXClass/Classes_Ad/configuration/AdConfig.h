#pragma once

#include <string>

#include "base/Log.h"

namespace ad {

/// The algorithm that plans floor prices: by parameters, or by a model.
enum AdStrategyType : int { AdStrategyDC = 1, AdStrategyRC = 2 };

/// Stand-in: which ad file counts, and the player's consent.
class AdConfig {
public:
    static void initAdConfig() {}
    static std::string getAdConfigFileName() { return "ad.json"; }
    static void checkAdConfigPackageName(const std::string& package, const std::string& fileName) {}

    static inline int _dyPricingAlgorithm = AdStrategyRC;
    static inline int _dyPricingAlgoRunType = 2;

    static void initGDPR() {}
    static void autoCheckPrivacyBanner(int level) {}
    static bool shouldShowGDPR() { return false; }
    static void manualShowGDPRBanner() { base::log::info("sdk", "privacy settings"); }
};

}  // namespace ad
