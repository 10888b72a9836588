#pragma once

#include <string>

namespace adsource {

/// Stand-in: finds out where the install came from.
class AdSourceUtils {
public:
    static AdSourceUtils* getInstance() {
        static AdSourceUtils instance;
        return &instance;
    }

    void requestAllSource() {}

    std::string getCurrentChannel() const { return ""; }
    std::string getCurrentSubChannelFrom() const { return ""; }
    std::string getCurrentSubChannelCreative() const { return ""; }
    std::string getCurrentCountry() const { return ""; }
    float getCurrentPrice() const { return 0; }
};

}  // namespace adsource
