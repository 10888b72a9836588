// The maker's gateways say a plain yes to whatever no other service answers.

#include "servers/Servers.h"

namespace servers {

namespace {

void install(Servers& servers) {
    for (const char* key :
         {"house_ad", "ad_tracking", "general", "ad_account", "level_statistics", "retention", "statistics"})
        servers.setAppValue("hosts", key, servers.host());
    servers.route("*.php", [](const Request&) { return Reply{R"({"status":1})"}; });
}

const Service service("gateways", install);

}  // namespace

}  // namespace servers
