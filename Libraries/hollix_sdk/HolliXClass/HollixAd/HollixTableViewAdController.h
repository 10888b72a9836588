#pragma once

#include <string>

/// Stand-in: the list of the maker's other games.
class HollixTableViewAdController {
public:
    static HollixTableViewAdController* getInstance() {
        static HollixTableViewAdController instance;
        return &instance;
    }

    void firstRequestAd(const std::string& deviceId) {}
};
