#include "hollix_sdk/HolliXClass/conversions/AdMobEvents.h"

namespace {

/// By type, from 1.
constexpr const char* Names[] = {"first_open",  "in_app_purchase", "view_item_list",      "view_item",
                                 "add_to_cart", "session_start",   "view_search_results", "ecommerce_purchase"};

const char* orEmpty(const char* text) {
    return text ? text : "";
}

}  // namespace

AdMobRequestEvent::AdMobRequestEvent(S2SEVENT_TYPE type, const char* name) {
    SetEventType(type);
    SetEventName(name);
}

void AdMobRequestEvent::SetEventType(S2SEVENT_TYPE type) {
    _type = type;
    if (type >= S2SEVENT_FIRST_OPEN && type <= S2SEVENT_ECOMMERCE_PURCHASE) _name = Names[type - 1];
}

void AdMobRequestEvent::SetEventName(const char* name) {
    if (name) _name = name;
}

AdMobResponseEvent::AdMobResponseEvent(const char* channel, const char* subchannel, const char* material,
                                       const char* country, float price, S2SRESULT_TYPE result)
    : _channel(orEmpty(channel)),
      _subchannel(orEmpty(subchannel)),
      _material(orEmpty(material)),
      _country(orEmpty(country)),
      _price(price),
      _result(result) {}
