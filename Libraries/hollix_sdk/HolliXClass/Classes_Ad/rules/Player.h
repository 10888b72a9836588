#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"

/// What rules, strategies and prices all ask about the player.
namespace ad::player {

inline HollixAdStatistics& shows() {
    return *HollixAdStatistics::getInstance();
}

/// Has it looked for while it isn't known, and may still be empty then.
std::string country();

/// Since an interstitial or a video was shown or ended. Nothing before the first one of this launch.
std::optional<int64_t> millisecondsSinceLast(AdShowType format);

}  // namespace ad::player
