// Who hears of an install's conversions, and the two services that tell the time for them.
//   campaign=NAME    "first_open" is credited to this campaign; nobody is attributed unless it is set

#include "json/Value.h"
#include "servers/Servers.h"

namespace servers {

namespace {

// From a range reserved for documentation. Both time services give it to every asker, wherever the
// request came from.
constexpr char PlayersAddress[] = "203.0.113.7";
constexpr int64_t Customer = 9'876'543'210;

// The handler copies the two member names as pointers, not as text, so they must outlive the
// route. String literals do.
void tellTime(Servers& servers, const char* path, const char* addressMember, const char* timeMember) {
    servers.route(path, [=](const Request& request) {
        // The cast drops the fraction, so the game gets whole seconds: 1700000000.9 is sent as
        // 1700000000.
        const json::Object members{{addressMember, PlayersAddress}, {timeMember, int64_t(request.time)}};
        return Reply{json::Value(members).toText()};
    });
}

// With campaign=spring, a "first_open" gets one ad event that names "spring". Another event type,
// or an unset campaign, gets an empty list.
Reply credit(Servers& servers, const Request& request) {
    const std::string campaign = servers.settings().text("campaign");
    json::List adEvents;
    if (!campaign.empty() && request.parameter("app_event_type") == "first_open")
        adEvents.push_back(json::Object{{"campaign_name", campaign}, {"external_customer_id", Customer}});
    // "attributed" is derived from the list, so the two can't contradict each other.
    const json::Object answer{{"ad_events", adEvents}, {"errors", json::List()}, {"attributed", !adEvents.empty()}};
    return {json::Value(answer).toText()};
}

std::string describeWithoutToken(const Request& request) {
    std::string line = "conversion";
    for (const auto& [name, value] : request.parameters)
        if (name != "dev_token") line += " " + name + "=" + value;
    return line;
}

void install(Servers& servers) {
    for (const char* key : {"conversion", "conversion_events", "world_time"})
        servers.setAppValue("hosts", key, servers.address(""));
    servers.setAppValue("gs2s", "isRequestGoogleS2S", "true");
    servers.setAppValue("gs2s", "googleS2SToken", "sample-dev-token");
    servers.setAppValue("gs2s", "googleS2SLinkId", "sample-link");

    tellTime(servers, "/api/ip", "client_ip", "unixtime");
    tellTime(servers, "/adtrack/www/wwwroot/getip.php", "ip", "time");
    // `std::bind_front` stores copies of its arguments; `std::ref` makes it hold a reference to
    // the servers instead, which is what `credit` takes.
    servers.route("/pagead/conversion/app/1.0", std::bind_front(credit, std::ref(servers)), describeWithoutToken);
    servers.route("/v1/events", [](const Request&) { return Reply{"{}"}; });
}

const Service service("conversions", install);

}  // namespace

}  // namespace servers
