// The gateways that hear how the game is played. Each report is printed in clear text: gateway, action, JSON.
//
//   statistics_timeout=1    items and purchases are answered with "timeout", so the game keeps them
//   install_source=["unityads","f","c1","g1","a1","1700000000"]    what brought this device; nothing unless set

#include "servers/services/Reports.h"

#include <algorithm>

#include "base/Packing.h"
#include "servers/Scramble.h"
#include "servers/Servers.h"

namespace servers {

namespace {

// `install` makes routes from these entries and `reports` finds requests by them, so one entry in
// the table serves both.
struct Gateway {
    std::string_view name, path;
    bool isScrambled;  ///< Otherwise a report is a list of one record.
    std::vector<int> actions;

    // Gives for example "/remain/www/wwwroot/gateway.php?act=303". Routes and lookups must use the
    // same text, which is why both get it here.
    std::string pattern(int action) const { return std::string(path) + "?act=" + std::to_string(action); }

    // An unscrambled report is the first record of the list in the "data" parameter; further
    // records are ignored. A scrambled one takes up the whole query.
    json::Value decode(const Request& request) const {
        if (!isScrambled) return json::parse(request.parameter("data"))[size_t(0)];
        return json::parse(unscrambleData(request.query));
    }
};

// The handlers keep references to these elements, so the table must stay unchanged once the routes
// exist.
const std::vector<Gateway> Gateways = {
    {"statistics", "/statistics/www/wwwroot/gateway.php", true, {109, 111, 113, 114, 115}},
    {"retention", "/remain/www/wwwroot/gateway.php", false, {303, 304, 305, 307}},
    {"attribution", "/adtrack/www/wwwroot/gateway.php", false, {112, 114}},
    {"level", "/vizirudu/selfpush/gameframe/www/wwwroot/gateway.php", false, {203, 301}},
    {"general", "/other/www/wwwroot/gateway.php", true, {301, 501, 502, 503}},
};

Reply answer(Servers& servers, const Gateway& gateway, int action, const Request& request) {
    json::Object reply{{"status", 1}};
    // Only "retention" lists 303, so the action alone decides here. 114 belongs to "statistics" as
    // well as "attribution", so the next test needs the name too.
    if (action == 303) reply["data"] = int64_t(request.time);
    if (gateway.name == "attribution" && action == 114)
        reply["data"] = json::parse(servers.settings().text("install_source", R"(["","","","","",""])"));
    // Answers of "statistics" alone go on to be packed with gzip; the others leave here as plain
    // JSON.
    if (gateway.name != "statistics") return {json::Value(reply).toText()};

    const bool isLate = servers.settings().text("statistics_timeout", "0") == "1";
    // The other actions of "statistics" get the bare status, even when the timeout is set.
    if (action == 111 || action == 114) reply["data"] = json::Object{{"info", isLate ? "timeout" : "ok"}};
    return {.body = base::deflate(json::Value(reply).toText(), base::Wrapper::Gzip).value_or(""),
            .type = "application/gzip"};
}

void install(Servers& servers) {
    for (const Gateway& gateway : Gateways) {
        for (int action : gateway.actions) {
            // The action is captured by value because the loop variable is gone when a request
            // comes. The gateway may be a reference, since it is bound to an element of the static
            // table.
            const auto handle = [&, action](const Request& request) {
                return answer(servers, gateway, action, request);
            };
            const auto describe = [&, action](const Request& request) {
                const json::Value record = gateway.decode(request);
                const std::string head = std::string(gateway.name) + " " + std::to_string(action);
                // A report that decodes to null is still printed, by its gateway and action alone.
                return record.isNull() ? head : head + " " + record.toText();
            };
            servers.route(gateway.pattern(action), handle, describe);
        }
    }
    servers.route("/other/www/wwwroot/testAdPosDay.php", [](const Request&) { return Reply{"1"}; });
}

const Service service("reports", install);

}  // namespace

// Decodes the kept requests anew at each call. A gateway name that isn't in the table gives an
// empty list, which looks the same as no reports.
json::List reports(const Servers& servers, std::string_view name, int action) {
    json::List records;
    const auto gateway = std::ranges::find(Gateways, name, &Gateway::name);
    if (gateway == Gateways.end()) return records;
    for (const Request& request : servers.requests(gateway->pattern(action)))
        records.push_back(gateway->decode(request));
    return records;
}

}  // namespace servers
