#include "hollix_sdk/HolliXClass/conversions/ConversionAnswer.h"

#include "hollix_sdk/HolliXClass/conversions/CountryNames.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "json/Value.h"

namespace hollix {

namespace {

constexpr char Channel[] = "GoogleS2S";

std::vector<std::string> piecesOf(const std::string& text, const char* delimiter) {
    std::vector<std::string> pieces = split1(text, delimiter);
    std::erase(pieces, "");
    return pieces;
}

/// The full form of a campaign's name is "#country_a_b_c_d_e_f_@price@&factor&x".
AdMobResponseEvent readCampaign(const json::Value& adEvent) {
    const std::string& name = adEvent["campaign_name"].asText();
    if (name.empty()) return conversionError("[err 2]:");
    const auto words = piecesOf(name, "_"), price = piecesOf(name, "@"), factor = piecesOf(name, "&");
    if (words.size() != 8 || price.size() != 3 || factor.size() != 3)
        return {Channel, name.c_str(), "", "", 0, S2SRESULT_ATTRIBUTED};

    const std::string customer = std::to_string(adEvent["external_customer_id"].asInt64());
    const std::string country = countryCodeOf(words[0].substr(1));
    const float product = string2Float(price[1]) * string2Float(factor[1]);
    return {Channel, name.c_str(), customer.c_str(), country.c_str(), product, S2SRESULT_ATTRIBUTED};
}

}  // namespace

AdMobResponseEvent readConversionAnswer(const net::HttpResponse& response) {
    if (response.status != 200) return conversionError("[err 4]:" + response.body);
    std::string error;
    const json::Value answer = json::parse(response.body, &error);
    if (!error.empty()) return conversionError("[err 3]: no Response data");

    const json::Value& adEvents = answer["ad_events"];
    if (!adEvents.isList()) return conversionError("[err 7]:" + response.body);
    if (adEvents.asList().empty()) {
        const bool isDenied = answer["errors"].asList().empty() && !answer["attributed"].asBool(true);
        if (!isDenied) return conversionError("[err 6]:" + response.body);
        return {"", "", "", "", 0, S2SRESULT_NOT_ATTRIBUTED};
    }
    const json::Value& first = adEvents.asList().front();
    return first.isObject() ? readCampaign(first) : conversionError("[err 1]:" + response.body);
}

AdMobResponseEvent conversionError(const std::string& message) {
    AdMobResponseEvent response("", "", "", "", 0, S2SRESULT_ERROR);
    response.SetErrorMsg(message);
    return response;
}

}  // namespace hollix
