#include "hollix_sdk/HolliXClass/AdWorth/events/sending/Bodies.h"

#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/Readers.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"

namespace ad::event {

namespace {

constexpr char RequestEcpm[] = "maxAdRequestEcpm";

}  // namespace

AWEWorthSendType _initSendType(const json::Object& object, AWEWorthSendType fallback, bool required) {
    constexpr const char* Names[] = {"noSend", "interval", "normal", "x100", "sumPortion", "multiple", "fixed"};
    const json::Value* text = findMember(object, "send", required);
    return text ? named<AWEWorthSendType>(Names, text->asText(), "【AWE】字段拼写有误！").value_or(fallback) : fallback;
}

AWEPlatformCustomBody::AWEPlatformCustomBody(const json::Object& object, const char* nameKey)
    : name(_initString(nameKey, "", object, Required)),
      sendType(_initSendType(object, AWEWorthSendType::noSend, Optional)),
      value(float(_initInt("value", -1, object, Optional))) {
    if (value != _initFloat("value", -1, object, Optional)) report("is cut to a whole number", "value");
}

AWEDynamicCustom::AWEDynamicCustom(const json::Object& object)
    : AWEPlatformCustomBody(object, "baseName"), ecpmField(_initString("ecpmField", RequestEcpm, object, Required)) {
    for (const json::Value& threshold : listOf("thresholds", object, Optional))
        if (threshold.isObject()) thresholds.push_back({threshold["min"].asNumber(), threshold["suffix"].asText()});
}

std::vector<std::string> AWEDynamicCustom::names() const {
    const float ecpm = ecpmField == RequestEcpm ? data().getMaxAdRequestEcpm(int(AdShowType::Interstitial)) : 0;
    std::vector<std::string> names;
    for (const auto& [min, suffix] : thresholds)
        if (ecpm > min) names.push_back(name + suffix);
    return names;
}

}  // namespace ad::event
