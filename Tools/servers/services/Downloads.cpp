/*
 * Serves what lies under "files/" in the servers' folder. The disk is read at each request, so a
 * file that `offerFile` has replaced needs no new route. A path with ".." in it, like a file that
 * can't be read, gets 404.
 */
#include "servers/services/Downloads.h"

#include "base/SafeFile.h"

namespace servers {

namespace {

void install(Servers& servers) {
    servers.route("/files/*", [&](const Request& request) {
        const bool leadsOut = request.path.find("..") != std::string::npos;
        auto bytes = leadsOut ? std::nullopt : base::readFile(servers.folder() + request.path);
        return bytes ? Reply{.body = std::move(*bytes), .type = "application/octet-stream"} : Reply{.status = 404};
    });
}

const Service service("downloads", install);

}  // namespace

std::string offerFile(Servers& servers, const std::string& name, std::string_view bytes) {
    base::replaceFile(servers.folder() + "files/" + name, bytes);
    return servers.address("/files/" + name);
}

}  // namespace servers
