// With "--priced", ads come from the pools of "ad_priced.json", and the networks fill what costs 7.5 or less. With the
// servers, their newer models are announced too. What is set with "--host" or "--ads" stays.

#include "engine/files/Files.h"
#include "engine/stage/Program.h"
#include "host/Phone.h"
#include "json/Value.h"

namespace desktop {

namespace {

constexpr int UserGroups = 33;

std::string announce(const json::Value& archive) {
    json::Object config = {{"RCFiles", archive}};
    for (int group = 1; group <= UserGroups; ++group) config[std::to_string(group)] = json::Object{{"strategy", "rc"}};
    return json::Value(config).toText();
}

void install(Phone& phone) {
    if (std::ranges::count(engine::programArguments(), "--priced") == 0) return;
    const auto suggest = [&](const char* name, const std::string& value) {
        if (phone.settings().text(name).empty()) phone.settings().set(name, value);
    };
    suggest("networks", "* fill=1 delay=1 pays=7.5");
    suggest("remote.MediationType",
            R"({"0": {"mediation": "priced", "file_path": "ad_priced.json", "use_dy_pricing": true}})");
    if (const json::Value archive = json::parse(engine::Files::get().readText("bin/remote_models.json"));
        archive.isObject())
        suggest("remote.DyPricingConfig", announce(archive));
}

const Service service("priced", install);

}  // namespace

}  // namespace desktop
