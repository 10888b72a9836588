#pragma once

#include <array>

// All in this header, as the tool that trains the models builds its rows with it too.
namespace ad {

/// How a pool has fared: what its strategy hands to the algorithm, behind the start price.
struct PoolHistory {
    float runsThisLaunch, runs, loads, failures;
    float highestFilled;  ///< A position; 0 before the first load.
    float lastFilled;     ///< The highest position that loaded in the run before; -1 for none.
};

/// What a model reads. To a model, 0 means that a value is missing.
using FeatureRow = std::array<float, 11>;
inline constexpr size_t kFloorColumn = 10;

/// The floor's column is -1 yet.
inline FeatureRow makeFeatureRow(float logMeanWorth, int hoursSinceFirstLaunch, int session, const PoolHistory& pool) {
    const int days = hoursSinceFirstLaunch / 24;
    const float fillRate = pool.failures == 0 ? 1 : pool.loads / (pool.loads + pool.failures);
    return {logMeanWorth,
            float(days),
            float(session),
            pool.runsThisLaunch,
            pool.runs,
            pool.loads,
            pool.failures,
            pool.highestFilled,
            pool.lastFilled,
            fillRate,
            -1};
}

}  // namespace ad
