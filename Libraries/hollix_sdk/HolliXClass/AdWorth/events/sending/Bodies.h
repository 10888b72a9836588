#pragma once

#include <string>
#include <vector>

#include "hollix_sdk/HolliXClass/AdWorth/events/sending/Updates.h"

namespace ad::event {

/// By "send". A text that names none is reported.
AWEWorthSendType _initSendType(const json::Object& object, AWEWorthSendType fallback, bool required);

/// An event under a name of the operator's choice. Its "value" is a whole number, and -1 when absent.
struct AWEPlatformCustomBody {
    explicit AWEPlatformCustomBody(const json::Object& object, const char* nameKey = "name");

    std::vector<std::string> names() const { return {name}; }

    std::string name;
    AWEWorthSendType sendType;
    float value;
};

struct AWEEcmpThreshold {
    double min;
    std::string suffix;
};

/// One such event for each threshold that the highest price asked for an interstitial exceeds.
struct AWEDynamicCustom : AWEPlatformCustomBody {
    explicit AWEDynamicCustom(const json::Object& object);

    std::vector<std::string> names() const;

    std::string ecpmField;
    std::vector<AWEEcmpThreshold> thresholds;
};

using AWEDynamicFacebookCustom = AWEDynamicCustom;
using AWEDynamicAdjustCustom = AWEDynamicCustom;

}  // namespace ad::event
