#pragma once

#include <string>

/// Stand-in: the icon of another of the maker's games.
class HollixIconAdController {
public:
    static HollixIconAdController* getInstance() {
        static HollixIconAdController instance;
        return &instance;
    }

    void firstRequestAd(const std::string& deviceId) {}
};
