#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Results.h"
#include "json/Value.h"

namespace ad {

/// "CombinationStrategy": the plan of "Combination" pools, for all three formats.
class AdCombinationStrategyAction {
public:
    explicit AdCombinationStrategyAction(const json::Value& config);

    bool isSupported(AdShowType showType) const;
    const CombinationStrategyConfig* getCombinationStrategyConfig(AdShowType showType) const {
        return isSupported(showType) ? &_config : nullptr;
    }

private:
    void parseSubStrategies(const json::List& steps);

    CombinationStrategyConfig _config;
};

}  // namespace ad
