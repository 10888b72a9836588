// The player's country, the prices of ad units, and the log of encrypted prices.
//   country=DE                     what the address says; "US" without this
//   ecpm={"a":{"inter-high":20}}   groups of prices; none without this

#include "servers/Servers.h"

namespace servers {

namespace {

void install(Servers& servers) {
    base::NamedValues& settings = servers.settings();
    for (const char* host : {"ecpm", "cpm_log"}) servers.setAppValue("hosts", host, servers.host());

    servers.route("/adsaccount/www/getCountry.php",
                  [&](const Request&) { return Reply{.body = settings.text("country", "US"), .type = "text/plain"}; });
    servers.route("/getecpm.php", [&](const Request&) { return Reply{settings.text("ecpm", "{}")}; });
    servers.route(
        "/favr.log", [](const Request&) { return Reply{"{}"}; },
        [](const Request& request) { return "an encrypted price, " + std::to_string(request.body.size()) + " bytes"; });
}

const Service service("ad worth", install);

}  // namespace

}  // namespace servers
