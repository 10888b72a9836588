#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"

namespace ad {

/// The event that ends a run of a grouping or a combination pool.
class RunReport {
public:
    using Fields = std::map<std::string, std::string>;

    static const char* describe(bool success) { return success ? "success" : "failed"; }

    void begin();
    /// Adds to the fields what both events tell: pool, format, country, count of shows and the run's times.
    void send(const std::string& event, AdShowType showType, const std::string& poolName, Fields fields) const;

private:
    int64_t _strategyStartTime = 0;
    base::clock::Moment _start = base::clock::Moment::now();
};

}  // namespace ad
