#pragma once

#include <cstdint>
#include <string>

#include "base/Ref.h"
#include "json/Value.h"

namespace adsource {

/// Who has told where the install came from. The numbers are stored.
enum AdSourceFromType : int32_t {
    kFromFacebookApi = 0,
    kFromServerToServer = 1,
    kFromGoogleReferrerBroadcast = 2,  ///< Only a rank to compare with: what the broadcast tells is of the next kind.
    kFromGoogleReferrerApi = 3,
    kFromGoogleS2SApi = 4,
    kFromAdjust = 5,
    kFromFacebookContentProvider = 6,
    kFromNone = 99,
};

/// The ad network behind a channel's name.
enum ChannelPlatform : int32_t {
    kChannelFacebook,
    kChannelGoogle,
    kChannelPush,
    kChannelUnityAds,
    kChannelIronSource,
    kChannelChartboost,
    kChannelVungle,
    kChannelTapjoy,
    kChannelAppLovin,
    kChannelMintegral,
    kChannelAppleSearchAds,
    kChannelTikTok,
    kChannelOther,
    kChannelUnknown,  ///< There is no name.
};

/// One answer to the question where this install came from.
class AdSource : public base::Ref {
    using Text = const std::string&;

public:
    bool init();
    /// A price that isn't finite is 0.
    bool init(AdSourceFromType fromType, Text channel, Text subChannelFrom, Text subChannelCreative, Text country,
              float price, Text campaignId, Text fbDeeplink);
    /// Without members it changes nothing; one that is missing has its default.
    bool initWithJsonObject(const json::Object& members);
    json::Object toJson() const;

    /// The higher one wins; 0 for a record that knows nothing.
    int getPriority() const;
    static int getPriorityByFromType(AdSourceFromType fromType);
    ChannelPlatform getChannelPlatform() const;
    /// In at most 100 bytes: what the other fields say anyway gives way first.
    std::string getProcessedFbDeeplink() const;

    AdSourceFromType fromType = kFromNone;
    std::string channel, subChannelFrom, subChannelCreative, country;
    float price = 0;
    std::string campaignId, fbDeeplink;
};

}  // namespace adsource
