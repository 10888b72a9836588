// The ad configuration that the game asks for at each start.
//   configuration=JSON   what it gets; without this there is nothing new
//   ad_version=7         the version of that

#include "json/Value.h"
#include "servers/Scramble.h"
#include "servers/Servers.h"

namespace servers {

namespace {

void install(Servers& servers) {
    servers.route("/adsaccount/www/gateway.php?act=105", [&settings = servers.settings()](const Request&) {
        json::Object reply{{"status", 1}};
        if (settings.has("configuration")) {
            reply["data"] = json::Object{{"adJson", scramble(settings.text("configuration"))},
                                         {"adVersion", settings.text("ad_version", "1")}};
        }
        return Reply{json::Value(reply).toText()};
    });
}

const Service service("configuration", install);

}  // namespace

}  // namespace servers
