#pragma once

#include <string>
#include <vector>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"

namespace json {
class Value;
}

// What the rules tell the strategies. A layer entry is a text that counts a pool's units from 1.
namespace ad {

inline constexpr char kHighMidLow[] = "high_mid_low";

struct AdSetPieceResult {
    std::vector<std::string> adIdList;  ///< Layer entries, to be requested in this order.
    std::string layerType;              ///< `kHighMidLow`, or empty.
    bool isValid = false;
};

struct UserGroupConfig {
    double ecpm = 0;  ///< The least worth of a player in this group.
    std::string group;
    std::vector<std::string> adIdList;  ///< Layer entries.
    int day = -1;                       ///< Which of the player's days with ads; -1 is any.
    std::vector<int> count;             ///< Today's shows, from and to; to -1 has no end.
};

struct LayerAdjustment {
    std::string operation = "add";  ///< Or "multiply", or "fixed".
    float value = 0;
};

/// One step of a combination's plan.
struct SubStrategyConfig {
    explicit SubStrategyConfig(const json::Value& config);

    std::string subStrategy;  ///< "reduce" or "binary".
    std::string startLayer;
    int stepReduce = 1;
    std::string bottom, top;  ///< All that "binary" reads.
    LayerAdjustment layerAdjustment;
};

struct CombinationStrategyConfig {
    std::vector<AdShowType> showTypes;
    std::vector<SubStrategyConfig> subStrategies;
};

}  // namespace ad
