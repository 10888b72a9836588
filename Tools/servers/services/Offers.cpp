// Gives the game's "ad.json" what it takes to ask for bids and house ads.
//
//   offers=on    does so; "./play --offers" says it

#include "servers/services/Offers.h"

#include <filesystem>
#include <span>

namespace servers {

namespace {

using Path = std::span<const std::string>;
// Stands both in the ad unit list of the "hollix" pool and in the prices; the two must agree, or
// the pool's unit has no price.
constexpr char HouseAdUnit[] = "7001";

// Copies the members at each level of the path and replaces one of them, so their siblings
// survive. Setting {"prices", "7001"} to 0.5 in {"prices":{"a":1}} gives
// {"prices":{"a":1,"7001":0.5}}. At the end of the path the part itself takes the place of what
// was there.
json::Value with(const json::Value& whole, Path path, const json::Value& part) {
    if (path.empty()) return part;
    json::Object members = whole.asObject();
    members[path.front()] = with(whole[path.front()], path.subspan(1), part);
    return members;
}

void set(json::Value& whole, const std::vector<std::string>& path, const json::Value& part) {
    whole = with(whole, path, part);
}

// The additions go behind the existing items, whose order stays. Duplicates are not looked for.
json::List extended(const json::Value& list, const json::List& more) {
    json::List items = list.asList();
    items.insert(items.end(), more.begin(), more.end());
    return items;
}

json::Value extendInterstitials(json::Value section) {
    set(section, {"bidders", "facebook", "inter-bid-m"}, 0);
    set(section, {"bidders", "admob", "inter-bid-g"}, 0);
    set(section, {"bidders", "amazon", "inter-bid-a"}, 0);
    set(section, {"pools", "hollix"},
        json::Object{{"preload_strategy", "Static"}, {"ad_unit_list", json::List{HouseAdUnit}}});
    // The loop goes over this copy, because each `set` assigns a new value to the section while
    // the pages are being walked.
    const json::Value pages = section["pages"];
    for (const auto& [name, page] : pages.asObject())
        set(section, {"pages", name, "pools"}, extended(page["pools"], {"facebook", "admob", "amazon", "hollix"}));
    return section;
}

// The platforms are added to, while the interstitials are replaced by their own extended copy.
std::string extendAdFile(const std::string& text) {
    json::Value file = json::parse(text);
    const json::Value meta = json::Object{{"p", 9}, {"aid", ""}};
    set(file, {"ad", "platform_ids"}, extended(file["ad"]["platform_ids"], {meta}));
    set(file, {"ad", "interstitials"}, extendInterstitials(file["ad"]["interstitials"]));
    return file.toText();
}

std::string extendWorthFile(const std::string& text) {
    json::Value file = json::parse(text);
    set(file, {"prices", HouseAdUnit}, 0.5);
    return file.toText();
}

void install(Servers& servers) {
    // The setting matters only here; `addOffers` can also be called directly, and then works
    // without it.
    if (servers.settings().isOn("offers", false)) addOffers(servers);
}

const Service service("offers", install);

}  // namespace

void addOffers(Servers& servers) {
    servers.changeContent("ad.json", extendAdFile);
    servers.changeContent("ad_worth.json", extendWorthFile);
    servers.setAppValue("hosts", "web_site", "studio.example.org");
}

std::string offersFolder() {
    // Goes two levels up from the running program: "/build/bin/play" leads to "/build/offers/".
    // The final slash lets callers append a file name directly. Without an error code as argument,
    // `read_symlink` throws when it fails.
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "offers/";
}

}  // namespace servers
