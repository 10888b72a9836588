#include "hollix_sdk/HolliXClass/conversions/AdMobNetWork.h"

#include "base/Log.h"
#include "base/Texts.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/conversions/ConversionAnswer.h"
#include "hollix_sdk/HolliXClass/conversions/Query.h"

namespace {

constexpr char Tag[] = "conversions";

/// Who knows the time and the phone's address, in the order in which they are asked.
constexpr struct {
    const char *host, *scheme, *path, *addressMember, *timeMember;
} TimeServices[] = {
    {"world_time", "https://", "/api/ip", "client_ip", "unixtime"},
    {"ad_tracking", "http://", "/adtrack/www/wwwroot/getip.php", "ip", "time"},
};

/// As it is without a network, which is no reason to complain.
constexpr char NobodyTellsTheTime[] = "[err 5]: ip time";

void complete(AdMobCompletion completion, AdMobResponseEvent response) {
    // Only the number: the rest is the service's own text, which may repeat the token.
    if (const std::string error = response.GetErrorMsg(); !error.empty() && error != NobodyTellsTheTime)
        base::log::warning(Tag, "A conversion has failed: %s", error.substr(0, error.find(':')).c_str());
    if (completion) completion(&response);
}

}  // namespace

AdMobNetWork* AdMobNetWork::getInstance(const char* devToken, const char* linkId) {
    static auto* instance = new AdMobNetWork(devToken ? devToken : "", linkId ? linkId : "");
    return instance;
}

AdMobNetWork::AdMobNetWork(std::string devToken, std::string linkId)
    : _devToken(std::move(devToken)), _linkId(std::move(linkId)) {}

void AdMobNetWork::SendAdMobEvent(const AdMobRequestEvent& event, Text appVersion, Text osVersion, Text advertisingId,
                                  AdMobCompletion completion) {
    _pending[++_requestCount] = {event, appVersion, osVersion, advertisingId, completion};
    GetUnixTimeAndIP(_requestCount);
}

void AdMobNetWork::GetUnixTimeAndIP(int number, size_t service) {
    if (service == std::size(TimeServices))
        return complete(_pending.extract(number).mapped().completion, hollix::conversionError(NobodyTellsTheTime));
    const auto& asked = TimeServices[service];
    net::HttpRequest request;
    request.url = HollixAppConfig::getInstance()->getHostAddress(asked.host, asked.scheme) + asked.path;
    request.callback = [=, this](const net::HttpResponse& response) {
        if (response.status != 200 || !PaseTimeSeverData(response.body, service, number))
            GetUnixTimeAndIP(number, service + 1);
    };
    net::HttpClient::send(std::move(request));
}

bool AdMobNetWork::PaseTimeSeverData(Text reply, size_t service, int number) {
    const auto& asked = TimeServices[service];
    std::string error;
    const json::Value answer = json::parse(reply, &error);
    if (!error.empty()) {
        base::log::warning(Tag, "The answer of %s is no JSON.", asked.path);
        return false;
    }
    const int time = answer[asked.timeMember].asInt();
    vornAnalytics::VornGoogleAnalytics::getInstance()->onGotIPAndServerTime(answer[asked.addressMember].asText(), time);

    const Pending& request = _pending.at(number);
    const std::string host = HollixAppConfig::getInstance()->getHostAddress("conversion", "https://");
    SendS2SRequest(host + "/pagead/conversion/app/1.0?" + queryOf(request, time), request.completion, number);
    return true;
}

std::string AdMobNetWork::queryOf(const Pending& request, int time) const {
    using hollix::queryOf;
    const AdMobRequestEvent& event = request.event;
    std::string query = queryOf({{"dev_token", _devToken}, {"link_id", _linkId}}) + "&";
    query += event.GetEventType() == S2SEVENT_CUSTOM
                 ? "&" + queryOf({{"app_event_type", "custom"}, {"app_event_name", event.GetEventName()}})
                 : queryOf({{"app_event_type", event.GetEventName()}});
    query += "&" + queryOf({{"rdid", request.advertisingId},
                            {"id_type", "advertisingid"},
                            {"lat", "0"},
                            {"app_version", request.appVersion},
                            {"os_version", request.osVersion},
                            {"sdk_version", request.appVersion},
                            {"timestamp", base::format("%d.123456", time)}});
    if (event.GetEventType() != S2SEVENT_IN_APP_PURCHASE) return query;
    const std::string value = base::format("%0.4f", double(event.GetEventParam1Float()));
    return query + "&" + queryOf({{"value", value}, {"currency_code", "USD"}});
}

void AdMobNetWork::SendS2SRequest(Text url, AdMobCompletion completion, int number) {
    net::HttpRequest request;
    request.url = url;
    request.method = net::HttpRequest::Method::Post;
    request.callback = [completion](const net::HttpResponse& response) {
        complete(completion, hollix::readConversionAnswer(response));
    };
    net::HttpClient::send(std::move(request));
    _pending.erase(number);
}
