#pragma once

#include <string>

namespace ad {

/// Stand-in: what an ad is worth in the player's country.
class AdWorthUtils {
public:
    static AdWorthUtils* getInstance() {
        static AdWorthUtils instance;
        return &instance;
    }

    void readEcpmFromServer() {}

    void _readCountry() {}
    std::string _country;  ///< Empty until it is known.
};

}  // namespace ad
