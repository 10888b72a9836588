#pragma once

#include <cstdint>
#include <string>

enum S2SEVENT_TYPE : int32_t {
    S2SEVENT_NONE = 0,
    S2SEVENT_FIRST_OPEN = 1,
    S2SEVENT_IN_APP_PURCHASE = 2,
    S2SEVENT_VIEW_ITEM_LIST = 3,
    S2SEVENT_VIEW_ITEM = 4,
    S2SEVENT_ADD_TO_CART = 5,
    S2SEVENT_SESSION_START = 6,
    S2SEVENT_VIEW_SEARCH_RESULTS = 7,
    S2SEVENT_ECOMMERCE_PURCHASE = 8,
    S2SEVENT_CUSTOM = 9,
};

enum S2SRESULT_TYPE : int32_t { S2SRESULT_ATTRIBUTED = 0, S2SRESULT_NOT_ATTRIBUTED = 1, S2SRESULT_ERROR = 2 };

/// One conversion that is to be reported.
class AdMobRequestEvent {
public:
    AdMobRequestEvent() = default;
    /// Without a name it has its type's.
    explicit AdMobRequestEvent(S2SEVENT_TYPE type, const char* name = nullptr);

    S2SEVENT_TYPE GetEventType() const { return _type; }
    std::string GetEventName() const { return _name; }
    /// The value of a purchase.
    float GetEventParam1Float() const { return _param1; }

    /// A type that has a name brings it along.
    void SetEventType(S2SEVENT_TYPE type);
    /// Null changes nothing.
    void SetEventName(const char* name);
    void SetEventParam1Float(float value) { _param1 = value; }

private:
    S2SEVENT_TYPE _type = S2SEVENT_NONE;
    std::string _name;
    float _param1 = 0;
};

/// How the report of a conversion has ended, and to which campaign it is credited.
class AdMobResponseEvent {
public:
    /// Null is empty.
    AdMobResponseEvent(const char* channel, const char* subchannel, const char* material, const char* country,
                       float price, S2SRESULT_TYPE result);

    std::string GetChannel() const { return _channel; }
    /// The campaign's name.
    std::string GetSubchannel() const { return _subchannel; }
    // Known only when the campaign's name has the full form.
    std::string GetMaterial() const { return _material; }
    std::string GetCountry() const { return _country; }
    float GetPrice() const { return _price; }

    S2SRESULT_TYPE GetResultType() const { return _result; }
    std::string GetErrorMsg() const { return _errorMessage; }
    void SetErrorMsg(const std::string& message) { _errorMessage = message; }

private:
    std::string _channel, _subchannel, _material, _country;
    float _price;
    S2SRESULT_TYPE _result;
    std::string _errorMessage;
};

/// May be null. The response lives only during the call.
using AdMobCompletion = void (*)(AdMobResponseEvent* response);
