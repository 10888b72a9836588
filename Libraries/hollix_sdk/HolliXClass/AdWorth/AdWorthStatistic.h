#pragma once

#include <map>
#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"

namespace ad {

struct AdIdInfo {
    AdShowType type = AdShowType::Unknown;
    std::string platform;
    int priority = 0;
};

/// Stand-in: knows every ad unit, how often it was shown, and what that was worth.
class AdWorthStatistic {
public:
    static AdWorthStatistic* getInstance() {
        static AdWorthStatistic instance;
        return &instance;
    }

    /// Null for a key that isn't known.
    const AdIdInfo* getAdIdInfo(const std::string& key) const { return _ids.contains(key) ? &_ids.at(key) : nullptr; }

    int adShow(const std::string& platform) const { return 0; }
    int adShow(AdShowType type) const { return 0; }
    int adShow(AdShowType type, const std::string& platform) const { return 0; }
    int adShow_Max(AdShowType type, const std::string& platform) const { return 0; }
    int adShow_All() const { return 0; }
    float adWorth(const std::string& platform) const { return 0; }
    float adWorth(AdShowType type) const { return 0; }
    float adWorth(AdShowType type, const std::string& platform) const { return 0; }
    float adWorth_All() const { return 0; }
    std::map<int, int> statisticMap() const { return {}; }

    std::map<std::string, AdIdInfo> _ids;
};

}  // namespace ad
