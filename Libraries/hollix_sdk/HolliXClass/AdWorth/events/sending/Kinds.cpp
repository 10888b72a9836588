// The kinds that an `AWESendPlatform` may have. Each function reads one, and answers what sends it, if anything does.

#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/Readers.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/sending/Bodies.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/conversions/GoogleEvents.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"

namespace ad::event {

namespace {

using Send = AWESendPlatform::Send;
using Platform = const AWESendPlatform&;
using Text = const std::string&;

AdWorthEventUtils& events() {
    return *AdWorthEventUtils::getInstance();
}

// ---- Google's conversions

S2SEVENT_TYPE _getS2SEventType(Text text) {
    constexpr const char* Names[] = {"FIRST_OPEN_TYPE",     "IN_APP_PURCHASE",    "VIEW_ITEM_LIST",
                                     "VIEW_ITEM",           "ADD_TO_CART",        "SESSION_START",
                                     "VIEW_SEARCH_RESULTS", "ECOMMERCE_PURCHASE", "CUSTOME_TYPE"};
    return named<S2SEVENT_TYPE>(Names, text, "【AWE】GoogleS2S拼写错误！", 1).value_or(S2SEVENT_NONE);
}

Send _initGoogleS2S(const json::Value& kind) {
    const S2SEVENT_TYPE type = _getS2SEventType(kind.asText());
    if (type == S2SEVENT_NONE) return nullptr;
    return [type](Platform) { SendGoogleEvent(data().s2sDeviceToken, data().s2sLinkId, nullptr, type); };
}

Send _initGoogleCustom(const json::Value& kind) {
    const std::string name = kind.asText();
    if (name.empty()) return nullptr;
    return [name](Platform) { SendCustomEvent(data().s2sDeviceToken, data().s2sLinkId, name, nullptr); };
}

Send _initGooglePurchase(const json::Value& kind) {
    const float value = float(kind.asNumber());
    if (value <= 0) return nullptr;
    return [value](Platform) { SendGoogleEventInAppPurchase(data().s2sDeviceToken, data().s2sLinkId, nullptr, value); };
}

// ---- Events by a name of the operator's choice

void toFacebook(Text name, float value) {
    events().setFacebookCustomEventIdxAndValue(name, value);
}

void toAdjust(Text name, float value) {
    if (const std::string token = events().getAdjustEventTokenWithName(name); !token.empty())
        AdWorthEventUtils::sendAdJustEvent(token, value);
}

template <class Body, void (*Deliver)(Text name, float value)>
Send initCustom(const json::Value& kind) {
    return [body = Body(kind.asObject())](Platform platform) {
        for (std::string& name : body.names()) {
            platform._checkIsNeedReplaceEventNameAndReplace(name);
            Deliver(name, platform.valueToSend(body.sendType, body.value).value_or(0));
        }
    };
}

// ---- Kinds whose "value" is any number, and 1 when absent

struct Amount {
    explicit Amount(const json::Object& object)
        : type(_initSendType(object, AWEWorthSendType::noSend, Optional)),
          configured(_initFloat("value", 1, object, Optional)) {}

    std::optional<float> of(Platform platform) const { return platform.valueToSend(type, configured); }

    AWEWorthSendType type;
    float configured;
};

Send _initFacebook(const json::Value& kind) {
    const int idx = _initInt("idx", -1, kind.asObject(), Required);
    if (!kind.has("rep")) _checkKeyisExist(kFacebookEvents, idx);
    if (idx < 0) return nullptr;
    return [idx, amount = Amount(kind.asObject())](Platform platform) {
        const float value = amount.of(platform).value_or(0);
        events().setFacebookEventIdxAndValue(idx, value);
        if (idx == FacebookPurchase) sendFacebookPurchaseDebugEvent(value);
    };
}

Send _initFirebase(const json::Value& kind) {
    const std::string pattern = _initString("name", "", kind.asObject(), Required);
    if (!kind.has("rep")) _checkKeyisExist(kFirebaseEvents, pattern);
    if (pattern.empty()) return nullptr;
    return [pattern, amount = Amount(kind.asObject())](Platform platform) {
        std::string name = pattern;
        platform._checkIsNeedReplaceEventNameAndReplace(name);
        auto& hub = *vornAnalytics::VornGoogleAnalytics::getInstance();
        if (const std::optional<float> value = amount.of(platform))
            hub.onVornAnalyticsEventPurchase(name, *value);
        else
            hub.onVornAnalyticsEventNoParam(name);
    };
}

Send _initGoogleARO(const json::Value& kind) {
    return [amount = Amount(kind.asObject())](Platform platform) {
        if (const float value = amount.of(platform).value_or(0); value > 0)
            HollixPlatform::sendFirebaseOnAdShowEvent("admob", "banner", "level_end", value * worth::PerDollar);
    };
}

// ---- The player's record

Send _initCustomInt(const json::Value& kind) {
    const int pos = _initInt("pos", -1, kind.asObject(), Required);
    const int value = _initInt("value", -1, kind.asObject(), Required);
    if (pos < 0 || value < 0) return nullptr;
    return [pos, value](Platform) {
        gtuser2::GTUser& user = *gtuser2::GTUser::getInstance();
        user.HXInternalsetCustomInt(pos, base::addClamped(user.getCustomInt(pos), value));
    };
}

/// In the order in which they are sent.
constexpr std::pair<std::string_view, Send (*)(const json::Value&)> Kinds[] = {
    {"googles2s", _initGoogleS2S},
    {"googleCustom", _initGoogleCustom},
    {"googlePurchase", _initGooglePurchase},
    {"facebookCustom", initCustom<AWEPlatformCustomBody, toFacebook>},
    {"dynamicFacebookCustom", initCustom<AWEDynamicFacebookCustom, toFacebook>},
    {"facebook", _initFacebook},
    {"firebase", _initFirebase},
    {"googleARO", _initGoogleARO},
    {"tiktok", initCustom<AWEPlatformCustomBody, AdWorthEventUtils::sendTiktokEvent>},
    {"adJust", initCustom<AWEPlatformCustomBody, toAdjust>},
    {"dynamicAdjustCustom", initCustom<AWEDynamicAdjustCustom, toAdjust>},
    {"customInt", _initCustomInt},
};

}  // namespace

void AWESendPlatform::_initPlatforms(const json::Object& object) {
    for (const auto& [name, read] : Kinds)
        if (const json::Value* kind = findMember(object, name))
            if (Send send = read(*kind)) _kinds.push_back(std::move(send));
}

}  // namespace ad::event
