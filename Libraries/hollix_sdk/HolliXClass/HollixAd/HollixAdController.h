#pragma once

#include <string>

/// Stand-in: the maker's own interstitials.
class HollixAdController {
public:
    static HollixAdController* getInstance() {
        static HollixAdController instance;
        return &instance;
    }

    void addAdInit(const std::string& key, const std::string& adId) {}
    void firstRequestAdMap(const std::string& deviceId) {}
    /// From any thread.
    bool isHasAd(const std::string& placement) const { return false; }
};
