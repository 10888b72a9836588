#pragma once

#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategy.h"

/// The requests of one run, as "3 5 4". `results` has "1" for each load and "0" for each failure; the last one repeats.
inline std::string walk(ad::PreloadStrategy& strategy, std::string_view results, float price = 0) {
    constexpr size_t Endless = 50;
    std::string requests;
    strategy.saveDataBeforeStart();
    strategy.start(price);
    for (size_t count = 0; strategy._hasNext && count < Endless; ++count) {
        const std::string key = strategy.getCurrentAdKey();
        requests += (count ? " " : "") + key;
        if (results[std::min(count, results.size() - 1)] == '1')
            strategy.onAdPreloadSuccess(key);
        else
            strategy.onAdPreloadFailed(key);
    }
    return requests;
}

/// "0", "1" and so on.
inline ad::PreloadStrategy::AdKeys unitsByPosition(int count) {
    ad::PreloadStrategy::AdKeys units;
    for (int position = 0; position < count; ++position) units.push_back(std::to_string(position));
    return units;
}
