#pragma once

#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"

namespace ad {

/// Ties a server's bid request to the next load of an "admob" unit of its format. No identifier belongs into a log.
class GBidRequestIdentifierGenerator {
public:
    /// It takes the place of one that no load has taken.
    static std::string generateIdentifier(AdShowType showType);
    /// Each is handed out once; then the answer is "".
    static std::string getPoolIDentifier(AdShowType showType);

private:
    static std::string* findSlot(AdShowType showType);

    static inline std::string identifierBanner, identifierInter, identifierVideo;
};

}  // namespace ad
