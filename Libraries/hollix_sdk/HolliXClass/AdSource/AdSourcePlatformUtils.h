#pragma once

#include <string_view>

#include "host/Host.h"

namespace adsource {

/// What attribution asks of the phone. Answers come later, if at all, through `AttributionEntries.cpp`.
class AdSourcePlatformUtils {
public:
    static constexpr std::string_view HostClass = "com/facebook/appevents/b/AdSourceUtils";

    // Always answered
    static void callFacebookApi() { call("callFacebookApi"); }
    static void callGoogleReferrerApi() { call("callGoogleReferrerApi"); }

    static void requestGoogleReferrerBroadcast() { call("requestGoogleReferrerBroadcast"); }
    static void callFacebookContentProvider() { call("callFacebookContentProvider"); }

    /// The install has a new source.
    static void sendUserRetain() { call("sendUserRetain"); }
    /// The phone stores it as "ReturnServerLoginDate2", and then asks for the report.
    static void requestServerDate() { call("requestServerDate"); }

private:
    static void call(std::string_view method) { host::call(HostClass, method); }
};

}  // namespace adsource
