// Hands out what lies on the shelf.
//
//   shelf=DIR                 where that is; else "shelf" in the servers' folder
//   upgrade_prompt=JSON       goes with every answer, such as {"is_force": true}
//   hot_update_answer=TEXT    is answered in place of what the shelf says
//   download_cut=BYTES        downloads break off after so many
//   download_ranges=off       they come whole, whatever is asked for
//   download_wrong=on         they deliver other bytes
//   download_packed=on        they come packed by gzip, and ranges count in packed bytes
//   download_only=MD5         the four before hold for this download alone

#include "base/Packing.h"
#include "servers/Servers.h"
#include "servers/Shelf.h"

namespace servers {

namespace {

const std::string Downloads = "/patches/";

Shelf shelfOf(Servers& servers) {
    return Shelf(servers.settings().text("shelf", servers.folder() + "shelf"));
}

Reply instruct(Servers& servers, const Request& request) {
    json::Object answer = shelfOf(servers).answer(json::parse(request.body), servers.address(Downloads));
    if (servers.settings().has("upgrade_prompt"))
        answer["ask_upgrade_config"] = json::parse(servers.settings().text("upgrade_prompt"));
    return {servers.settings().text("hot_update_answer", json::Value(answer).toText())};
}

Reply deliver(Servers& servers, const std::string& md5) {
    auto bytes = shelfOf(servers).download(md5);
    if (!bytes) return {.status = 404};
    Reply reply{.body = std::move(*bytes), .type = "application/octet-stream"};
    const base::NamedValues& settings = servers.settings();
    if (settings.text("download_only", md5) != md5) return reply;
    if (settings.has("download_cut")) reply.breaksOffAfter = size_t(settings.number("download_cut"));
    if (settings.isOn("download_wrong", false)) reply.body += "?";
    if (settings.isOn("download_packed", false)) {
        reply.body = base::deflate(reply.body, base::Wrapper::Gzip).value_or("");
        reply.headers["Content-Encoding"] = "gzip";
    }
    reply.honoursRange = settings.isOn("download_ranges", true);
    return reply;
}

void install(Servers& servers) {
    servers.setAppValue("hot_update", "host", servers.address(""));
    servers.route("/hot-update/*", [&](const Request& request) { return instruct(servers, request); });
    servers.route(Downloads + "*",
                  [&](const Request& request) { return deliver(servers, request.path.substr(Downloads.size())); });
}

const Service service("hot update", install);

}  // namespace

}  // namespace servers
