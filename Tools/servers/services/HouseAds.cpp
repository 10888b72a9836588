// Lists the ads of three made-up games, serves their archives, and hears of shows and clicks. The device's id is not
// printed.

#include "base/SafeFile.h"
#include "servers/Scramble.h"
#include "servers/services/Offers.h"

namespace servers {

namespace {

// An id and a name for each game. The name yields both the product and the archive: "kites"
// becomes "org.example.kites" and "/house_ads/kites.zip".
constexpr std::pair<const char*, const char*> Games[] = {{"71", "kites"}, {"72", "tides"}, {"73", "orchard"}};

Reply sayYes(const Request&) {
    return {R"({"status":1})"};
}

Reply serveArchive(const Request& request) {
    // Only what follows the last "/" is looked up, so "/house_ads/kites.zip" reads "kites.zip"
    // directly in the offers folder, whatever folders the path names.
    auto bytes = base::readFile(offersFolder() + request.path.substr(request.path.rfind('/') + 1));
    return bytes ? Reply{.body = std::move(*bytes), .type = "application/zip"} : Reply{.status = 404};
}

std::string describe(const Request& request) {
    json::Object record = houseAdRecord(request).asObject();
    // The id is erased from a copy that serves for printing alone; `houseAdRecord` still returns
    // it to other callers.
    record.erase("DeviceID");
    return "house ads " + json::Value(record).toText();
}

void install(Servers& servers) {
    // The items are built anew for each request. The list and the report can share `describe`
    // because both carry their record scrambled in the query.
    servers.route(
        HouseAdListPattern, [&](const Request&) { return houseAdList(sampleHouseAds(servers)); }, describe);
    servers.route(HouseAdArchivePattern, serveArchive);
    servers.route(HouseAdReportPattern, sayYes, describe);
    servers.route(HouseAdTrackingPattern, sayYes,
                  [](const Request& request) { return "house ads: tracking of " + request.parameter("pn"); });
}

const Service service("house ads", install);

}  // namespace

json::List sampleHouseAds(const Servers& servers) {
    json::List items;
    for (const auto& [id, name] : Games) {
        items.push_back(json::Object{{"adsId", id},
                                     {"productId", std::string("org.example.") + name},
                                     {"Path", servers.address(std::string("/house_ads/") + name + ".zip")}});
    }
    return items;
}

// Only the items are scrambled: they become JSON text first and then one string under "data",
// while "status" stays readable.
Reply houseAdList(const json::List& items) {
    return {json::Value(json::Object{{"status", 1}, {"data", scramble(json::Value(items).toText())}}).toText()};
}

// The record is taken from the whole query, not from the body or a single parameter.
json::Value houseAdRecord(const Request& request) {
    return json::parse(unscrambleData(request.query));
}

}  // namespace servers
