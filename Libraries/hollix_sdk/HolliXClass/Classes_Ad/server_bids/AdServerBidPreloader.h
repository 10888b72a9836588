#pragma once

#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"

namespace ad {

/// Stand-in: asks the maker's server for bids.
class AdServerBidPreloader {
public:
    static AdServerBidPreloader* getInstance() {
        static AdServerBidPreloader instance;
        return &instance;
    }

    void startRequest() {}
    void notifyAdShow(AdShowType type) {}
    void notifyAdShowFailed(AdShowType type) {}
    void nativeOnGotQueryInfo(const std::string& adId, const std::string& token) {}
    void nativeOnGotQueryInfoFailed(const std::string& adId) {}
};

}  // namespace ad
