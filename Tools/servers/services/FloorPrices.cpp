// What floor prices go by: the archive of new models, and one network's prices at the start of a level.
//   models=FILE              the archive; without this the one that the build has made
//   models_version=2         its version
//   models_md5=DIGEST        what is announced in place of its true digest
//   smaato={"banner":9}      that network's prices, which is also what comes without this

#include <filesystem>

#include "base/Md5.h"
#include "base/Packing.h"
#include "base/SafeFile.h"
#include "json/Value.h"
#include "servers/services/Downloads.h"

namespace servers {

namespace {

std::string findBuiltArchive() {
    std::error_code ignored;
    return std::filesystem::read_symlink("/proc/self/exe", ignored).parent_path().parent_path() /
           "models/rc_config.zip";
}

std::string announceModels(Servers& servers) {
    const base::NamedValues& settings = servers.settings();
    const std::string archive = base::readFile(settings.text("models", findBuiltArchive())).value_or("");
    return json::Value(json::Object{{"url", offerFile(servers, "rc_config.zip", archive)},
                                    {"md5", settings.text("models_md5", base::md5(archive))},
                                    {"ver", int(settings.number("models_version", 2))}})
        .toText();
}

void install(Servers& servers) {
    // Remote configuration is the phone's, which finds this file when it is started with "--priced".
    servers.changeContent("remote_models.json", [&](const std::string&) { return announceModels(servers); });
    servers.route("/getsmaatoecpm.php", [&settings = servers.settings()](const Request&) {
        return Reply{.body = base::toBase64(settings.text("smaato", R"({"banner":9})")), .type = "text/plain"};
    });
}

const Service service("floor prices", install);

}  // namespace

}  // namespace servers
